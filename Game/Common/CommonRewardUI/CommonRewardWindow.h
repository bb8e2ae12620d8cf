// The window that shows what the player has just received. RewardHelper opens it after each grant.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Math.h"
#include "Game/Common/CommonRewardUI/DisplayReward.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Common/RewardTipTips/GiftType.h"
#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class CommonCurrencyHudComponent;
class CommonEnergyHudComponent;

// Passed on as a std::shared_ptr.
struct CommonRewardWindowData {
    std::vector<Reward> Rewards;        // filled by RewardHelper
    Callback RewardDisplayEndCallBack;  // each time a screen of rewards has appeared
    Callback CloseCallBack;
    int FlyCount = -1;  // icons that fly for each reward; below 1: as many as its amount
    bool IsShowGiftBox = false;
    int RewardBundleId = 0;  // its row says which box, unless GiftType does
    Game::GiftType GiftType = Game::GiftType::None;
    bool IsHaveGiftBoxEnterPos = false;
    Vec2 GiftBoxEnterPos;
    float GiftBoxEnterScale = 0;
    std::string GiftBoxPath;  // an address, or the name of a common template
    std::string GiftAnimationName;
    bool ShowTitleWhenPlayGiftBoxAni = true;
    Handle<CommonCurrencyHudComponent> CurrencyHud;  // with either of them the window has no bars of its own
    Handle<CommonEnergyHudComponent> EnergyHud;
    bool IsHaveFlyTargetPos = false;
    Vec2 FlyTargetPos;
    float TargetScale = 1;
    Callback FlyTargetEveryFlightEndCallBack;
    bool WhetherPlayFireworks = true;
    bool NeedShowAdsBtn = false;
    std::string Subtitle;
    std::vector<DisplayReward> SpecifiedRewardText;  // by reward id: a text instead of the amount
    Game::BoxRank BoxRank = Game::BoxRank::Rank1;
    std::string CustomTipAtShowEnd;
    bool AlwaysShowGiftBoxSkeleton = false;
};

class CommonRewardWindow : public UnbuiltWindow {
    WINDOW(CommonRewardWindow)
};

}  // namespace Game
