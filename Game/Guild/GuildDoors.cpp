/*
 * Holds the ways into the guild and the rules for its red badges. The HUD button, the tournament's
 * event window and GotoGuild lead through OpenGuildWindow to OpenGuild, which looks for missing
 * assets, fetches the guild's data and then chooses between the guild's centre and the search. The
 * badges are registered with small predicates that read the saved profiles and, for the
 * tournament's stages, the manager's event controller. The entrance badge joins the predicates of
 * the single pages, so a change to one of them shows there as well.
 */
#include "Engine/Core/Guard.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideRules.h"
#include "Game/Guide/Lessons.h"
#include "Game/Guild/Event/GuildChestsProfile.h"
#include "Game/Guild/Event/GuildEventController.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/Find/GuildSearchWindow.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Game/MainHud/HudFeature.h"
#include "Game/Server/Http/ServerOperation.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {

static bool IsUnlocked() {
    return Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::Guild);
}

// An id of -1 stands for no guild, just as in GuildDataCache::TeamID.
static bool IsInGuild() {
    return Profile<GuildInformationProfile>()->CacheTeamId != -1;
}

// The player waits behind the busy window, which goes however the question ends.
static Task<bool> FetchGuild() {
    co_await UIWindowHelper::DisplayBusynessWindow(true);
    // The guard stands before the question, so the busy window also closes when the question
    // throws. Its closing is detached because a destructor cannot await.
    AtScopeEnd answered([] { UIWindowHelper::DisplayBusynessWindow(false).Detach(); });
    // Keeps the busy window up for at least half a second, however fast the server answers.
    co_await Milliseconds(500);
    co_return co_await GuildManager::Instance().GetPlayerGuildData();
}

// The page matters only to a player with a guild; without one the search opens instead.
static Task<> OpenGuild(GuildCenterPage page) {
    // With assets still lacking, the visit ends here, and the player has to open the guild again
    // later.
    if (UIWindowHelper::CheckAssetIsLackAndDownload({HotUpdaterConfigHelper::GuildLabel})) co_return;
    if (co_await FetchGuild()) {
        // Asked only after a successful fetch, as the answer decides which window is right.
        if (GuildManager::Instance().PlayerHasGuild())
            co_await Windows().Open<GuildCenterWindow>(GuildCenterWindowParameter{page});
        else
            co_await Windows().Open<GuildSearchWindow>();
    } else if (!NetworkHelper::TellIfOffline()) {
        // This general tip comes only when TellIfOffline has returned false, so that the player
        // does not get two messages for one failure.
        UIWindowHelper::ShowTips(StringUtils::GetLocalizedText("GUILD_INTERFACE_GUILD_PACK_25"));
    }
}

// Returns at once; the window opens later, when the detached task has its data.
void UIWindowHelper::OpenGuildWindow(GuildCenterPage defaultPage) {
    OpenGuild(defaultPage).Detach();
}
REGISTER(EventWindow::Of<GuildTournamentProfile>(
    [] { UIWindowHelper::OpenGuildWindow(GuildCenterPage::GuildEventsPage); }));

void GoToManager::GotoGuild(GuildCenterPage defaultPage) {
    // OpenGuildWindow itself does not ask whether guilds are unlocked, so this way in has to.
    if (Config<SystemUnlockConfig>().CheckUnlock(Systems::Guild)) UIWindowHelper::OpenGuildWindow(defaultPage);
}

// The start is excluded and the end included: an event from 10:00 to 12:00 does not run at 10:00
// sharp, but still does at 12:00 sharp. An EventId of -1 or a LeftLevel above 0 rules it out at
// any time.
static bool IsRunning(const ServerActivity& event) {
    DateTime now = TimeKit::GetServerTimeUtc();
    return event.EventId != -1 && event.LeftLevel() <= 0 && event.StartDateTime() < now && now <= event.EndDateTime();
}

static bool IsNewTournament() {
    Handle<GuildTournamentProfile> tournament = Profile<GuildTournamentProfile>();
    return IsInGuild() && tournament->GetStatus() == ActivityStatus::IsActive && tournament->IsCheckedNewEvent();
}

