// What the player reads when the game can't go on. The game's other texts may be just what is missing, so these are a
// part of the program, in every language.
#pragma once

#include "Game/Engine.h"

namespace Game {

struct TroubleTexts {
    const char* Language;
    const char *Files, *SaveLocked, *SaveClosed, *SaveUnknown;  // why
    const char *TryAgain, *BeginAnew, *OneMoment;

    // The player's own; the device's language while the settings can't be read.
    static const TroubleTexts& Now();
};

}  // namespace Game
