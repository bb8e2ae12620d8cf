// Boosters are combined.
#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Game {

class PropsItemComp;
struct Reward;

namespace MessageKey {
NUMBERED_MESSAGE(222, PropsSynthesis_SelectItem, Handle<PropsItemComp>, Callback)
NUMBERED_MESSAGE(223, PropsSynthesis_UpgradeItem, bool)  // always no
NUMBERED_MESSAGE(224, PropsSynthesis_ClearSelection, bool)  // always no
NUMBERED_MESSAGE(225, PropsSynthesis_ShowPropsDesc)
NUMBERED_MESSAGE(226, PropsSynthesis_GetReward, Reward)
}  // namespace MessageKey

}  // namespace Game
