// Warns twice before a level is given up that takes points of the cake event with it: first in words, then by letting
// them run out. The window around it makes its component.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class DizivezuveFunExitWarningPanel : public Object {
public:
    int ShowStage = 0;  // warnings that were shown to their end

    explicit DizivezuveFunExitWarningPanel(Handle<UIComponent> root) : _root(root) {}
    void ShowFirst() { PlayFirst().Detach(); }
    void ShowLast(Callback closeCallback) { PlayLast(std::move(closeCallback)).Detach(); }
    bool IsShow() const { return _root && _root->IsVisible() && ShowStage == 2; }

private:
    Task<> PlayFirst();
    Task<> PlayLast(Callback closeCallback);
    Handle<UIComponent> _root;
};

}  // namespace Game
