// In the season of some events the player's buttons are dressed up.
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Engine {
class UIComponent;
}

namespace Game {

// Four paths from the display, in the order of the ornaments; each button has a LoaderDecoration. Asks the event server
// when nothing is known yet.
Task<> DressForSeason(Handle<UIComponent> display, std::vector<std::string> buttons);

}  // namespace Game
