// The pack of the misprinted price, with a place for each thing.
#pragma once

#include "Game/Activity/SpecialOffer/PackWindow.h"

namespace Game {

class BlackFridayPackWindow : public PackWindow {
    WINDOW(BlackFridayPackWindow)

protected:
    OfferedPack Pack() const override;
    void OnShown() override;
};

}  // namespace Game
