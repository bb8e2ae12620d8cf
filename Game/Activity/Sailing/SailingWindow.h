// The boat race: the course while pans are on the water, then the end with its prizes.
#pragma once

#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class HarbourScene;
class SailingClaimPanel;
class SailingPanel;
class SailingProfile;

class SailingWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(SailingWindow)

protected:
    void OnShown() override;
    void OnDispose() override;

private:
    Task<> ShowRace();
    void OnPlayerScoreChange();
    Task<> PlayMoves();
    Task<> TryShowClaimPanel();
    void RefreshPlayButton();
    void Refresh();
    void ShowHelp();
    void PlayLevel();

    Handle<SailingProfile> _race;
    Handle<HarbourScene> _harbour;
    Handle<SailingPanel> _panel;
    Handle<SailingClaimPanel> _claimPanel;
    TimerRef _refresher;
    bool _hasBegun = false, _isPlaying = false, _hasNews = false, _isClaiming = false;
};

}  // namespace Game
