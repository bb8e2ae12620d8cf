/*
 * Connects the guild's two events, the tournament and the chests, with the rest of the game. Both
 * are registered as activities and as kinds of server event, and each gets a town popup for
 * inviting and another for a prize still owed. Town visits also settle what ended events have left
 * behind and may start the tournament's guide.
 */
#include "Game/Activity/ActivityManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guild/Event/GuildChestsProfile.h"
#include "Game/Guild/Event/GuildChestsWindows.h"
#include "Game/Guild/Event/GuildEventPreviewWindow.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/MainTown/TownVisit.h"
#include "Game/Server/EventKind.h"

namespace Game {

REGISTER(GameActivity{[] { return Profile<GuildTournamentProfile>(); }});
REGISTER(GameActivity{[] { return Profile<GuildChestsProfile>(); }});
REGISTER(EventKind::Of<GuildTournamentProfile, TeamTournamentConfig>());
REGISTER(EventKind::Of<GuildChestsProfile, TeamChestConfig>());

static bool IsGuildOpen() {
    return Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::Guild);
}

template <class Event>
static bool IsInviting() {
    Handle<Event> event = Profile<Event>();
    return IsGuildOpen() && event->CanAutoOpenWindow() && event->IsAssetExists();
}
REGISTER(TownPopup::When<GuildEventPreviewWindow>(IsInviting<GuildTournamentProfile>));
REGISTER(TownPopup::When<GuildChestsPreviewWindow>(IsInviting<GuildChestsProfile>));

// They lead to the page on which it lies, once. Whoever doesn't go there gets it when the next event comes.
template <class Event>
static bool OwesPrize() {
    Handle<Event> event = Profile<Event>();
    return IsGuildOpen() && Profile<GuildInformationProfile>()->CacheTeamId != -1 && event->IsPrizeWaiting() &&
           event->LedToPrizeOf != event->EventId && event->IsAssetExists();
}
REGISTER(TownPopup::When<GuildEventPreviewWindow>(OwesPrize<GuildTournamentProfile>, 6).Owed());
REGISTER(TownPopup::When<GuildChestsPreviewWindow>(OwesPrize<GuildChestsProfile>, 6).Owed());
REGISTER(TownVisit{TownVisit::Building, []() -> Task<> {
                       // Both run detached, so the visit goes on without waiting for them.
                       Profile<GuildChestsProfile>()->SettleEndedEvent().Detach();
                       Profile<GuildTournamentProfile>()->FetchOwedPrize().Detach();
                       return {};
                   }});

// The first tournament that is worth the way. Rosa goes on in the guild's centre.
static Task<> ShowTheWay() {
    constexpr double WorthIt = 2 * 3600;
    Handle<GuildTournamentProfile> event = Profile<GuildTournamentProfile>();
    // An empty EndTime means that no event is known. The tournament must have started and have at
    // least 7200 seconds left: with 7199 the guide is not triggered.
    if (IsGuildOpen() && Profile<GuildInformationProfile>()->CacheTeamId != -1 && !event->EndTime.empty() &&
        event->LeftLevel() <= 0 && event->GetStartRemainTime() < 0 && event->GetEndRemainTime() >= WorthIt)
        Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"GuildEventOpened_Step1"});
    return {};
}
REGISTER(TownVisit{TownVisit::Lessons, ShowTheWay});

}  // namespace Game
