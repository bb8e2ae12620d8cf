// Announces the next race: what it takes, what there is to win, and the way onto the water.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class SailingProfile;

class SailingPreviewWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(SailingPreviewWindow)

private:
    void ShowPrizes();
    void RefreshJoin();
    Task<> Join();

    Handle<SailingProfile> _race;
    bool _isJoining = false;
};

}  // namespace Game
