// Whether the player has visited the game's community page, and when she was last invited to.
#pragma once

#include <string>

#include "Engine/Data/DateTime.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

class CommunityProfile : public PersistentScriptableObject {
public:
    bool HasCommunity = false;
    std::string LastOpenTime;  // of the invitation, in game time

    DateTime LastOpenDateTime() const;      // long ago when there was none
    bool CheckShowCommunityWindow() const;  // not there yet, and far enough in the game to be asked
    bool CanAutoOpenWindow() const;         // once a week
    void UpdateLastOpenTime();
    void SetHasCommunity(bool has);

    CLASS(CommunityProfile, PersistentScriptableObject, HasCommunity, LastOpenTime)
};

}  // namespace Game
