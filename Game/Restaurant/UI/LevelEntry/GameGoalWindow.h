// Says what the level wants, then sends its icons to the display and goes.
#pragma once

#include "Engine/Stage/SceneObject.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class GameGoalWindow : public UIWindowView, public IClosableWindow {
public:
    bool StartFlyPet = false;  // the level may go on; also when nothing flies
    bool HasPet() const { return static_cast<bool>(_petGo); }

    Task<> Initialize(Value data) override;
    void CloseWindow() override {}  // it closes by itself
    WINDOW(GameGoalWindow)

protected:
    void OnShown() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override;

private:
    Handle<SceneObject> _petGo;
};

// The card before levels with special customers. A tap takes it away.
class SpecificMissionsLoadingWindow : public UIWindowView, public IClosableWindow {
public:
    Task<> Initialize(Value data) override;
    void CloseWindow() override;
    WINDOW(SpecificMissionsLoadingWindow)

protected:
    void DoShowAnimation() override;
    void DoHideAnimation() override;

private:
    bool _isCanClose = false;
};

}  // namespace Game
