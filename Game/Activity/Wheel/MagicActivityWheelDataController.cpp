#include "Game/Activity/Wheel/MagicActivityWheelDataController.h"

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

bool MagicActivityWheelDataController::CheckIsUnlock() const {
    return Config<SystemUnlockConfig>().CheckUnlock(MagicWheel_SystemId);
}

bool MagicActivityWheelDataController::IsFree() const {
    NotBuilt("MagicActivityWheelDataController::IsFree");
    return false;
}

}  // namespace Game
