// Shows what is in a present whose row isn't open yet, and how to open it.
#pragma once

#include "Game/Common/RewardTips/CommonRewardTip.h"

namespace Game {

class MainRewardItem;

class MainStageRewardInfoBubble : public CommonRewardTip {
public:
    void ShowBeside(const Handle<MainRewardItem>& cell);  // within its own parent
};

}  // namespace Game
