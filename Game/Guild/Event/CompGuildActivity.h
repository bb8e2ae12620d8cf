// The guild centre's page about the cupboard that all fill: the members, its doors, and how long it goes on. Whoever
// comes when it is over opens what is left, before the next one begins.
#pragma once

#include "Engine/Core/Task.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Guild/Event/GuildEventPage.h"

namespace Game {

class GuildChestsActivityPage;

class CompGuildActivity : public GuildEventPage {
public:
    void Initialize() override;
    void Open() override;
    void Leave() override;
    void RefreshGuildInfo() override;

private:
    Task<> RefreshUI();
    bool _isRefreshing = false;
};

class GuildChestsActivityPage : public UIComponent {
public:
    // True when an event that was over has been seen to: there is more to show.
    Task<bool> Refresh(Handle<GuildPage> page);
    void OnClose();

private:
    void ShowTooFew();
    Task<> Show(Handle<GuildPage> page);
    void ShowLine();
    void CountDown(const char* text, const char* key);

    TimerRef _countdown;
    bool _isOpening = false;
};

}  // namespace Game
