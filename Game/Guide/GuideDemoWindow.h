// A window with one button, for trying the tutorial on. Nothing closes it but its scene.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class GuideDemoWindow : public Window<>, public IClosableWindow {
public:
    void CloseWindow() override {}
    WINDOW(GuideDemoWindow)
};

}  // namespace Game
