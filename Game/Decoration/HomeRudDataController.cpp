/*
 * Answers both hair queries without looking at the arguments: after a call to NotBuilt, the check
 * gives false and the path is a constant.
 */
#include "Game/Decoration/HomeRudDataController.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

Task<bool> HomeRudDataController::CheckHairHaveAnimation(int) {
    NotBuilt("HomeRudDataController::CheckHairHaveAnimation");
    co_return false;
}

Task<std::string> HomeRudDataController::GetHairAnimationAssetPath(int, std::string) {
    NotBuilt("HomeRudDataController::GetHairAnimationAssetPath");
    co_return "";
}

}  // namespace Game
