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

}  // namespace Game
