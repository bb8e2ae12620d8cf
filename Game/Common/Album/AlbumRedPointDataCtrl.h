// What in the album the player hasn't seen or taken yet. None stands for all its books.
#pragma once

#include "Game/Common/Album/AlbumType.h"

namespace Game {

struct AlbumEntry;

class AlbumRedPointDataCtrl {
public:
    bool CheckAlbumCanShowRedPoint(AlbumType type) const;  // once the album is open at all
    bool CheckHasNotDisplayedItemByType(AlbumType type) const;
    // A row of the first page that is complete and whose reward waits; null when there is none.
    const AlbumEntry* QueryCanReceiveRewardEntryByType(AlbumType type) const;
};

}  // namespace Game
