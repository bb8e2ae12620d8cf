// The window that shows what the player has just received. RewardHelper::Show opens it.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Math.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/Common/RewardTips/GiftType.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class SceneObject;
class UIGraph;
class UIList;
}  // namespace Engine

namespace Game {

class CommonCurrencyHudComponent;
class CommonEnergyHudComponent;
class CommonOutfitRewardItem;
class CommonRewardItem;
class SkeletalAnimation;

// Passed on as a std::shared_ptr.
struct CommonRewardWindowData {
    Granted Rewards;
    Callback RewardDisplayEndCallBack;  // each time a screen of rewards has appeared
    Callback CloseCallBack;
    int FlyCount = -1;  // icons that fly for each reward; below 1: as many as its amount
    bool IsShowGiftBox = false;
    int RewardBundleId = 0;  // its row says which box, unless GiftType does
    Game::GiftType GiftType = Game::GiftType::None;
    bool IsHaveGiftBoxEnterPos = false;
    Vec2 GiftBoxEnterPos;
    float GiftBoxEnterScale = 0;
    std::string GiftBoxPath;  // an address, or the name of a common template; else BoxSkeletonType tells the box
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
    Game::BoxSkeletonType BoxSkeletonType = Game::BoxSkeletonType::Gift;
};

class CommonRewardWindow : public Window<std::shared_ptr<CommonRewardWindowData>>, public IClosableWindow {
public:
    Task<> Initialize(std::shared_ptr<CommonRewardWindowData> data) override;
    void CloseWindow() override;
    const std::vector<Handle<CommonRewardItem>>& RewardItemList() const { return _rewardItemList; }

    // The screens on which so many rows appear one after another: outfits by three, and above 21 rows by kind.
    using Rows = std::vector<DisplayReward>;
    static std::vector<Rows> StagesOf(const Rows& rows);
    WINDOW(CommonRewardWindow)

protected:
    void OnShown() override;

private:
    enum class DisplayStage {
        None,
        GiftBoxDisplaying,
        GiftBoxDisplayed,
        RewardListDisplaying,  // a tap shows the rest at once
        RewardListDisplayed,
        PetUpgradeLevelDisplaying,
        RewardDisplayedEnd,  // a tap leads on
        RewardFlying,
        End
    };
    void End(bool isShowCallBack);
    void InitData(std::shared_ptr<CommonRewardWindowData> data);
    void InitUI();
    void InitHUD();
    Task<> Run(Task<> flow);
    Task<> PlayShowAnimation();
    Task<> PlayGiftBoxShowAnimation();
    Task<> OpenGiftBox(Handle<SkeletalAnimation> box, Handle<SceneObject> fireworks);
    std::string GiftAnimationOf(const SkeletalAnimation& box) const;
    Task<> PlayRewardsShowAnimation();
    Task<> PlayNormalRewardsShowAnimation();
    Task<> PlayOutfitRewardsShowAnimation();
    Task<> CheckPlayPetUpgradeLevelAnimation();
    void CheckFragmentGuide();
    void OnContinueBtnClick(bool isShowCallBack = true);
    Task<> PlayEndAnimation(bool isShowCallBack);
    Task<> PlayRewardFlyAnimation();
    float RewardFly();
    void ShowTexts();
    void ShowPrompts();

    std::shared_ptr<CommonRewardWindowData> _data;
    DisplayStage _displayStage = DisplayStage::None;
    std::vector<Rows> _stageDisplayRewards;  // still to come
    Rows _wholeDisplayRewards, _currentDisplayRewards;
    std::vector<int> _avatarRewardIds;
    std::vector<Handle<CommonRewardItem>> _rewardItemList;
    std::vector<Handle<CommonOutfitRewardItem>> _outfitRewardItemList;
    bool _immediatelyShowsAllRewards = false;

    Handle<UIObject> _blackMask, _title, _subtitle, _tips;
    std::vector<Handle<UIObject>> _prompts;  // what asks the player to go on
    Handle<UIList> _rewardList, _outfitRewardList;
    Handle<UIGraph> _graphGift;
    Handle<CommonCurrencyHudComponent> _currencyHud;  // the window's own bars, when it needs them
    Handle<CommonEnergyHudComponent> _energyHud;
};

}  // namespace Game
