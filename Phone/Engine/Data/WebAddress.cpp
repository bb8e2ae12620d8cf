/*
 * Splits an address into scheme, host, port and target, or gives nothing where it can't.
 * IsThisComputer then judges the host alone.
 */
#include "Engine/Data/WebAddress.h"

#include <algorithm>

#include "Engine/Data/Utf8.h"

namespace Engine {

std::optional<WebAddress> WebAddress::Parse(const std::string& text) {
    const size_t schemeEnd = text.find("://");
    if (schemeEnd == std::string::npos || schemeEnd == 0) return {};
    if (std::ranges::any_of(text, [](char c) { return static_cast<unsigned char>(c) <= ' ' || c == '\\'; })) return {};
    WebAddress address{.Scheme = text.substr(0, schemeEnd)};
    for (char& c : address.Scheme) c = ToLowerAscii(c);
    // The fragment is cut off here. Without a '#' the count stays huge and substr takes all there
    // is.
    const std::string rest = text.substr(schemeEnd + 3, text.find('#') - schemeEnd - 3);
    const size_t targetStart = std::min(rest.find_first_of("/?"), rest.size());
    std::string place = rest.substr(0, targetStart);
    // A name and password before the host are dropped, up to the last '@'.
    if (place.find('@') != std::string::npos) place.erase(0, place.rfind('@') + 1);
    // The colons within "[::1]:80" belong to the host, so the search starts at the bracket's end.
    const size_t colon = place.find(':', place.starts_with('[') ? std::min(place.find(']'), place.size()) : 0);
    address.Host = place.substr(0, colon);
    if (colon != std::string::npos) address.Port = place.substr(colon + 1);
    if (address.Host.empty() || address.Port.find_first_not_of("0123456789") != std::string::npos) return {};
    address.Target = rest.substr(targetStart);
    // "host?x=1" gets the target "/?x=1", and a bare "host" gets "/".
    if (!address.Target.starts_with('/')) address.Target.insert(0, "/");
    return address;
}

bool WebAddress::IsThisComputer() const {
    // The digits matter: "127.example.com" starts with "127." too but can be anywhere.
    const bool isNumber = Host.find_first_not_of("0123456789.") == std::string::npos;
    return (isNumber && Host.starts_with("127.")) || Host == "localhost" || Host == "[::1]";
}

}  // namespace Engine
