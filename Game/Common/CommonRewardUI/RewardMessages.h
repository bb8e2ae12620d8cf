#pragma once

#include <vector>

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class UIObject;
}

namespace Game {

struct Reward;
class CommonRewardTip;

namespace MessageKey {
NUMBERED_MESSAGE(302, CommonRewardWindow_RefreshHud)
NUMBERED_MESSAGE(303, CommonRewardWindow_Close)
NUMBERED_MESSAGE(363, CommonRewardTip_OnShow, Handle<CommonRewardTip>)
NUMBERED_MESSAGE(364, CommonRewardTip_Hide)
NUMBERED_MESSAGE(373, Reward_ShowRewardTip, std::vector<Reward>, Handle<UIObject>)
}  // namespace MessageKey

}  // namespace Game
