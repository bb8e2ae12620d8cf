// The album of story pictures, collected things and characters.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class AlbumWindow : public UnbuiltWindow<> {
    WINDOW(AlbumWindow)
};

}  // namespace Game
