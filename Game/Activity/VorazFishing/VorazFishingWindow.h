// The harbour cut open: Marlo's shoes on the quay, Voraz on the line, four shells and the gift below him. Each won
// level lets him down by one, a lost one winds him up again.
#pragma once

#include <vector>

#include "Game/Common/Prop/Reward.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CommonRewardTip;
class SkeletalAnimation;
class VorazFishingProfile;
class VorazFishingShell;

class VorazFishingWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(VorazFishingWindow)

protected:
    void OnShown() override;

private:
    // The scene
    Task<> LoadBg();
    Task<> LoadRole();
    void InitShellLineAnimations();
    Task<> ShowWhatHappened();
    Task<> CheckShowFailedBackAnimation();
    Task<> ShowToNextLevelFishingAnimation(int position);
    void HideTrackLine(int line, float seconds);
    void Say(const char* line);
    void SayHowFar();

    // The gift
    Task<> CreateGiftBagObj();
    void ShowGift();
    Task<> GetLastReward();

    void OnFishBtnClick();
    void ShowRewardTips(const std::vector<Reward>& rewards, Handle<UIObject> target);
    void HideRewardTips();
    void RefreshCountDownDisplay();

    Handle<VorazFishingProfile> _profile;
    std::vector<Handle<VorazFishingShell>> _fishingShells;
    Handle<UIComponent> _lastShellCom;
    Handle<SkeletalAnimation> _skeletalAnimRole, _giftSkeletalAnimation;
    Handle<CommonRewardTip> _rewardTip;
    Handle<UIObject> _tipTargetShell;
    bool _hasBegun = false;
};

// One stage: a closed shell ahead, an empty one behind, and for the next level the one that shines.
class VorazFishingShell : public UIComponent {
public:
    void InitShell(int index, const Handle<VorazFishingProfile>& profile);
    Task<> PlayAnimation();
};

// How it works, in three pictures.
class VorazFishingHelpWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;  // a first touch only shows all of it
    WINDOW(VorazFishingHelpWindow)

protected:
    void DoShowAnimation() override;
};

}  // namespace Game
