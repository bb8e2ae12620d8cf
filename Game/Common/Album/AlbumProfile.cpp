/*
 * Keeps what the player has unlocked, which page rewards he has taken and what came last.
 * AddByRoleName and, through OnRewarded, AddEarned both end at Add, which passes over unknown ids
 * and duplicates, then saves and notifies the red point. An item holds its id and whether it was
 * displayed; the rest it looks up in the table when asked.
 */
#include "Game/Common/Album/AlbumProfile.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/Common/Album/AlbumConfig.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

REGISTER_CLASS(AlbumProfile);

AlbumItem::AlbumItem(const Game::AlbumEntry& entry) : IsDisplayedOnAlbum(entry.Type == AlbumType::Role) {
    Id = entry.Id;
}

const AlbumEntry* AlbumItem::AlbumEntry() const {
    return Config<AlbumConfig>().QueryById(Id);
}

std::shared_ptr<AlbumItem> AlbumProfile::QueryById(int id) const {
    return FindById(UnlockedItems, id);
}

bool AlbumProfile::IsHaveByRoleId(int roleId) const {
    const AlbumEntry* card = Config<AlbumConfig>().QueryByRoleId(roleId);
    return card && IsHave(card->Id);
}

void AlbumProfile::Add(int id) {
    const AlbumEntry* entry = Config<AlbumConfig>().QueryById(id);
    // A second Add of the same id changes nothing: NewAlbumItemId keeps its value and no notice
    // goes out.
    if (!entry || IsHave(id)) return;
    UnlockedItems.push_back(std::make_shared<AlbumItem>(*entry));
    NewAlbumItemId = id;
    SaveToCache();
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_Album_HasNew);
}

void AlbumProfile::AddByRoleName(std::string_view speaker) {
    if (speaker.empty()) return;
    if (const AlbumEntry* card = Config<AlbumConfig>().QueryByRoleName(speaker)) Add(card->Id);
}

int AlbumProfile::AddEarned() {
    const int wonLevel = Profile<RestaurantProfile>()->LevelId;
    Handle<DialogueProfile> stories = Profile<DialogueProfile>();
    int count = 0;
    for (const AlbumEntry& entry : Config<AlbumConfig>().AllEntries()) {
        // The level must be passed and not just reached: a row with LevelId 12 is skipped while
        // wonLevel is 12 and comes at 13.
        if (entry.Flag == -1 || entry.LevelId >= wonLevel || IsHave(entry.Id)) continue;
        // Only rows without a level depend on their story. One with a level comes even if its
        // story wasn't completed.
        if (entry.LevelId < 1 && !stories->IsCompleted(entry.DialogueId)) continue;
        if (entry.DialogueId != 0)
            Log::Info(Format("Story {1} has not brought {0} into the album; it comes now, after level {2}", entry.Id,
                              entry.DialogueId, wonLevel));
        // This ends at Add, so IsHave is true for the row afterwards and another run doesn't count
        // it again.
        entry.OnRewarded(1);
        ++count;
    }
    return count;
}

bool AlbumProfile::CheckIsReceivedReward(const AlbumReceivedReward& page) const {
    return std::ranges::find(ReceivedRewards, page) != ReceivedRewards.end();
}

// Only type, city and group are compared, so each row of a page gives the same answer.
bool AlbumProfile::CheckIsReceivedReward(const AlbumEntry& entry) const {
    return CheckIsReceivedReward({entry.Type, entry.CityId, entry.Group});
}

// Only notes that the page's reward was taken; nothing is granted here.
void AlbumProfile::ReceiveReward(const AlbumReceivedReward& page) {
    if (CheckIsReceivedReward(page)) return;
    ReceivedRewards.push_back(page);
    SaveToCache();
}

void AlbumProfile::SetIsDisplayedByType(AlbumType type) {
    bool hasChanged = false;
    for (const auto& item : UnlockedItems) {
        const AlbumEntry* entry = item->AlbumEntry();
        // None marks even items whose row is gone; a certain type passes over them, as their type
        // can't be known.
        if (item->IsDisplayedOnAlbum || (type != AlbumType::None && (!entry || entry->Type != type))) continue;
        item->IsDisplayedOnAlbum = hasChanged = true;
    }
    if (hasChanged) SaveToCache();
}

void AlbumProfile::ClearLatestAlbumId() {
    NewAlbumItemId = 0;
    SaveToCache();
}

}  // namespace Game
