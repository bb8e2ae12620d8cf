// Shows what a story has brought into the album, one after the other, and closes by itself. Wait with WaitUntilClosed.
#pragma once

#include <vector>

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

struct AlbumAwardWindowData {
    std::vector<int> Rewards;  // rows of the album, or the id of the album itself
};

class AlbumAwardWindow : public UnbuiltWindow<AlbumAwardWindowData> {
    WINDOW(AlbumAwardWindow)
};

}  // namespace Game
