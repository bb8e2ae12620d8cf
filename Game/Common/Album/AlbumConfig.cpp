/*
 * Answers questions about the album's table by page, story or person. The results point at the
 * rows in Entries and are no copies, so they hold only while those rows stay where they are. What
 * makes up pages and rewards leaves out rows with Flag -1, while the lookups by story and person
 * go over the whole table. An entry that is given as a reward puts itself into the AlbumProfile.
 */
#include "Game/Common/Album/AlbumConfig.h"

#include "Engine/Data/Utf8.h"
#include "Game/Common/Album/AlbumProfile.h"
#include "Game/Common/Album/RoleConfig.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/IconLoad/IconLoadHelper.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {

REGISTER_CLASS(AlbumConfig);

std::string AlbumEntry::IconUrl() const {
    return IconLoadHelper::QueryUrl(Id);
}

const RoleEntry* AlbumEntry::RoleEntry() const {
    return RoleId == 0 ? nullptr : Config<RoleConfig>().QueryById(RoleId);
}

// The amount doesn't matter: Add passes over an id that is already there.
void AlbumEntry::OnRewarded(int, const Json&) const {
    Profile<AlbumProfile>()->Add(Id);
}

// Cities and groups come in ascending order, as the maps sort them; within a group the rows keep
// the order of the table and not that of ImageSorting.
std::map<int, std::map<int, AlbumConfig::Rows>> AlbumConfig::QueryDicByType(AlbumType type) const {
    std::map<int, std::map<int, Rows>> pages;
    for (const AlbumEntry& entry : Entries)
        if (entry.Type == type && entry.Flag != -1) pages[entry.CityId][entry.Group].push_back(&entry);
    return pages;
}

AlbumConfig::Rows AlbumConfig::QuerySameGroupEntries(const AlbumEntry& entry) const {
    return Select([&](const AlbumEntry& other) { return other.Flag != -1 && other.IsOnSamePage(entry); });
}

AlbumConfig::Rows AlbumConfig::QueryAllHaveRewardEntries() const {
    return Select([](const AlbumEntry& entry) { return entry.Flag != -1 && entry.Rewards != 0; });
}

AlbumConfig::Rows AlbumConfig::QueryEntriesByDialogueId(int dialogueId) const {
    return Select([&](const AlbumEntry& entry) { return entry.DialogueId == dialogueId; });
}

// Goes from "Anna" to the key "ROLE_ANNA", from there to the role's id and then to the first row
// with that id.
const AlbumEntry* AlbumConfig::QueryByRoleName(std::string_view speaker) const {
    const RoleEntry* role = Config<RoleConfig>().QueryByNameId("ROLE_" + ToUpper(speaker));
    return role ? QueryByRoleId(role->Id) : nullptr;
}

// Needs a real id: 0 would match the first row that is no person.
const AlbumEntry* AlbumConfig::QueryByRoleId(int roleId) const {
    for (const AlbumEntry& entry : Entries)
        if (entry.RoleId == roleId) return &entry;
    return nullptr;
}

void AlbumConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("46");
    for (const AlbumEntry& entry : Entries) {
        check.At(entry);
        check.That(entry.Type != AlbumType::None && entry.Type != AlbumType::DialogueRecaps,
                   "needs a Type: Picture, Collection or Role");
        // Checked even when it is 0, unlike the ids further down, where 0 stands for none.
        check.Needs<CityConfig>("CityId", entry.CityId);
        check.That((entry.Type == AlbumType::Role) == (entry.RoleId != 0),
                   "needs a RoleId if it is a person, and only then");
        if (entry.RoleId != 0) check.Needs<RoleConfig>("RoleId", entry.RoleId);
        if (entry.RestaurantId != 0) check.Needs<RestaurantConfig>("RestaurantId", entry.RestaurantId);
        if (entry.LevelId != 0) check.Needs<LevelConfig>("LevelId", entry.LevelId);
        if (entry.Rewards != 0) check.NeedsItem("Rewards", entry.Rewards);
        check.That(!IconLoadHelper::QueryPackageName(entry.Id).empty(),
                   "has no picture: no row of IconLoadPathConfig lists it");
    }
}

}  // namespace Game
