#include "Game/Activity/ActivityManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Guild/Event/GuildChestsProfile.h"
#include "Game/Guild/Event/GuildChestsWindows.h"
#include "Game/Guild/Event/GuildEventPreviewWindow.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/Server/EventKind.h"

namespace Game {

REGISTER(GameActivity{[] { return Profile<GuildTournamentProfile>(); }});
REGISTER(GameActivity{[] { return Profile<GuildChestsProfile>(); }});
REGISTER(EventKind::Of<GuildTournamentProfile, TeamTournamentConfig>());
REGISTER(EventKind::Of<GuildChestsProfile, TeamChestConfig>());

template <class Event>
static bool IsInviting() {
    Handle<Event> event = Profile<Event>();
    return Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::Guild) && event->CanAutoOpenWindow() &&
           event->IsAssetExists();
}
REGISTER(TownPopup::When<GuildEventPreviewWindow>(IsInviting<GuildTournamentProfile>));
REGISTER(TownPopup::When<GuildChestsPreviewWindow>(IsInviting<GuildChestsProfile>));

}  // namespace Game
