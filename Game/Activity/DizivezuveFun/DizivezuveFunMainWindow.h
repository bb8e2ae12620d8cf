// Ann's workshop by lamplight. The wedding cake gets a tier for each stage, and in the end a biscuit with the player on
// it.
#pragma once

#include <memory>

#include "Game/Activity/Streak/StreakWindow.h"

namespace Game {

class CharacterDressUpController;

class DizivezuveFunMainWindow : public StreakWindow {
public:
    DizivezuveFunMainWindow();
    WINDOW(DizivezuveFunMainWindow)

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
    static Task<> BuildRud(Handle<DizivezuveFunMainWindow> window);
    void ShowCake(bool isThere);

    Handle<SkeletalAnimation> _cakeAnim;
    std::shared_ptr<CharacterDressUpController> _dressUpController;
    bool _hasBegun = false, _hasSlid = false;
};

class DizivezuveFunPreviewWindow : public StreakPreviewWindow {
public:
    DizivezuveFunPreviewWindow();
    WINDOW(DizivezuveFunPreviewWindow)
};

class DizivezuveFunHelpWindow : public StreakHelpWindow {
public:
    DizivezuveFunHelpWindow();
    WINDOW(DizivezuveFunHelpWindow)
};

}  // namespace Game
