// The one offer for new players.
#pragma once

#include "Game/Activity/SpecialOffer/PackWindow.h"

namespace Game {

class WelcomePackWindow : public PackWindow {
public:
    Task<> Initialize() override;
    WINDOW(WelcomePackWindow)

protected:
    OfferedPack Pack() const override;
};

}  // namespace Game
