#include "Game/Dialogue/StylingClient.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

std::optional<StylingClient::Look> StylingClient::LookOf(const std::string&) {
    return {};
}

std::optional<StylingClient::Look> StylingClient::LookOfToday() {
    NotBuilt("StylingClient::LookOfToday");
    return {};
}

Task<std::string> StylingClient::LoadAvatar(std::string) {
    return {};
}

}  // namespace Game
