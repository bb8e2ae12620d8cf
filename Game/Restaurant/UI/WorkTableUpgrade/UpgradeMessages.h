#pragma once

#include <memory>
#include <vector>

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class UIObject;
}

namespace Game {

struct Reward;
struct UpgradableEntityEntry;
class PropsItemComp;

namespace MessageKey {
NUMBERED_MESSAGE(165, WorkTableUpgrade_BtnUpgradeOnClick, int, Handle<UIObject>)
NUMBERED_MESSAGE(166, WorkTableUpgrade_WorkTableItemOnClick, int, bool)
NUMBERED_MESSAGE(167, WorkTableUpgrade_BtnDeliverOnClick, int)
NUMBERED_MESSAGE(168, WorkTableUpgrade_BasicInfoShowUpgrade)
NUMBERED_MESSAGE(169, WorkTableUpgrade_BasicInfoOnUpgrade)
NUMBERED_MESSAGE(170, WorkTableUpgrade_RefreshUpgradeUI)
NUMBERED_MESSAGE(171, WorkTableUpgrade_OpenRecevingWindow)
NUMBERED_MESSAGE(172, WorkTableUpgrade_RecevingWindowClose)
NUMBERED_MESSAGE(173, WorkTableUpgrade_UpgradeSelectedItem)
NUMBERED_MESSAGE(222, PropsSynthesis_SelectItem, Handle<PropsItemComp>, Callback)
NUMBERED_MESSAGE(223, PropsSynthesis_UpgradeItem, bool)
NUMBERED_MESSAGE(224, PropsSynthesis_ClearSelection, bool)
NUMBERED_MESSAGE(225, PropsSynthesis_ShowPropsDesc)
NUMBERED_MESSAGE(226, PropsSynthesis_GetReward, Reward)
NUMBERED_MESSAGE(286, ReceivingWindow_ClaimBox, std::vector<std::shared_ptr<UpgradableEntityEntry>>)
}  // namespace MessageKey

}  // namespace Game
