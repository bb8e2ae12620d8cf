// What a gift on a progress bar is made from.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/Prop/Reward.h"
#include "Game/Common/RewardTips/GiftType.h"

namespace Game {

ENUM(GiftState, None, Idle, WaitClaim, Claimed)

struct GiftData {
    Game::GiftType GiftType = Game::GiftType::None;
    Game::GiftState GiftState = Game::GiftState::None;
    bool CanClickClaim = true;  // a tap claims it while it waits for that
    std::string Channel;        // as RewardHelper::OnRewarded wants it
    float GiftScale = 1;
    int Value = -1;        // stands below it; -1: nothing
    bool UseTips = false;  // a tap shows the gift's own tip; else the window is asked to show one
    std::vector<Reward> Rewards;
    Game::Callback Callback;  // when it is claimed, before anything is granted
};

}  // namespace Game
