/*
 * Splits an address with libcurl's URL parser and judges by the host's text alone, without looking
 * up a name, whether it is this computer.
 */
#include "Engine/Data/WebAddress.h"

#include <arpa/inet.h>
#include <curl/curl.h>

namespace Engine {

std::optional<WebAddress> WebAddress::Parse(const std::string& text) {
    std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), &curl_url_cleanup);
    // The flag lets schemes pass that libcurl itself can't transfer.
    if (curl_url_set(url.get(), CURLUPART_URL, text.c_str(), CURLU_NON_SUPPORT_SCHEME) != CURLUE_OK) return {};
    auto part = [&](CURLUPart which) {
        char* found = nullptr;
        std::string value = curl_url_get(url.get(), which, &found, 0) == CURLUE_OK ? found : "";
        curl_free(found);
        return value;
    };
    std::string query = part(CURLUPART_QUERY);
    return WebAddress{part(CURLUPART_SCHEME), part(CURLUPART_HOST), part(CURLUPART_PORT),
                      part(CURLUPART_PATH) + (query.empty() ? "" : "?" + query)};
}

bool WebAddress::IsThisComputer() const {
    in_addr number{};
    bool isLoopback = inet_pton(AF_INET, Host.c_str(), &number) == 1 && ntohl(number.s_addr) >> 24 == 127;
    return isLoopback || Host == "localhost" || Host == "[::1]";
}

}  // namespace Engine
