// The consolation after a lost level.
#pragma once

#include "Game/Activity/SpecialOffer/PackWindow.h"

namespace Game {

class FailGiftWindow : public PackWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { AskToGiveUp(); }
    WINDOW(FailGiftWindow)

protected:
    OfferedPack Pack() const override;
};

}  // namespace Game
