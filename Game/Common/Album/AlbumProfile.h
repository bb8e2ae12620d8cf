// What the player has collected in the album, in the order in which it came. Everything is new until its book has been
// looked at; people never are.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Game/Common/Album/AlbumType.h"
#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

struct AlbumEntry;

struct AlbumItem : DataEntry {
    bool IsDisplayedOnAlbum = false;

    AlbumItem() = default;
    explicit AlbumItem(const Game::AlbumEntry& entry);
    const Game::AlbumEntry* AlbumEntry() const;  // null when the table has lost its row

    CLASS(AlbumItem, DataEntry, IsDisplayedOnAlbum)
};

// Of a page that was complete.
struct AlbumReceivedReward {
    AlbumType Type = AlbumType::None;
    int CityId = 0;
    int Group = 0;
    bool operator==(const AlbumReceivedReward&) const = default;
    RECORD(AlbumReceivedReward, Type, CityId, Group)
};

class AlbumProfile : public PersistentScriptableObject {
public:
    std::vector<std::shared_ptr<AlbumItem>> UnlockedItems;
    std::vector<AlbumReceivedReward> ReceivedRewards;
    int NewAlbumItemId = 0;  // the last one that came; the album opens there

    std::shared_ptr<AlbumItem> QueryById(int id) const;  // null when it isn't there yet
    bool IsHave(int id) const { return QueryById(id) != nullptr; }
    bool IsHaveByRoleId(int roleId) const;

    void Add(int id);
    void AddByRoleName(std::string_view speaker);  // he has said his first words; nothing for those without a card
    // What the player has earned by levels and stories and doesn't have. Returns how many there were.
    int AddEarned();

    bool CheckIsReceivedReward(const AlbumReceivedReward& page) const;
    bool CheckIsReceivedReward(const Game::AlbumEntry& entry) const;  // that of its page
    void ReceiveReward(const AlbumReceivedReward& page);

    void SetIsDisplayedByType(AlbumType type);
    void ClearLatestAlbumId();

    CLASS(AlbumProfile, PersistentScriptableObject, UnlockedItems, ReceivedRewards, NewAlbumItemId)
};

}  // namespace Game
