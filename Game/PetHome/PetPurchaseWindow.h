// Sells the pieces that a locked pet still needs. Whoever opens it goes on when it says that it has closed.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

ENUM(PetPurchaseWindowOpenSource, PetHomeWindow, LevelSelectWindowPetItem, LevelSelectWindowPlayButton,
     RestaurantPKMatchmakingButton)

struct PetPurchaseWindowData {
    int PetId = 0;
    PetPurchaseWindowOpenSource OpenSource{};
};

class PetPurchaseWindow : public UnbuiltWindow<PetPurchaseWindowData> {
    WINDOW(PetPurchaseWindow)

    // Where it can't open, it counts as closed at once.
    static Task<> Offer(int petId, PetPurchaseWindowOpenSource openSource);
};

}  // namespace Game
