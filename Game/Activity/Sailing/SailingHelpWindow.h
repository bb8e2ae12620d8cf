// How the race works, in three pictures.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class SailingHelpWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;  // a first touch only shows all of it
    WINDOW(SailingHelpWindow)

protected:
    void DoShowAnimation() override;
};

}  // namespace Game
