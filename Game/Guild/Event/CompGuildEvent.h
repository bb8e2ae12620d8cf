// The guild centre's page about the tournament: what is to come, the standings, and the way to another league once the
// prize is taken.
#pragma once

#include <memory>

#include "Engine/Core/Task.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Guild/Event/GuildEventPage.h"

namespace Game {

class GuildEventController;

class CompGuildEvent : public GuildEventPage {
public:
    void Initialize() override;
    void Open() override;
    void Leave() override;
    void RefreshGuildInfo() override;

private:
    Task<> Refresh(bool showsPanel = true);
    void RefreshPanel();
    void ShowUnopened();
    bool ShowOpened();
    Task<> ShowLeagueChange();

    bool _hasAskedAnew = false, _isUnreached = false, _isOver = false;
};

// Before the tournament opens, after it is over, and while the guild is too small for it.
class CompGuildEventUnopened : public UIComponent {
public:
    void Initialize(const std::shared_ptr<GuildEventController>& event, Callback refresh, bool isUnreached);

private:
    void CountTo(const char* text, const char* key, double seconds, Callback end);
    TimerRef _countdown;
};

}  // namespace Game
