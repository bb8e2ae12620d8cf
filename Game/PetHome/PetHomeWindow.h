// The home of the pets. May be opened without data.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

struct PetHomeWindowData {
    int InitSelectedPetId = 0;  // 0: the one that the player carries
};
class PetHomeWindow : public UnbuiltWindow<PetHomeWindowData> {
    WINDOW(PetHomeWindow)
};

}  // namespace Game
