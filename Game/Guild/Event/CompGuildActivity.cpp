/*
 * Shows the guild's chest event and hands out what its members have earned. Opening the page
 * starts RefreshUI, which fetches a new event if needed and lets GuildChestsActivityPage choose
 * its state: too few members, loading, unreached, running or settled. In the last two, Show plays
 * the score and opens the waiting doors one by one, then claims them together. When a finished
 * event has been seen to, Refresh moves on to the next and asks to be called again. Leaving clears
 * _isOpening, which stops the doors and keeps the old event.
 */
#include "Game/Guild/Event/CompGuildActivity.h"

#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/GameComponent/HUD/CommonEnergyHudComponent.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/Event/GuildChestsLeaderboard.h"
#include "Game/Guild/Event/GuildChestsList.h"
#include "Game/Guild/Event/GuildChestsProfile.h"
#include "Game/Guild/Event/GuildChestsWindows.h"
#include "Game/Guild/Find/GuildInfoWindow.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"

namespace Game {

UI_CLASS(CompGuildActivity);
UI_CLASS(GuildChestsActivityPage);
REGISTER(GuildPageKind{GuildCenterPage::GuildActivityPage, "ui://GuildWindowPackage/CompGuildActivityPage"});

static Handle<GuildChestsProfile> Event() {
    return Profile<GuildChestsProfile>();
}

// The page

void CompGuildActivity::Initialize() {
    ShowBubblesFor(MessageKey::GuildCenterWnd_ShowActivityRewardBubble);
    SelectPage("ActivityController", "None");
}

void CompGuildActivity::Open() {
    RefreshUI().Detach();
}
void CompGuildActivity::Leave() {
    GuildEventPage::Leave();
    Need<GuildChestsActivityPage>("GuildChestsPage")->OnClose();
}
// Acts only while the inner page isn't showing a running event, so news about the guild doesn't
// restart the doors and counting there.
void CompGuildActivity::RefreshGuildInfo() {
    // Another member may have come.
    if (IsVisible() && Need<UIComponent>("GuildChestsPage")->Page("ActivityController") != "IsActive") Open();
}

Task<> CompGuildActivity::RefreshUI() {
    // Open can be called again while a refresh waits for the server; the second call gives up, and
    // the first goes on.
    if (std::exchange(_isRefreshing, true)) co_return;
    // The handle is tested since the page may be gone when the task ends. Without the reset, later
    // refreshes would all return at once.
    AtScopeEnd over([page = Handle<CompGuildActivity>(this)] {
        if (page) page->_isRefreshing = false;
    });
    if (Event()->NeedUpdateData()) {
        GuildWait wait;
        co_await Event()->GetNewEvent();
    }
    // A second round comes only after Refresh has changed to a new event; the status is read anew,
    // as there may be none.
    bool isMore = true;
    while (isMore) {
        const bool isOn = Event()->GetStatus() != ActivityStatus::Unavailable;
        SelectPage("ActivityController", isOn ? "GuildChests" : "None");
        isMore = isOn && co_await Need<GuildChestsActivityPage>("GuildChestsPage")->Refresh(this);
    }
}

// The cupboard

Task<bool> GuildChestsActivityPage::Refresh(Handle<GuildPage> page) {
    // Set before the first wait, so that an OnClose during it isn't overwritten and still counts
    // at the end.
    _isOpening = true;
    Need("ActivityPage/BtnPlay")->OnClick.Set(this, [] {
        Messages().DispatchMessage(MessageKey::GuildSystem_CloseActiveWindow);
        UIWindowHelper::OpenLevelSelectWindow();
    });
    Need("ActivityPage/BtnHelp")->OnClick.Set(this, [] { Windows().Open<GuildChestsHelpWindow>().Detach(); });
    // Too few members needs no server data, so this is settled before the Loading page appears.
    if (Event()->GetStatus() == ActivityStatus::NoQualifyJoin) {
        ShowTooFew();
        co_return false;
    }
    SelectPage("ActivityController", "Loading");
    bool isThere = false;
    {
        GuildWait wait;
        isThere = co_await Event()->UpdateRemoteData();
    }
    if (!isThere) {
        SelectPage("ActivityController", "Unreached");
        // Retry goes through the outer page's Open and so through its guard against two refreshes
        // at once.
        Need("BtnRetry")->OnClick.Set(this, [page] { page->Open(); });
        co_return false;
    }
    // Read again, because the fetched data may have changed the status since the first look.
    const ActivityStatus status = Event()->GetStatus();
    const bool isRunning = status == ActivityStatus::IsActive;
    if (!isRunning && status != ActivityStatus::SettledAndWaitReceiveRewards && status != ActivityStatus::IsJustShow)
        co_return false;
    // A finished event is shown only if it still has rewards to claim; otherwise the code goes
    // straight on to the next event.
    if (isRunning || Event()->CheckNeedClaimPassedEventRewards()) {
        SelectPage("ActivityController", isRunning ? "IsActive" : "SettledAndWaitReceiveRewards");
        if (isRunning)
            CountDown("ActivityPage/TextCountDown", "");
        else
            Need("ActivityPage/TextCountDown")->SetText(TimeKit::GetLeftTimeText(0));
        if (isRunning && Event()->AutoOpenWindow) {  // he wasn't invited in the town
            // Switched off before the window opens, so the splash comes up once and not at each
            // refresh.
            Event()->ChangeAutoOpenWindow(false);
            Windows().Open<GuildChestsSplashWindow>().Detach();
        }
        co_await Show(page);
    }
    // _isOpening is false if the player left during Show. Then the finished event stays, and its
    // remaining doors can be opened on the next visit.
    if (!isRunning && _isOpening) Event()->ChangeToNewEvent();
    co_return !isRunning && _isOpening;
}

void GuildChestsActivityPage::ShowTooFew() {
    SelectPage("ActivityController", "NoQualifyJoin");
    Need("NoneActivityPage/DesText")
        ->SetText(StringUtils::GetLocalizedString("GUILD_CHEST_CHEF_MEMBER_NUMBER_LIMITATION",
                                                  Event()->MemberNumRequirement));
    Need("NoneActivityPage/BtnMembers")->OnClick.Set(this, [] {
        Windows().Open<GuildInfoWindow>({.GuildId = GuildManager::Instance().TeamId()}).Detach();
    });
    CountDown("NoneActivityPage/TimerText", "GUILD_EVENT_IN_PROGRESS");
}

// Whoever leaves the page meanwhile finds the other doors still closed when he comes back.
Task<> GuildChestsActivityPage::Show(Handle<GuildPage> page) {
    auto members = Need<GuildChestsLeaderboard>("ActivityPage/Leaderboard");
    auto cupboard = Need<GuildChestsList>("ActivityPage/ChestsList");
    {
        // The hold covers the list's appearance, the score count and a short pause, and ends with
        // this block, before the first door opens.
        TouchHold hold;
        ShowLine();
        members->Initialize();
        co_await cupboard->Initialize();
        // The cupboard is set up first, as the members' list calls its CountScore while it is
        // being shown.
        co_await members->Shown([cupboard] { cupboard->CountScore(); });
        co_await Seconds(0.5f);
    }
    bool hasOpened = false;
    // Both conditions are tested before each door, so a page closed during OpenNext starts no
    // further one.
    while (_isOpening && Event()->IsNextChestOpen()) {
        auto look = std::make_shared<CommonRewardWindowData>();
        look->CurrencyHud = page->Purse;
        look->EnergyHud = page->Hearts;
        co_await cupboard->OpenNext(std::move(look));
        ShowLine();
        hasOpened = true;
    }
    // One request covers all doors opened in this visit: if the server knows stage 1 and the
    // player has opened up to 3, stage 3 is sent once. It also sends a stage that an earlier visit
    // left unclaimed, even when no door opened now.
    if (Event()->LocalClaimedStage != Event()->RemoteClaimedStage)
        Event()->ClaimChestRewards(Event()->LocalClaimedStage).Detach();
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_GuildEventChests);
    if (hasOpened) Messages().DispatchMessage(MessageKey::GuildSystem_RePullGuildInfo);
}

