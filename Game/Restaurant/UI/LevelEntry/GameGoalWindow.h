// Says what the level wants, then sends its icons to the display and goes.
#pragma once

#include <vector>

#include "Engine/Stage/SceneObject.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/UI/UIWindowView.h"
#include "Game/DressUp/LentHeroine.h"

namespace Game {

struct LevelInfo;

class GameGoalWindow : public Window<>, public IClosableWindow {
public:
    bool StartFlyPet = false;  // the level may go on; also when nothing flies
    bool HasPet() const { return static_cast<bool>(_petGo); }

    Task<> Initialize() override;
    void CloseWindow() override {}  // it closes by itself
    WINDOW(GameGoalWindow)

protected:
    void OnShown() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override;

private:
    void ShowLimits(const LevelInfo& level);
    Task<> ShowHeroine();
    Task<> BuildPet(int petId);
    void FlyToDisplay();
    void FlyPet();
    void FlyGoal();

    Handle<UIComponent> _panel;
    std::vector<Handle<UILoader>> _icons;  // the goal, time or guests, the limits: in the display's order
    LentHeroine _heroine;
    Handle<SceneObject> _petGo;
};

// The card before levels with special customers. A tap takes it away.
class SpecificMissionsLoadingWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(SpecificMissionsLoadingWindow)

protected:
    void DoShowAnimation() override;
    void DoHideAnimation() override;

private:
    void AllowClosing();

    Handle<SkeletalAnimation> _picture;
    bool _isCanClose = false;
};

}  // namespace Game
