// Everything wearable that the player owns.
#pragma once

#include <vector>

#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

class ClosetProfile : public PersistentScriptableObject {
public:
    std::vector<int> OwnedClothes;
    std::vector<int> NewClothes;  // not looked at yet
    bool HaveNewCustomizationSkin = false;

    CLASS(ClosetProfile, PersistentScriptableObject, OwnedClothes, NewClothes, HaveNewCustomizationSkin)
};

}  // namespace Game
