// The letters whose presents the player has asked for and not received yet. A present that the server has counted for
// one of them still waits: the answer got lost, or the game ended before it came.
#pragma once

#include <vector>

#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

class MailProfile : public PersistentScriptableObject {
public:
    std::vector<int> AskedFor;

    CLASS(MailProfile, PersistentScriptableObject, AskedFor)
};

}  // namespace Game
