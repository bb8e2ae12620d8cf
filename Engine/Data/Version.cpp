/*
 * Reads numbers between dots and writes them back, remembering how many there were: "1.2.0" keeps
 * its last number in ToText although it equals "1.2".
 */
#include "Engine/Data/Version.h"

#include "Engine/Data/Numbers.h"

namespace Engine {

std::optional<Version> Version::Read(std::string_view text) {
    Version version;
    for (version._count = 0; version._count < 4;) {
        size_t dot = text.find('.');
        auto number = ReadInt(text.substr(0, dot));
        if (!number || *number < 0) return std::nullopt;
        version._numbers[version._count++] = *number;
        if (dot == std::string_view::npos) return version._count >= 2 ? std::optional(version) : std::nullopt;
        text.remove_prefix(dot + 1);
    }
    // Four numbers were read and a dot still follows, as in "1.2.3.4.5".
    return std::nullopt;
}

std::string Version::ToText() const {
    std::string text = std::to_string(_numbers[0]);
    for (size_t i = 1; i < _count; ++i) text += "." + std::to_string(_numbers[i]);
    return text;
}

}  // namespace Engine
