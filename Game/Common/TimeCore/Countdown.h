// The time that is left until a moment, as a text that changes by itself as long as it is there:
//
//     ShowCountdown(panel->Need("TextTimer"), season.EndDateTime());
#pragma once

#include "Engine/Core/Handle.h"
#include "Engine/Data/DateTime.h"
#include "Game/Engine.h"

namespace Engine {
class UIObject;
}

namespace Game {

void ShowCountdown(const Handle<UIObject>& text, DateTime end);

}  // namespace Game
