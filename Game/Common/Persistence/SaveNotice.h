// Tells the player about his progress what he must not miss, in a window that he closes himself. It waits until he is in
// the start screen or in the town and nothing else is in the way. Each text has only one window.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

Task<> ShowSaveNotice(std::string textKey);  // ends when he has closed it

}  // namespace Game
