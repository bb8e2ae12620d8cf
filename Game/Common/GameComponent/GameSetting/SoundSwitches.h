#pragma once

#include "Game/Engine.h"

namespace Engine {
class UIComponent;
}

namespace Game {

// The switches "MusicToggle" and "VoiceToggle" of a window show and change the player's choice.
void ConnectSoundSwitches(const Object& window, const UIComponent& parent);

}  // namespace Game
