// What the album has room for: pictures of the stories, things and people. All rows of one type, city and group stand
// on one page.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "Game/Common/Album/AlbumType.h"
#include "Game/Common/Prop/ItemEntry.h"

namespace Game {

struct RoleEntry;

// Things that bear the player's name.
ENUM(NamePlate, None, Gold, Gray)

struct AlbumEntry : DataEntry, IRewardable {
    int Flag = 0;  // -1: switched off. Players may have it all the same, so a row is never taken out of the table
    AlbumType Type = AlbumType::Picture;
    int RestaurantId = 0;
    int CityId = 0;
    int Group = 0;
    int ImageSorting = 0;  // its place on the page
    std::string ChapterName;
    std::string TextId;    // the caption
    float ImageScale = 1;  // where it is shown alone
    int Rewards = 0;       // for the whole page; 0: none. The page's first one counts
    int DialogueId = 0;    // the story that brings it
    int LevelId = 0;       // once a higher level is won, the player must have it
    int RoleId = 0;        // of people
    Game::NamePlate NamePlate = Game::NamePlate::None;

    std::string IconUrl() const;
    const Game::RoleEntry* RoleEntry() const;  // null when it is no person
    bool IsOnSamePage(const AlbumEntry& other) const {
        return Type == other.Type && CityId == other.CityId && Group == other.Group;
    }
    void OnRewarded(int amount, const Json& param = {}) const override;  // into the album

    CLASS(AlbumEntry, DataEntry, Flag, Type, RestaurantId, CityId, Group, ImageSorting, ChapterName, TextId, ImageScale,
          Rewards, DialogueId, LevelId, RoleId, NamePlate)
};

class AlbumConfig : public DataCollection<AlbumEntry> {
public:
    using Rows = std::vector<const AlbumEntry*>;

    std::map<int, std::map<int, Rows>> QueryDicByType(AlbumType type) const;  // by city and group
    Rows QuerySameGroupEntries(const AlbumEntry& entry) const;                // its page
    Rows QueryAllHaveRewardEntries() const;

    // These also find what is switched off.
    Rows QueryEntriesByDialogueId(int dialogueId) const;
    const AlbumEntry* QueryByRoleName(std::string_view speaker) const;  // as scripts name him; null when there is none
    const AlbumEntry* QueryByRoleId(int roleId) const;

    void Check(TableCheck& check) const override;

private:
    template <class Test>
    Rows Select(Test fits) const {
        Rows rows;
        for (const AlbumEntry& entry : Entries)
            if (fits(entry)) rows.push_back(&entry);
        return rows;
    }
    CLASS(AlbumConfig, DataCollection<AlbumEntry>)
};

}  // namespace Game
