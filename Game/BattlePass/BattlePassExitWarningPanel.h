// Says which season points are lost with a level that is given up. The window around it makes its component.
#pragma once

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class BattlePassExitWarningPanel {
public:
    explicit BattlePassExitWarningPanel(Handle<UIComponent> root) : _root(root) {}
    void Show();
    bool IsShow() const { return _root && _root->IsVisible(); }

private:
    Handle<UIComponent> _root;
};

}  // namespace Game
