// The album's books as pages, for as long as its window is open. The pages stay as they are; what the player has of
// them is asked of the save each time.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "Game/Common/Album/AlbumType.h"

namespace Game {

struct AlbumEntry;

struct AlbumPageData {
    static constexpr int CitiesToCome = -1;

    AlbumType Type = AlbumType::None;
    int PageIndex = 0;  // in its book
    int CityId = 0;
    int Group = 0;
    std::vector<const AlbumEntry*> Entries;  // in the order in which they are shown
    std::vector<int> Cities;                 // of the recaps instead: the last one has CitiesToCome

    int RestaurantId() const;
    std::string Chapter() const;  // question marks while its place hasn't been reached
    std::string Title() const;
    int RewardId() const;  // for having all of it; 0: none
    int OwnedCount() const;
    int SeenCount() const;
    bool HasNew() const { return SeenCount() < OwnedCount(); }
    bool IsComplete() const { return OwnedCount() == static_cast<int>(Entries.size()); }
    bool CheckIsReceivedReward() const;
    void ReceiveReward() const;  // notes it; handing it over is the page's part
};

class AlbumDataCtrl {
public:
    AlbumDataCtrl();  // first the player gets whatever he has earned and doesn't have

    const std::vector<AlbumPageData>& QueryPageDatasByType(AlbumType type) const {
        return _pages[static_cast<size_t>(type)];
    }
    const AlbumPageData* QueryAlbumPageDataByPageIndex(AlbumType type, int pageIndex) const;  // null past the end

    // Pages worth opening; null when there is none.
    const AlbumPageData* QueryNewestPageData(AlbumType type) const;
    const AlbumPageData* QueryCanClaimRewardAlbumPageData(AlbumType type) const;  // None: in any book
    const AlbumPageData* QueryLatestAlbumPageData() const;                        // with what came last

    std::vector<int> QueryIconIdsByType(AlbumType type) const;  // of what the player has

private:
    const AlbumPageData* QueryAlbumPageDataByEntry(const AlbumEntry* entry) const;
    std::array<std::vector<AlbumPageData>, 5> _pages;  // by type
};

}  // namespace Game
