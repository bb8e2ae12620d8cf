// The stories that the player has seen.
#pragma once

#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

class DialogueProfile : public PersistentScriptableObject {
public:
    bool IsCompleted(int dialogueId) const;

    CLASS(DialogueProfile, PersistentScriptableObject)
};

}  // namespace Game
