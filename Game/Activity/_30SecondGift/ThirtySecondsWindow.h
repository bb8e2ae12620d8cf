// Half a minute runs on the button. The offer stays as long as the window does; whoever closes it gives it up.
#pragma once

#include "Game/Activity/SpecialOffer/PackWindow.h"

namespace Game {

class ThirtySecondsWindow : public PackWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { AskToGiveUp(); }
    WINDOW(ThirtySecondsWindow)

protected:
    OfferedPack Pack() const override;
};

}  // namespace Game
