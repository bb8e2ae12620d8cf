// The pictures that guildmates send one another. Some are everybody's, the others are earned.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/Common/Prop/ItemEntry.h"

namespace Game {

ENUM(EmojiGroup, None, Default, BattlePass)

struct EmojiEntry : ItemEntry {
    EmojiGroup Group = EmojiGroup::None;
    int Unlock = 0;  // 1: everybody's

    std::string IconName() const { return "icon_" + std::to_string(Id); }  // which the chat sends
    std::string IconUrl() const override;
    void OnRewarded(int amount, const Json& param = {}) const override;
    CLASS(EmojiEntry, ItemEntry, Group, Unlock)
};

class EmojiConfig : public DataCollection<EmojiEntry> {
    CLASS(EmojiConfig, DataCollection<EmojiEntry>)
};

class GuildChatEmojiProfile : public PersistentScriptableObject {
public:
    std::vector<int> OwnedEmojis;  // earned ones

    void AddEmojiToPlayer(int emojiId);
    bool CanSend(const EmojiEntry& emoji) const;
    // What the player can send: the groups that have something, and what is in them.
    std::vector<EmojiGroup> OwnedEmojiGroups() const;
    std::vector<const EmojiEntry*> GetOwnedEmojiByGroup(EmojiGroup group) const;

    CLASS(GuildChatEmojiProfile, PersistentScriptableObject, OwnedEmojis)
};

}  // namespace Game
