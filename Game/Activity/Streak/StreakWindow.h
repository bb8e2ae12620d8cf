// The windows of a streak event. The main one has something that grows by a step for each stage, and pays the stages
// that were reached: first one sees it grow, then the stage is claimed and given in one step. So wherever the game ends,
// what wasn't given yet comes the next time.
#pragma once

#include <memory>
#include <span>
#include <string>
#include <vector>

#include "Game/Activity/Streak/StreakParts.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CommonRewardTip;
class SkeletalAnimation;
class StreakProfile;
class TouchHold;
struct CommonRewardWindowData;

class StreakWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;  // not while something moves

protected:
    StreakWindow(Handle<StreakProfile> run, std::span<const StageRange> ranges, std::string folder);

    virtual Task<> BuildScene() = 0;
    virtual Task<> ShowProgress(int firstStage, int lastStage) = 0;  // none is reached when the last is before the first
    virtual Task<> ShowGrowth(int stage) = 0;                        // 0: it goes, and all begins again
    virtual Task<> Applaud() = 0;
    virtual void ChooseBox(CommonRewardWindowData& look, int stage) const = 0;
    virtual const char* Line() const = 0;  // what the host says now

    // Shows and pays what was won since the last time.
    Task<> CheckProgressAndReward();
    Task<bool> CheckIsCompleteActivity();
    Task<> Teach(std::string condition);  // ends with the lesson, if one waits for this
    void SayLine();
    void SetFireworkStatus(bool isShow);
    Task<Handle<SkeletalAnimation>> Put(std::string prefab, std::string place, std::string animation = {});
    Handle<UIComponent> Root() const { return Content()->Need<UIComponent>("RootNode"); }
    void OnDispose() override;

    Handle<StreakProfile> _run;
    Handle<StreakProgressBar> _progress;
    bool _isPlayingAnimation = false;
    bool _isWhole = false;  // the last stage is reached, until all begins again

private:
    std::shared_ptr<TouchHold> HoldTouch();
    Task<> ClaimStages();
    void RefreshEnd();
    void Play();

    std::span<const StageRange> _ranges;
    std::string _folder;
    std::vector<Handle<StreakGiftBox>> _giftBoxes;
    Handle<CommonRewardTip> _rewardTip;
    SoundLoop _fireworks;
    std::weak_ptr<TouchHold> _hold;  // ends with the window, not only when its flow would have gone on
};

// Announces the event, or says which level it takes.
class StreakPreviewWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }

protected:
    explicit StreakPreviewWindow(Handle<StreakProfile> run);

private:
    void Play();
    Handle<StreakProfile> _run;
};

// How it works: the second of three pictures grows before one's eyes.
class StreakHelpWindow : public Window<>, public IClosableWindow {
public:
    struct Film {
        std::string Prefab, First, Label;
        float Scale;
        std::vector<std::string> Clips;
        std::vector<std::string> Hidden = {};  // slots that need the scene around them
    };
    Task<> Initialize() override;
    void CloseWindow() override;  // a first touch only shows all of it

protected:
    explicit StreakHelpWindow(Film film);
    void DoShowAnimation() override;
    void OnDispose() override;

private:
    Film _film;
};

}  // namespace Game
