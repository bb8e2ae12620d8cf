/*
 * Leads the guild centre's tournament page through its states. Open starts Refresh, which brings
 * the event and the controller's data up to date and then lets RefreshPanel choose between the
 * standings and the panel for everything else. The standings call back twice: to refresh when a
 * phase ends, and for ShowLeagueChange once the prize has been seen. Both panels share one
 * GuildEventController, kept by GuildManager, and the flags carry over from one refresh to the
 * next.
 */
#include "Game/Guild/Event/CompGuildEvent.h"

#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Activity/GuildGift/GuildGiftProfile.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/Event/CompGuildEventOpened.h"
#include "Game/Guild/Event/CompGuildLeagueChange.h"
#include "Game/Guild/Event/GuildEventController.h"
#include "Game/Guild/Event/GuildEventHelpWindow.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"
#include "Game/Guild/Find/GuildInfoWindow.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Guild/GuildServer.h"

namespace Game {

UI_CLASS(CompGuildEvent);
UI_CLASS(CompGuildEventUnopened);
REGISTER(GuildPageKind{GuildCenterPage::GuildEventsPage, "ui://GuildWindowPackage/CompGuildEventPage"});

static Handle<GuildTournamentProfile> Event() {
    return Profile<GuildTournamentProfile>();
}
static std::shared_ptr<GuildEventController> Tournament() {
    auto& controller = GuildManager::Instance().EventController;
    // Made on first demand and kept in GuildManager, so its data lasts when the page is closed and
    // opened again.
    if (!controller) controller = std::make_shared<GuildEventController>();
    return controller;
}

// The page

void CompGuildEvent::Initialize() {
    ShowBubblesFor(MessageKey::GuildCenterWnd_ShowEventRewardBubble);
    ShowUnopened();
}

void CompGuildEvent::Open() {
    // After a league change the old standings were left on view; they are cleared here before the
    // refresh has an answer.
    if (std::exchange(_isOver, false)) ShowUnopened();
    // Each visit may ask anew once; the refreshes within a visit share that one chance.
    _hasAskedAnew = false;
    Refresh().Detach();
}
void CompGuildEvent::Leave() {
    GuildEventPage::Leave();
    Need<CompGuildEventOpened>("EventOpenedPanel")->Leave();
}
void CompGuildEvent::RefreshGuildInfo() {
    // Guild news matters only to the unopened panel, which shows the guild's league and whether it
    // is big enough.
    if (IsVisible() && Page("EventOpened") == "Unopened") RefreshPanel();
}

// An event in which the server doesn't know the guild is asked about anew: another one may have begun, or the guild is
// another one. Once is enough: then there was nothing for this guild, and nothing waits.
Task<> CompGuildEvent::Refresh(bool showsPanel) {
    int error = 0;
    {
        GuildWait wait;
        // The event comes first, since the teams' data loaded next belong to it.
        if (Event()->NeedUpdateData()) co_await Event()->GetNewEvent();
        error = co_await Tournament()->InitEventData();
    }
    if (error == static_cast<int>(ServerErrorCodes::UserNotInTeam)) {  // the guild has removed him
        Messages().DispatchMessage(MessageKey::GuildSystem_RePullGuildInfo);
        co_return;
    }
    _isUnreached = error == GuildServer::NoNetwork;
    // Shown at once on an error, so that old standings don't stand there during the second request
    // below.
    if (error && showsPanel) ShowUnopened();
    const ActivityStatus status = Event()->GetStatus();
    Event()->CheckedNewEvent();
    // With an error, only TeamEventDataNotFound means that the guild is unknown; a lost connection
    // must not throw the event away. Without an error, the guild is unknown if it is missing from
    // its own standings.
    const bool isUnknown =
        error ? error == static_cast<int>(ServerErrorCodes::TeamEventDataNotFound) : !Tournament()->GetSelfTeamInfo();
    // This and the comparison in RefreshPanel lean on the order of ActivityStatus, so a new
    // value's place in it matters.
    if (status >= ActivityStatus::NoQualifyJoin && isUnknown) {
        if (!std::exchange(_hasAskedAnew, true)) {
            Event()->ClearData();
            co_await Event()->GetNewEvent();
            // Goes one level deep at most: the flag is set now, and only Open clears it.
            co_return co_await Refresh(showsPanel);
        }
        if (status == ActivityStatus::SettledAndWaitReceiveRewards) Event()->ClaimLeaderBoardReward();
    }
    if (showsPanel) RefreshPanel();
    GuildGiftProfile::Instance().TryOpenWindow();
}

// After the count the old standings are no good: they don't know the prize.
void CompGuildEvent::RefreshPanel() {
    const ActivityStatus status = Event()->GetStatus();
    // Such standings count as unreached, so the other panel can offer to try again.
    const bool isOutdated = status == ActivityStatus::SettledAndWaitReceiveRewards && !Tournament()->HasResults();
    _isUnreached = _isUnreached || isOutdated;
    // ShowOpened is asked last because it already switches the page when it succeeds; it returns
    // false without the player's guild.
    if (isOutdated || status <= ActivityStatus::NoQualifyJoin || !ShowOpened()) ShowUnopened();
}

void CompGuildEvent::ShowUnopened() {
    SelectPage("EventOpened", "Unopened");
    Need<CompGuildEventUnopened>("EventUnopenedPanel")
        ->Initialize(
            Tournament(),
            [this] {
                // The countdown may end while another page is on view; then nothing is fetched,
                // and the next Open does it.
                if (IsVisible()) Refresh().Detach();
            },
            _isUnreached);
}

bool CompGuildEvent::ShowOpened() {
    if (!Tournament()->GetSelfTeamInfo()) return false;
    SelectPage("EventOpened", "Opened");
    Need<CompGuildEventOpened>("EventOpenedPanel")
        ->Initialize(
            Tournament(), [this] { Refresh().Detach(); },
            [page = Handle<CompGuildEvent>(this)] {
                if (page) page->ShowLeagueChange().Detach();
            });
    return true;
}

// The standings stay, to be looked at, until the player comes back to the page.
Task<> CompGuildEvent::ShowLeagueChange() {
    GuildGiftProfile::Instance().TryStartNewActivity();
    // Checked before _isOver is set: if the page is hidden or the event's state is gone, there is
    // no change to play and nothing to clear later.
    if (!IsVisible() || !Tournament()->EventState) co_return;
    _isOver = true;
    // The league the standings were played in and the one the guild has now; both are read before
    // GetNewEvent, which may replace the data.
    const int before = Tournament()->GroupLeague(), now = Tournament()->TeamLeague();
    auto change = UIPackage::Create<CompGuildLeagueChange>("ui://GuildWindowPackage/CompLeagueChange");
    // Takes the animation away if the task ends early, so it doesn't stay lying over the window.
    AtScopeEnd over([change] {
        if (change) change->Dispose();
    });
    // Added to the window's content and not to this page, so that it can cover the whole screen.
    Windows().FindUIView<GuildCenterWindow>()->Content()->Add(change);
    change->MakeFullScreen();
    co_await change->PlayLeagueChangeAnim(before, now);
    // Removed here and not only at the end of the scope; otherwise it would cover the window while
    // the next event is fetched.
    change->Dispose();
    co_await Event()->GetNewEvent();
    // False leaves the panel alone, so the final standings remain while the data underneath are
    // already the next event's.
    co_await Refresh(false);
}

// What is to come

void CompGuildEventUnopened::Initialize(const std::shared_ptr<GuildEventController>& event, Callback refresh,
                                        bool isUnreached) {
    const auto& guild = GuildManager::Instance().GuildMainCache;
    // Without tournament data the league comes from the guild's own record, which counts from 1,
    // while the pictures count from 0: League 3 gives league_2. With neither, the lowest is shown.
    const int league = event->EventState            ? event->TeamLeague()
                       : guild && guild->MyTeamInfo ? guild->MyTeamInfo->League - 1
                                                    : 0;
    const std::string medal = Format("ui://GuildWindowPackage/league_{0}", league);
    Need("BigLeague")->SetIcon(medal);
    Need("LeagueTop/SmallLeague")->SetIcon(medal);
    Need("LeagueTop/LeagueBG")->SetIcon(Format("ui://GuildWindowPackage/league_bg_{0}", league));
    Need("LeagueTop/LeagueName")->SetText(GuildEventController::GetLeagueName(league, true));
    Need("LeagueTop")->OnClick.Set(this, [event] { Windows().Open<GuildEventHelpWindow>({event}).Detach(); });
    Need("BtnMembers")->OnClick.Set(this, [] {
        Windows().Open<GuildInfoWindow>({.GuildId = GuildManager::Instance().TeamId()}).Detach();
    });

    // Stopped before the branches, since some of them start no new countdown and the old one would
    // go on to refresh the page.
    Timer::Cancel(_countdown);
    Need("BtnRetry")->OnClick.Set(this, refresh);
    if (Event()->GetStatus() == ActivityStatus::NoQualifyJoin) {
        SelectPage("Why", "TooFew");
        Need("MemberNumTip")
            ->SetText(StringUtils::GetLocalizedString("GUILD_CHEST_CHEF_MEMBER_NUMBER_LIMITATION",
                                                      Event()->EventConfig.MemberNumRequirement));
        // Given no callback: when this time runs out, the text stays at zero and nothing is
        // refreshed.
        return CountTo("MemberNumTimer", "GUILD_EVENT_IN_PROGRESS", Event()->GetEndRemainTime(), {});
    }
    // An empty EndTime means that no event is known, so there is no start to wait for.
    const double left = Event()->EndTime.empty() ? 0 : Event()->GetStartRemainTime();
    const bool isTooEarly = Event()->LeftLevel() > 0;
    Need("Over")->SetText(isTooEarly
                              ? StringUtils::GetLocalizedString("TIPS_LEVEL_LOCKED_SIMPLE", Event()->RequirementToJoin)
                              : StringUtils::GetLocalizedText("GUILD_EVENT_NEXT"));
    // The first reason that fits wins: the level, then a start at least one second away, then the
    // lost connection. With half a second left it is no longer Soon, and no countdown starts.
    SelectPage("Why", isTooEarly ? "Over" : left >= 1 ? "Soon" : isUnreached ? "Unreached" : "Over");
    if (left >= 1) CountTo("OpenTime", "", left, std::move(refresh));
}

void CompGuildEventUnopened::CountTo(const char* text, const char* key, double seconds, Callback end) {
    auto show = [text = Need(text), key = std::string(key)](double left) {
        const std::string time = TimeKit::GetLeftTimeText(static_cast<int64_t>(std::max(0.0, left)));
        text->SetText(key.empty() ? time : StringUtils::GetLocalizedString(key, time));
    };
    // Shown once by hand, so the text is right before the timer's first update.
    show(seconds);
    // The timer runs for the whole span and calls end once; show is called on the way with the
    // time left.
    _countdown = Timer::Register(std::max(0.0, seconds), std::move(end),
                                 {.OnUpdate = show, .UsesRealTime = true, .LinkedObject = this});
}

}  // namespace Game
