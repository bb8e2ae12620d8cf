/*
 * Decides which emojis a player may send and remembers the earned ones. A reward of an EmojiEntry
 * ends in AddEmojiToPlayer, which saves the id in the profile; the two queries filter the
 * configured entries through CanSend, so ownership is judged in one place.
 */
#include "Game/Guild/EmojiConfig.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/IconLoad/IconLoadHelper.h"
#include "Game/Common/Persistence/GameSave.h"

namespace Game {

REGISTER_CLASS(EmojiConfig);
REGISTER_CLASS(GuildChatEmojiProfile);

std::string EmojiEntry::IconUrl() const {
    return Group == EmojiGroup::Default ? "ui://GuildChatExtendPackage/" + IconName() : IconLoadHelper::QueryUrl(Id);
}

void EmojiEntry::OnRewarded(int, const Json&) const {
    Profile<GuildChatEmojiProfile>()->AddEmojiToPlayer(Id);
}

void GuildChatEmojiProfile::AddEmojiToPlayer(int emojiId) {
    const EmojiEntry* emoji = Config<EmojiConfig>().QueryById(emojiId);
    // Unknown ids and emojis that can be sent already are passed over, so OwnedEmojis gets no
    // duplicates from here and nothing is saved needlessly.
    if (!emoji || CanSend(*emoji)) return;
    OwnedEmojis.push_back(emojiId);
    SaveToCache();
}

bool GuildChatEmojiProfile::CanSend(const EmojiEntry& emoji) const {
    return emoji.Unlock == 1 || std::ranges::find(OwnedEmojis, emoji.Id) != OwnedEmojis.end();
}

std::vector<EmojiGroup> GuildChatEmojiProfile::OwnedEmojiGroups() const {
    std::vector<EmojiGroup> groups = EnumValues<EmojiGroup>();
    // None drops out by itself unless some sendable entry carries it.
    std::erase_if(groups, [this](EmojiGroup group) { return GetOwnedEmojiByGroup(group).empty(); });
    return groups;
}

std::vector<const EmojiEntry*> GuildChatEmojiProfile::GetOwnedEmojiByGroup(EmojiGroup group) const {
    std::vector<const EmojiEntry*> emojis;
    for (const EmojiEntry& emoji : Config<EmojiConfig>().AllEntries())
        if (emoji.Group == group && CanSend(emoji)) emojis.push_back(&emoji);
    // Sorted by id, so the order doesn't hang on the configuration's.
    std::ranges::sort(emojis, {}, &EmojiEntry::Id);
    return emojis;
}

}  // namespace Game
