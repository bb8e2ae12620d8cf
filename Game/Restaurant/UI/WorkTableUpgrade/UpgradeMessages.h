// The upgrades of devices and ingredients.
#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class UIObject;
}

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(165, WorkTableUpgrade_BtnUpgradeOnClick, int, Handle<UIObject>)  // the device or food; the button
NUMBERED_MESSAGE(166, WorkTableUpgrade_WorkTableItemOnClick, int, bool)  // the device or food; whether it is locked
NUMBERED_MESSAGE(168, WorkTableUpgrade_BasicInfoShowUpgrade)
NUMBERED_MESSAGE(169, WorkTableUpgrade_BasicInfoOnUpgrade)
NUMBERED_MESSAGE(170, WorkTableUpgrade_RefreshUpgradeUI)
NUMBERED_MESSAGE(173, WorkTableUpgrade_UpgradeSelectedItem)
}  // namespace MessageKey

}  // namespace Game
