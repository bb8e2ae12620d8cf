// The built-in pictures of players.
#pragma once

#include "Game/Common/Prop/ItemEntry.h"

namespace Game {

struct AvatarEntry : ItemEntry {
    void OnRewarded(int amount, const Json& param = {}) const override;
    CLASS(AvatarEntry, ItemEntry)
};

class AvatarConfig : public DataCollection<AvatarEntry> {
    CLASS(AvatarConfig, DataCollection<AvatarEntry>)
};

}  // namespace Game
