// Warns twice before a level is given up that takes points of the cake event with it: first in words, then by letting
// them run out. The window around it makes its component.
#pragma once

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class DizivezuveFunExitWarningPanel {
public:
    int ShowStage = 0;  // warnings that were shown to their end

    explicit DizivezuveFunExitWarningPanel(Handle<UIComponent> root) : _root(root) {}
    void ShowFirst();
    void ShowLast(Callback closeCallback);
    bool IsShow() const { return _root && _root->IsVisible() && ShowStage == 2; }

private:
    Handle<UIComponent> _root;
};

}  // namespace Game
