// How a styling show ended. A win is written down and paid before anything is shown, so that nothing is lost by leaving
// early; a defeat costs nothing. From both one goes on or tries again in new clothes.
#pragma once

#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/CommonRewardUI/DisplayReward.h"
#include "Game/Common/UI/UIWindowView.h"
#include "Game/DressUpTask/UI/DressUpTaskScoreWindow.h"

namespace Game {

class CommonCurrencyHudComponent;
class CommonEnergyHudComponent;
class CommonRewardItem;

class DressUpTaskResultWindow : public Window<DressUpTaskResultWindowData>, public IClosableWindow {
public:
    void CloseWindow() override { OnContinueButtonClick().Detach(); }

protected:
    void OnShown() override;
    void OnHide() override;
    void DoShowAnimation() override { OnShown(); }
    void CustomizeHide() override {}  // it stays in view under whatever comes

    void BeginResult(DressUpTaskResultWindowData data);
    void ShowButtons(const char* page);
    virtual Task<> PlayShowAnimation() = 0;
    virtual void Skip() = 0;
    virtual Task<> Collect() { return {}; }  // before she leaves
    void TryPlayResultDialogue(int firstStory);

    DressUpTaskResultWindowData _data;
    bool _isPlaying = false;

private:
    Task<> Reveal();
    Task<> OnContinueButtonClick();
    Task<> OnReplayButtonClick();
    void Leave(bool replay);
    bool _isShowed = false, _isLeaving = false;
};

class DressUpTaskWinWindow : public DressUpTaskResultWindow {
public:
    Task<> Initialize(DressUpTaskResultWindowData data) override;
    std::vector<Handle<CommonRewardItem>> RewardItemList;

protected:
    Task<> PlayShowAnimation() override;
    void Skip() override;
    Task<> Collect() override;

private:
    void Settle();
    void InitUI();
    void FadeFrame(float alpha);
    Task<> ShowDiamonds();
    Task<> PlayRewardsAnimation();
    void AddRewardCells();
    Task<> FlyFromNewDiamonds(Handle<CommonRewardItem> cell);

    std::vector<DisplayReward> _rewards;
    int _oldScore = 0, _oldStage = 0, _newStage = 0;
    bool _hasCurrencyReward = false, _isSkipAnimation = false;

    WINDOW(DressUpTaskWinWindow)
};

class DressUpTaskFailWindow : public DressUpTaskResultWindow {
public:
    Task<> Initialize(DressUpTaskResultWindowData data) override;

protected:
    Task<> PlayShowAnimation() override;
    void Skip() override;
    void OnDispose() override;

private:
    SoundLoop _failSound;
    bool _isMusicLow = false;
    void LowerMusic(bool isLow);

    WINDOW(DressUpTaskFailWindow)
};

}  // namespace Game
