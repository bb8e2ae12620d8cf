// Announces the diving event. Whoever agrees has joined it.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class VorazDivingPreviewWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    WINDOW(VorazDivingPreviewWindow)
};

}  // namespace Game
