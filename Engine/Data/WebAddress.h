// An address of the web in its parts.
#pragma once

#include <optional>
#include <string>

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

}  // namespace Engine
