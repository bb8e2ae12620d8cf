// Says why the game can't go on. It needs no content and no save, not even a font, so it shows whatever is missing.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

class TroubleScreen {
public:
    enum class Answer { TryAgain, BeginAnew };
    // Covers everything until the player answers, and fetches then what is missing of the content. A new game is
    // offered only on request.
    static Task<Answer> Ask(std::string why, bool mayBeginAnew = false);
};

}  // namespace Game
