#include "Game/Common/Login/LoginUtils.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

std::string LoginUtils::GetBackendId() {
    NotBuilt("LoginUtils::GetBackendId");
    return "";
}
std::string LoginUtils::GetFaceBookId() {
    NotBuilt("LoginUtils::GetFaceBookId");
    return "";
}

std::string LoginUtils::GetFacebookAvatarUrlFromFacebookUserId(const std::string&) {
    NotBuilt("LoginUtils::GetFacebookAvatarUrlFromFacebookUserId");
    return "";
}
void LoginUtils::UpdateBackendDisplayName(const std::string&) {
    NotBuilt("LoginUtils::UpdateBackendDisplayName");
}
void LoginUtils::UpdatePlayerPersonalPhoto(const std::string&) {
    NotBuilt("LoginUtils::UpdatePlayerPersonalPhoto");
}

}  // namespace Game
