// What the player has done for the first time, so that whatever reacts to it happens once.
#pragma once

#include <vector>

#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

ENUM(FirstType, FirstEnterGame = 1, FirstPassedLevelEight, FirstShowQuestionnaireWindow,
     FirstAutoOpenClothingTokenHelpWindow_PetHomeWindow, FirstAutoOpenClothingTokenHelpWindow_DressUpShopWindow,
     FirstPurchase, FirstPlayVorazDiving, FirstLinkedAccount = 101)

class FirstProfile : public PersistentScriptableObject {
public:
    std::vector<int> Entries;  // values of FirstType

    bool CheckFirstFinishedStatus(FirstType type) const;
    void SetFirstFinishedStatus(FirstType type, bool isFinish = true);

    CLASS(FirstProfile, PersistentScriptableObject, Entries)
};

}  // namespace Game
