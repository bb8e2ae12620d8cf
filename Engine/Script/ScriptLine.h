// What a story says, as its view gets it: in the player's language, with all names filled in.
#pragma once

#include <string>

#include "Engine/Core/Fields.h"

namespace Engine {

ENUM(ScriptLineStatus, Running, Interrupted, FinishedPresenting, Dismissed)

struct ScriptLine {
    std::string Id;       // "line:TheKey-12"
    std::string Speaker;  // as the story names him; empty: told by nobody
    std::string Mood;     // empty: as before
    std::string ShownAs;  // the name that the player sees instead; empty: the speaker's own
    std::string Text;
    ScriptLineStatus Status = ScriptLineStatus::Running;
};

struct ScriptOption {
    int DialogueOptionID = 0;  // what the view answers with
    ScriptLine Line;
};

}  // namespace Engine
