/*
 * Opens the invitation to the tournament or to its waiting prize. Without a prize to fetch, the
 * window closes by itself when the event ends.
 */
#include "Game/Guild/Event/GuildEventPreviewWindow.h"

#include <algorithm>

#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Guild/Event/GuildEventController.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/Guild/GuildManager.h"

namespace Game {

UI_CLASS(GuildEventPreviewWindow);

Task<> GuildEventPreviewWindow::Initialize() {
    Handle<GuildTournamentProfile> event = Profile<GuildTournamentProfile>();
    // Detached, so the window doesn't wait for the server's answer.
    if (const auto& controller = GuildManager::Instance().EventController) controller->InitEventData().Detach();
    Invite(event, "BaseNode", GuildCenterPage::GuildEventsPage, "GUILD_EVENT_NOTE_PRIZE");
    // A remaining time below 0 becomes 0, so an event that is already over closes the window
    // through the timer as well.
    if (!event->IsPrizeWaiting())
        Timer::Register(std::max(0.0, event->GetEndRemainTime()), [this] { CloseWindow(); },
                        {.UsesRealTime = true, .LinkedObject = this});
    return {};
}

}  // namespace Game
