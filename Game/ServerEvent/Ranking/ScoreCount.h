// The score in a ranking's row grows: the row's transition ChangeScore, stars around the number, and then it counts.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

// By their names in the row: the text with the number, and the graph where stars spring from.
Task<> CountUpScore(Handle<UIComponent> row, std::string text, std::string effect, int from, int to,
                    float seconds = 0.3f, Callback begins = {});

}  // namespace Game
