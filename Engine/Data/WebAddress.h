// An address of the web in its parts.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Engine {

struct WebAddress {
    std::string Scheme;  // "https"
    std::string Host;
    std::string Port;    // empty: the scheme's own
    std::string Target;  // the path and the query, beginning with "/"

    static std::optional<WebAddress> Parse(const std::string& text);
    // Anyone on the way to another one can read and change what isn't encrypted.
    bool IsThisComputer() const;
};

// Any text as a part of an address: "Ann & Ben" becomes "Ann%20%26%20Ben".
inline std::string EscapeForAddress(std::string_view text, std::string_view alsoHarmless = {}) {
    constexpr std::string_view Digits = "0123456789abcdef", Harmless = "-_.~";
    std::string escaped;
    for (unsigned char c : text) {
        const bool isWord = (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
        const char letter = static_cast<char>(c);
        if (isWord || Harmless.find(letter) != std::string_view::npos || alsoHarmless.find(letter) != std::string_view::npos)
            escaped += letter;
        else
            (escaped += '%').append({Digits[c / 16], Digits[c % 16]});
    }
    return escaped;
}

}  // namespace Engine
