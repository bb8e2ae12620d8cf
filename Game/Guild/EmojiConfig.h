// The pictures that guildmates send one another.
#pragma once

#include "Game/Common/Prop/ItemEntry.h"

namespace Game {

struct EmojiEntry : ItemEntry {
    void OnRewarded(int amount, const Json& param = {}) const override;
    CLASS(EmojiEntry, ItemEntry)
};

class EmojiConfig : public DataCollection<EmojiEntry> {
    CLASS(EmojiConfig, DataCollection<EmojiEntry>)
};

}  // namespace Game
