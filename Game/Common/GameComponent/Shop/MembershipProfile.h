// The membership cards, which pay a reward each day.
#pragma once

#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

class MembershipProfile : public PersistentScriptableObject {
public:
    bool IsValid = false;  // the cards are on sale

    bool CheckShowRedPoint() const;  // today's reward of a card waits

    CLASS(MembershipProfile, PersistentScriptableObject, IsValid)
};

}  // namespace Game
