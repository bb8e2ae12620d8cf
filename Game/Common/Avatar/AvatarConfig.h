// The built-in pictures of players, and those that the player owns.
#pragma once

#include <vector>

#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/Common/Prop/ItemEntry.h"

namespace Game {

// The ids that mean the player's own pictures.
ENUM(AvatarType, Custom, Facebook, Local = 10, Download)

struct AvatarEntry : ItemEntry {
    int Flag = 0;
    bool IsAnimated = false;
    void OnRewarded(int amount, const Json& param = {}) const override;
    CLASS(AvatarEntry, ItemEntry, Flag, IsAnimated)
};

class AvatarConfig : public DataCollection<AvatarEntry> {
public:
    void Check(TableCheck& check) const override;
    CLASS(AvatarConfig, DataCollection<AvatarEntry>)
};

class AvatarProfile : public PersistentScriptableObject {
public:
    std::vector<int> OwnedAvatars;  // in the order in which they came
    bool HasItem(int id) const;
    void AddItem(int id);
    CLASS(AvatarProfile, PersistentScriptableObject, OwnedAvatars)
};

}  // namespace Game
