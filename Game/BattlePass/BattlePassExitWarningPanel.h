// Says which season points are lost with a level that is given up. The window around it makes its component.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class BattlePassExitWarningPanel {
public:
    explicit BattlePassExitWarningPanel(Handle<UIComponent> root);
    void Show();  // nothing can be touched until it has been read
    bool IsShow() const { return _root && _root->IsVisible(); }

private:
    static Task<> PlayShow(Handle<UIComponent> root);
    Handle<UIComponent> _root;
};

}  // namespace Game
