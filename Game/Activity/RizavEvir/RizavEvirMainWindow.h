// Tilda's shy flower at noon. What was won waits in the kettle, and the flower grows when the player waters it.
#pragma once

#include "Game/Activity/Streak/StreakWindow.h"

namespace Game {

class RizavEvirMainWindow : public StreakWindow {
public:
    RizavEvirMainWindow();
    WINDOW(RizavEvirMainWindow)

protected:
    void OnShown() override;
    Task<> BuildScene() override;
    Task<> ShowProgress(int firstStage, int lastStage) override;
    Task<> ShowGrowth(int stage) override;
    Task<> Applaud() override;
    void ChooseBox(CommonRewardWindowData& look, int stage) const override;
    const char* Line() const override;

private:
    Task<> ShowWhatHappened();
    Task<> OnKettleClicked();
    Task<> CheckComplete();

    Handle<SkeletalAnimation> _flowerAnim, _kettleAnim, _vozuAnim;
    SoundLoop _watering;
    bool _hasBegun = false;
};

class RizavEvirPreviewWindow : public StreakPreviewWindow {
public:
    RizavEvirPreviewWindow();
    WINDOW(RizavEvirPreviewWindow)
};

class RizavEvirHelpWindow : public StreakHelpWindow {
public:
    RizavEvirHelpWindow();
    WINDOW(RizavEvirHelpWindow)
};

}  // namespace Game
