/*
 * Answers false for each album type, after passing the method's name to NotBuilt.
 */
#include "Game/Album/AlbumRedPointDataCtrl.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

bool AlbumRedPointDataCtrl::CheckAlbumCanShowRedPoint(AlbumType) const {
    NotBuilt("AlbumRedPointDataCtrl::CheckAlbumCanShowRedPoint");
    return false;
}

}  // namespace Game
