/*
 * Decides whether the album shows a red point, from the profile and the table, without any state
 * of its own. Either of two things is enough, an item not yet displayed or a complete page whose
 * reward waits, but neither counts before the album is unlocked.
 */
#include "Game/Common/Album/AlbumRedPointDataCtrl.h"

#include <algorithm>

#include "Game/Common/Album/AlbumConfig.h"
#include "Game/Common/Album/AlbumProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"

namespace Game {

// A row that is switched off fails even for None.
static bool IsOf(AlbumType type, const AlbumEntry& entry) {
    return entry.Flag != -1 && (type == AlbumType::None || entry.Type == type);
}

bool AlbumRedPointDataCtrl::CheckAlbumCanShowRedPoint(AlbumType type) const {
    return Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::Album) &&
           (CheckHasNotDisplayedItemByType(type) || QueryCanReceiveRewardEntryByType(type));
}

// What the table no longer has can't be looked at either, so it lights nothing.
bool AlbumRedPointDataCtrl::CheckHasNotDisplayedItemByType(AlbumType type) const {
    return std::ranges::any_of(Profile<AlbumProfile>()->UnlockedItems, [&](const auto& item) {
        const AlbumEntry* entry = item->IsDisplayedOnAlbum ? nullptr : item->AlbumEntry();
        return entry && IsOf(type, *entry);
    });
}

const AlbumEntry* AlbumRedPointDataCtrl::QueryCanReceiveRewardEntryByType(AlbumType type) const {
    const auto& table = Config<AlbumConfig>();
    Handle<AlbumProfile> album = Profile<AlbumProfile>();
    auto has = [&](const AlbumEntry* entry) { return album->IsHave(entry->Id); };
    // A page of three rows of which the player has two fails here. Rows that are switched off
    // aren't in the group, so nobody needs them to complete it.
    for (const AlbumEntry* entry : table.QueryAllHaveRewardEntries())
        if (IsOf(type, *entry) && !album->CheckIsReceivedReward(*entry) &&
            std::ranges::all_of(table.QuerySameGroupEntries(*entry), has))
            return entry;
    return nullptr;
}

}  // namespace Game