// Rosa's, by the doors that are open.
void GuildChestsActivityPage::ShowLine() {
    // The first line stands twice because no open door and one open door get the same words.
    static constexpr const char* Lines[] = {"GUILD_CHEST_ROSA_BEGIN", "GUILD_CHEST_ROSA_BEGIN", "GUILD_CHEST_ROSA_HALF",
                                            "GUILD_CHEST_ROSA_NEARLY", "GUILD_CHEST_ROSA_DONE"};
    // The index is held to the last line: 2 doors give HALF, 3 give NEARLY, and 4 or more give
    // DONE.
    const auto open = std::min(static_cast<size_t>(Event()->LocalClaimedStage), std::size(Lines) - 1);
    Need("ActivityPage/Report/TextReport")->SetText(StringUtils::GetLocalizedText(Lines[open]));
}

void GuildChestsActivityPage::CountDown(const char* text, const char* key) {
    auto show = [this, text = Need(text), key = std::string(key)] {
        // Never below zero, since the looped timer goes on after the end. An empty key shows the
        // bare time; otherwise the time is put into the key's text.
        const auto left = std::max<int64_t>(0, static_cast<int64_t>(Event()->GetEndRemainTime()));
        const std::string time = TimeKit::GetLeftTimeText(left);
        text->SetText(key.empty() ? time : StringUtils::GetLocalizedString(key, time));
        // No win counts any more.
        if (left == 0 && Page("ActivityController") == "IsActive")
            SelectPage("ActivityController", "SettledAndWaitReceiveRewards");
    };
    show();
    // One timer serves both texts, so the former one must stop before its handle is overwritten;
    // otherwise two would run and only the later could be cancelled.
    Timer::Cancel(_countdown);
    _countdown = Timer::Register(1, show, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
}

void GuildChestsActivityPage::OnClose() {
    _isOpening = false;
    Timer::Cancel(_countdown);
}

}  // namespace Game
