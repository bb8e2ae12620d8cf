// A version of two to four numbers, such as 0.1.19. Missing numbers count as 0 when two are compared.
#pragma once

#include <array>
#include <compare>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

class Version {
public:
    Version() = default;
    static std::optional<Version> Read(std::string_view text);
    std::string ToText() const;

    auto operator<=>(const Version& other) const { return _numbers <=> other._numbers; }
    bool operator==(const Version& other) const { return _numbers == other._numbers; }

private:
    std::array<int, 4> _numbers{};
    size_t _count = 2;
};

}  // namespace Engine
