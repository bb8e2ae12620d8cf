// The player's way through the tasks by which the home is decorated.
#pragma once

#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

class DecorationTaskProfile : public PersistentScriptableObject {
public:
    bool CheckIsNeedShowRedPoint() const;  // a task can be done now
    void Reset();                            // as if none had been done; for the tutorial

    CLASS(DecorationTaskProfile, PersistentScriptableObject)
};

}  // namespace Game
