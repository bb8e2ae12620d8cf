// Sells the game without adverts between its screens.
#pragma once

#include "Game/Activity/SpecialOffer/PackWindow.h"

namespace Game {

class RemoveAdWindow : public PackWindow {
public:
    Task<> Initialize() override;
    WINDOW(RemoveAdWindow)

protected:
    OfferedPack Pack() const override;
};

}  // namespace Game
