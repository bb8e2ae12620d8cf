// What the player has already looked at in the clothing shop, or owns: everything else there is new.
#pragma once

#include <vector>

#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

class ClothingShopProfile : public PersistentScriptableObject {
public:
    std::vector<int> CheckedClothes;

    bool CheckSkinHasBeenChecked(int id) const;
    // An outfit brings its pieces when asked to. The last piece of an outfit brings the outfit.
    void AddCheckedClothes(int id, bool isContainCollection, bool isSave);
    void AddCheckedClothes(const std::vector<int>& ids, bool isContainCollection);

private:
    void Add(int id);
    CLASS(ClothingShopProfile, PersistentScriptableObject, CheckedClothes)
};

}  // namespace Game