// A settled tournament pays without a look at the controller. While it is still going, a stage
// must be both claimable and reached: with a Requirement of 300, a team score of 300 counts and
// 299 does not.
static bool DoesTournamentPay() {
    Handle<GuildTournamentProfile> tournament = Profile<GuildTournamentProfile>();
    ActivityStatus status = tournament->GetStatus();
    // The comparison relies on the order of ActivityStatus: WaitingActive and whatever stands
    // before it have nothing to pay yet.
    if (!IsInGuild() || tournament->EventId == -1 || status <= ActivityStatus::WaitingActive) return false;
    if (status == ActivityStatus::SettledAndWaitReceiveRewards) return true;
    const auto& controller = GuildManager::Instance().EventController;
    // Without a loaded event state the scores are unknown, so no badge is shown.
    if (!controller || !controller->EventState) return false;
    std::vector<StageReward> stages = controller->GetStageRewards();
    return std::any_of(stages.begin(), stages.end(), [&](const StageReward& stage) {
        return controller->CanClaimStageRewards(stage.Stage) && controller->TeamScore() >= stage.Requirement;
    });
}

static bool CanClaimTask() {
    return IsInGuild() && Profile<GuildInformationProfile>()->AnyTaskCanClaim();
}
static bool HasChestNews() {
    return Profile<GuildChestsProfile>()->CanShowRedPoint();
}
static bool HasEventNews() {
    return IsNewTournament() || DoesTournamentPay();
}
static bool HasNews() {
    // The cheap conditions come first, and the news is looked at only for a member of an unlocked
    // guild.
    return IsUnlocked() && IsInGuild() &&
           (CanClaimTask() || Profile<GuildInformationProfile>()->ShowRedPoint() || HasEventNews() || HasChestNews());
}

using enum SubjectType;
REGISTER(Badge{RedPointEventType::GuildEntrance,
               {ENET_GuildCheckinCanClaim, ENET_GuildHeartOrGiftCanClaim, ENET_GuildTaskCanComplete},
               HasNews});
REGISTER(Badge{RedPointEventType::GuildEventLabel, {ENET_GuildEventCheck, ENET_GuildEventClaimReward}, HasEventNews});
REGISTER(Badge{RedPointEventType::GuildEvent, {ENET_GuildEventOpen}, [] {
                   // One running event is enough, be it the tournament or the chests.
                   return IsUnlocked() && IsInGuild() &&
                          (IsRunning(*Profile<GuildTournamentProfile>()) || IsRunning(*Profile<GuildChestsProfile>()));
               }});
REGISTER(Badge{RedPointEventType::GuildTask, {ENET_GuildTaskCanComplete}, CanClaimTask});
REGISTER(Badge{RedPointEventType::GuildHeartRequestOrGift, {ENET_GuildHeartOrGiftCanClaim}, [] {
                   Handle<GuildInformationProfile> guild = Profile<GuildInformationProfile>();
                   // Both flags are left by GuildGiftsController: CheckRedPoint sets them from the
                   // server's answer, and opening a page clears that page's flag. The badge itself
                   // asks no server.
                   return IsInGuild() && (guild->NeedShowHeartCanClaimRedPoint || guild->NeedShowGiftCanClaimRedPoint);
               }});
REGISTER(Badge{RedPointEventType::GuildCheckinReward, {ENET_GuildCheckinCanClaim}, [] {
                   return IsInGuild() && Profile<GuildInformationProfile>()->GuildSignCanClaim;
               }});
REGISTER(Badge{RedPointEventType::GuildChests, {ENET_GuildEventChests}, HasChestNews});

REGISTER(HudFeature{"BtnGuild", Systems::Guild, [] { UIWindowHelper::OpenGuildWindow(); },
                    RedPointEventType::GuildEntrance, RedPointEventType::GuildEvent,
                    &GuildManager::GetMinDateTimeInGame});

// Whoever is offline when guilds open hears of them another day.
REGISTER(GuideCondition{{Lessons::GuildDoor}, [] {
                            return IsUnlocked() && NetworkHelper::CheckConnections() && ServerExchange::HasServer();
                        }});

REGISTER(HudOpening{[](const MainWindowBase&) { GuildManager::Instance().CheckGuildShowRedPoint(); }});

}  // namespace Game
