// A lost level with the choice of a pet for the next try, which begins right here. Nothing opens it yet.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class PetSelectComponent;

class GameFailComponent : public UIComponent {
public:
    Task<> Initialize(Callback close, Callback play);

private:
    void ShowGoal();
    void ShowLimit();
};

class GameFailWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;  // to the town
    WINDOW(GameFailWindow)

private:
    void OnPlay();
    void Leave(std::string_view scene);
    Handle<PetSelectComponent> _petSelectComp;
    bool _isLeaving = false;
};

}  // namespace Game
