// Buttons that appear where a finger is still busy sleep for a moment.
#pragma once

#include <initializer_list>

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

inline void WakeLater(UIComponent& panel, std::initializer_list<const char*> buttons, float seconds) {
    for (const char* name : buttons) {
        Handle<UIObject> button = panel.Need(name);
        button->SetTouchable(false);
        Tween::Delay(
            seconds, [button] { button->SetTouchable(true); }, button.Life());
    }
}

}  // namespace Game
