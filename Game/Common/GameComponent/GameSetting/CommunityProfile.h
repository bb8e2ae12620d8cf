// Whether the player has joined the game's community page.
#pragma once

#include <string>

#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

class CommunityProfile : public PersistentScriptableObject {
public:
    bool HasCommunity = false;
    std::string LastOpenTime;  // of the invitation

    bool CheckShowCommunityWindow() const;  // not joined yet, and far enough in the game to be asked

    CLASS(CommunityProfile, PersistentScriptableObject, HasCommunity, LastOpenTime)
};

}  // namespace Game
