/*
 * Runs the tournament's standings from the first look to the prize. Initialize fills the panel
 * from the controller, then ShowOwnRow compares the last shown score and rank with the present
 * ones and, while the event runs, plays the difference. _displayScore and _displayRank hold what
 * the right side shows meanwhile, and CountScore follows the row's message. StartClock either
 * ticks until the phase changes and asks the page to refresh, or, once the event is settled,
 * claims the prize.
 */
#include "Game/Guild/Event/CompGuildEventOpened.h"

#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Claims/Claims.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guild/Event/CompEventRankItem.h"
#include "Game/Guild/Event/GuildEventController.h"
#include "Game/Guild/Event/GuildEventHelpWindow.h"
#include "Game/Guild/Event/GuildTables.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Guild/GuildPage.h"

namespace Game {

UI_CLASS(CompGuildEventOpened);

static Handle<GuildTournamentProfile> Event() {
    return Profile<GuildTournamentProfile>();
}
static std::string GoalIcon() {
    return "ui://CommonResIconPackage/icon_1101700_" + EnumName(Event()->EventGoal());
}

void CompGuildEventOpened::Constructed() {
    // Registered once for the panel's life, not in Initialize, which runs again at each refresh.
    Messages().RegisterMessage(MessageKey::GuildEvent_PlayScoreAnimation, this, &CompGuildEventOpened::CountScore);
}

void CompGuildEventOpened::Initialize(std::shared_ptr<GuildEventController> event, Callback refresh,
                                      Callback prizeSeen) {
    _event = std::move(event);
    _refresh = std::move(refresh);
    _prizeSeen = std::move(prizeSeen);
    _list = Need<UIList>("Left/TeamList/List");
    _ownRow = Need<CompEventRankItem>("Left/SelfRankItem");
    _pin = OwnRowPin(_list, _ownRow);
    const int league = _event->GroupLeague();
    Need("Left/LeagueIcon")->SetIcon(Format("ui://GuildWindowPackage/league_{0}", league));
    Need("Left/LeagueBG")->SetIcon(Format("ui://GuildWindowPackage/league_bg_{0}", league));
    Need("Left/LeagueName")->SetText(GuildEventController::GetLeagueName(league, true));
    Need("Left/HelpBtn")->OnClick.Set(this, [this] { Windows().Open<GuildEventHelpWindow>({_event}).Detach(); });
    ShowStandings();
    ShowOwnRow();
    _list->Scroll()->OnScroll.Set(this, [this] {
        // During a climb the row is on a journey of its own, and scrolling must not put it back at
        // its old place.
        if (!_isClimbing) _pin.Place(_ownRow->DisplayRank());
    });
    ShowTables();
    ShowGoal();
    ShowStages();
    StartClock();

    // The guide starts only if at least two hours are left, counted in seconds: 7200 is enough,
    // 7199 is not.
    constexpr double WorthIt = 2 * 3600;
    if (Event()->GetEndRemainTime() >= WorthIt)
        Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"GuildEventOpened_Step3"});
}

// Standings

RankState CompGuildEventOpened::StateOf(int rank, const LeaderboardTeamProfile& guild) const {
    // Going up takes points as well as a place. Say UpRank is 3 and DownRank 8: place 2 with
    // points goes up, place 2 without points goes down, place 5 with points stays, and place 8
    // goes down.
    if (rank <= _event->EventState->UpRank && guild.Score > 0) return RankState::RankUp;
    // In the lowest league, 0, nobody can fall, so even a guild without points stays.
    if (_event->GroupLeague() < 1) return RankState::NoChange;
    return guild.Score == 0 || rank >= _event->EventState->DownRank ? RankState::RankDown : RankState::NoChange;
}

void CompGuildEventOpened::ShowStandings() {
    _list->RemoveAll(true);
    int rank = 0;
    for (const LeaderboardTeamProfile& guild : _event->GetTeamsInfo()) {
        auto row = _list->AddItem().As<CompEventRankItem>();
        ++rank;
        // Ranks count from 1 here, but the controller's rewards and TeamRankNum count from 0;
        // hence the minus and plus 1 throughout.
        row->Initialize(rank, StateOf(rank, guild), guild, _event->GetSettlementRewardsByRank(rank - 1), false);
        row->SetEventGoal(GoalIcon());
        if (rank != _event->TeamRankNum() + 1) continue;
        // The copy over it is pressed with it.
        row->OnTouchBegin.Set(this, [copy = _ownRow] { copy->SetScale(0.98f); });
        row->OnTouchEnd.Set(this, [copy = _ownRow] { copy->SetScale(1); });
    }
}

// Only a climb is worth a journey, and only while the tournament runs.
void CompGuildEventOpened::ShowOwnRow() {
    const LeaderboardTeamProfile& own = *_event->GetSelfTeamInfo();
    const int rank = _event->TeamRankNum() + 1;
    const bool isRunning = Event()->IsActive();
    // After the end nothing is animated: the remembered values are set to the present ones, so the
    // row finds no difference.
    if (!isRunning) Event()->CurrentDisplayScore = own.Score;
    // A smaller remembered rank means that the guild has fallen. Last at 3 and now at 5, it is
    // shown at 5 at once; last at 5 and now at 3, the 5 stays and the climb starts from there.
    if (!isRunning || Event()->CurrentDisplayRank < rank) Event()->CurrentDisplayRank = rank;
    // Both must be read before the row's Initialize below, which overwrites them in the profile
    // with the present values.
    _displayScore = Event()->CurrentDisplayScore;
    _displayRank = Event()->CurrentDisplayRank;
    _ownRow->Initialize(rank, StateOf(rank, own), own, _event->GetSettlementRewardsByRank(rank - 1), true);
    _ownRow->SetEventGoal(GoalIcon());
    _isClimbing = _ownRow->CheckNeedPlayChangeRankAnimation();
    if (_isClimbing) ShowPlacesBeforeTheClimb();
    // Scrolls to the place shown, which before a climb is the old one, so the journey starts in
    // view.
    _list->ScrollToItem(_ownRow->DisplayRank() - 1);
    _pin.Place(_ownRow->DisplayRank());
    if (isRunning) PlayChanges().Detach();
}

// The guilds that were passed since still stand a place higher.
void CompGuildEventOpened::ShowPlacesBeforeTheClimb() {
    const int before = _ownRow->DisplayRank(), now = _ownRow->Rank();
    const std::vector<LeaderboardTeamProfile> guilds = _event->GetTeamsInfo();
    for (const Handle<CompEventRankItem>& row : _list->ChildrenOf<CompEventRankItem>()) {
        const int rank = row->Rank();
        // The guild's real row already lies at the new place; it is hidden until the pinned copy
        // arrives, or the guild would be seen twice.
        if (rank == now) row->SetAlpha(0);
        // For a climb from 5 to 2, the rows of rank 3, 4 and 5 show 2, 3 and 4, with the state
        // they had there. The guild itself is still looked up at rank - 1, its place in a list
        // that counts from 0.
        if (rank > now && rank <= before)
            row->DisplaySpecifiedData(rank - 1, StateOf(rank - 1, guilds[static_cast<size_t>(rank - 1)]));
    }
    _ownRow->DisplaySpecifiedData(before, StateOf(before, *_event->GetSelfTeamInfo()));
}

Task<> CompGuildEventOpened::PlayChanges() {
    // Touch is held for the count and the climb together, so nobody scrolls or claims in between.
    TouchHold hold;
    co_await _ownRow->PlayChangeScoreAnimation();
    if (_isClimbing) co_await Climb();
}

Task<> CompGuildEventOpened::Climb() {
    const int before = _ownRow->DisplayRank(), now = _ownRow->Rank();
    // Set before ChangePrize, which reads it to show the new rank's reward.
    _displayRank = now;
    // The own row and the rows it passes; these are the ones whose numbers change on the way.
    std::vector<Handle<CompEventRankItem>> moved{_ownRow};
    for (const Handle<CompEventRankItem>& row : _list->ChildrenOf<CompEventRankItem>())
        if (row->Rank() > now && row->Rank() <= before) moved.push_back(row);
    for (const auto& row : moved) row->SetRankDataUIAlpha(0);
    // The numbers are changed while they are faded out, then faded in again. A refresh may have
    // removed rows from the list meanwhile, so each handle is tested.
    co_await TravelTo(_pin, now, [moved] {
        for (const auto& row : moved) {
            if (!row) continue;
            row->DisplaySelfData();
            row->SetRankDataUIAlpha(1);
        }
    });
    co_await ChangePrize();
    // Only now may scrolling place the row again. The hidden row is shown and the pin put at its
    // new place in the same step, so no gap is seen.
    _isClimbing = false;
    if (auto row = _list->ItemAt(now - 1)) row->SetAlpha(1);
    _pin.Place(now);
}

Task<> CompGuildEventOpened::ChangePrize() {
    UITransition& change = Need<UIComponent>("Right")->Transition("ChangePrize");
    // The reward is swapped at the transition's "Empty" label, and the task waits until the
    // transition is through.
    change.OnLabel("Empty", [this] { ShowPrize(); });
    co_await change.PlayToEnd();
}

void CompGuildEventOpened::ShowTables() {
    const std::vector<StageReward> stages = _event->GetStageRewards();
    const double length = Event()->EndDateTime() - Event()->StartDateTime();
    const double left = std::max(0.0, Event()->GetEndRemainTime());
    Need<GuildTables>("Tables")->Show(_event->GetTeamsInfo(), _event->TeamRankNum(),
                                      stages.empty() ? 0 : stages.back().Requirement,
                                      length > 0 ? static_cast<float>(1 - left / length) : 1);
}

// What counts, and what it brings

void CompGuildEventOpened::ShowGoal() {
    const ActivityStatus status = Event()->GetStatus();
    auto right = Need<UIComponent>("Right");
    right->SelectPage("State", status == ActivityStatus::IsActive ? "IsActive" : "InSettle");
    right->Need("EventGoal")->SetIcon(GoalIcon());
    right->Need("Goal")->SetIcon(GoalIcon());
    static constexpr const char* Goals[] = {"GUILD_TEAM_TOURNAMENT_HEARTS", "GUILD_TEAM_TOURNAMENT_DISHES",
                                            "GUILD_TEAM_TOURNAMENT_CUSTOMERS", "GUILD_TEAM_TOURNAMENT_GOLD_COINS"};
    // Goals must stand in the order of the event goal's values; a value beyond the list gets the
    // last text.
    const auto goal = std::min(static_cast<size_t>(Event()->EventGoal()), std::size(Goals) - 1);
    right->Need("GoalText")->SetText(StringUtils::GetLocalizedText(Goals[goal]));
    right->Need("NewLeague")->SetIcon(Format("ui://GuildWindowPackage/league_{0}", _event->TeamLeague()));
    right->Need("PlayBtn")->SetEnabled(status == ActivityStatus::IsActive);
    right->Need("PlayBtn")->OnClick.Set(this, [] {
        Messages().DispatchMessage(MessageKey::GuildSystem_CloseActiveWindow);
        UIWindowHelper::OpenLevelSelectWindow();
    });
    right->Need("Note/Words")->SetText(StringUtils::GetLocalizedText(NoteOfDay()));
    ShowPrize();
}

// Grandma's.
const char* CompGuildEventOpened::NoteOfDay() const {
    const int rank = _event->TeamRankNum() + 1, score = _event->TeamScore();
    if (!Event()->IsActive())
        return rank <= std::max(1, _event->EventState->UpRank) ? "GUILD_EVENT_NOTE_WON" : "GUILD_EVENT_NOTE_LOST";
    const std::vector<StageReward> stages = _event->GetStageRewards();
    const int goal = stages.empty() ? 0 : stages.back().Requirement;
    // Measured against the last stage. If it needs 500, then 249 points give BEGIN, 250 give HALF
    // and 500 give NEARLY.
    return score >= goal       ? "GUILD_EVENT_NOTE_NEARLY"
           : score * 2 >= goal ? "GUILD_EVENT_NOTE_HALF"
                               : "GUILD_EVENT_NOTE_BEGIN";
}

void CompGuildEventOpened::ShowStages() {
    const std::vector<StageReward> stages = _event->GetStageRewards();
    // Starts at 1, so that the bar has a length and the division below never meets a zero when
    // there are no stages.
    int most = 1;
    for (const StageReward& stage : stages) most = std::max(most, stage.Requirement);
    const int score = _event->TeamScore();
    auto right = Need<UIComponent>("Right");
    auto bar = right->Need<UIProgressBar>("TotalScore");
    bar->SetMax(most);
    bar->SetValue(score);
    // The text starts at the last shown score and is counted up by CountScore, while the bar
    // stands at the present score at once.
    right->Need("TotalScoreText")->SetText(std::to_string(_displayScore));
    auto gifts = right->Need<UIComponent>("GiftContent");
    gifts->RemoveAll(true);
    for (const StageReward& stage : stages) {
        auto gift = UIPackage::Create<UIComponent>("ui://GuildWindowPackage/CompGift");
        // This asks only whether the present is still to be had, not whether the score is enough;
        // the score is compared separately below.
        const bool isClaimed = !_event->CanClaimStageRewards(stage.Stage);
        gift->SetName(Format("Gift{0}", stage.Stage));
        gift->SetIcon(
            Format("ui://CommonResIconPackage/gift_{0}{1}", isClaimed ? "open_" : "", std::min(stage.Stage, 4)));
        gift->SetText(std::to_string(stage.Requirement));
        gifts->Add(gift);
        const float way = static_cast<float>(stage.Requirement) / static_cast<float>(most);
        // Centres the present on its score. On a bar 600 wide, a stage at 50 of 200 with a picture
        // 40 wide stands at 600 * 0.25 - 20 = 130.
        gift->SetPosition({gifts->Width() * way - gift->Width() / 2, 0});
        // Only a present that is reached and not yet taken wobbles, and it does so without end.
        if (!isClaimed && score >= stage.Requirement) gift->Transition("WaitClaim").Play({}, -1);
        gift->OnClick.Set(this, [this, stage, gift] { ClaimStage(stage, gift); });
    }
}

void CompGuildEventOpened::ClaimStage(const StageReward& stage, const Handle<UIObject>& gift) {
    // Asked again at the press, because the present may have been taken since it was drawn.
    if (!_event->CanClaimStageRewards(stage.Stage)) return;
    const Granted present = _event->ClaimStageReward(stage);
    // Nothing was handed out, so the press shows what is inside instead.
    if (present.IsEmpty()) {
        Messages().DispatchMessage(MessageKey::GuildCenterWnd_ShowEventRewardBubble, stage.RewardsList, gift, Vec2{});
        return;
    }
    auto look = std::make_shared<CommonRewardWindowData>();
    look->IsShowGiftBox = look->IsHaveGiftBoxEnterPos = true;
    look->GiftType = static_cast<GiftType>(std::min(stage.Stage, 4));
    look->GiftBoxEnterPos = gift->ToRoot(Vec2{});
    look->GiftBoxEnterScale = 0.22f;
    Messages().DispatchMessage(MessageKey::GuildSystem_ClaimRewards, present, "GuildEventStageReward", true, look);
    // Builds the presents anew, so the one just taken is drawn open. The gift handle isn't used
    // after this.
    ShowStages();
}

void CompGuildEventOpened::ShowPrize() {
    auto right = Need<UIComponent>("Right");
    // Goes by the rank shown, not the real one, so before a climb the old reward is still seen.
    const std::vector<Reward> prize = _event->GetSettlementRewardsByRank(_displayRank - 1);
    right->SelectPage("Prize", prize.empty() ? "None" : "Some");
    constexpr int Boxes = 7;
    right->Need("GiftBox")->SetIcon(Format("ui://CommonResUIPackage/box_{0}", std::clamp(_displayRank, 1, Boxes)));
    auto list = right->Need<UIList>("RewardList");
    list->RemoveAll(true);
    for (const Reward& reward : prize) {
        auto cell = list->AddItem().As<UIComponent>();
        auto icon = cell->Need<CommonRewardIconItem>("CompRewardIcon");
        icon->InitUI(cell->Need<UIText>("Count"));
        icon->SetData(reward, Format("x{0}", RewardHelper::GetDisplayAmount(reward))).Detach();
    }
}

// Together with the number in the own row.
void CompGuildEventOpened::CountScore(float seconds) {
    // The exchange makes the present score the shown one at once, so a ShowStages during the count
    // writes the final number.
    const int from = std::exchange(_displayScore, _event->TeamScore());
    Handle<UIObject> text = Need("Right/TotalScoreText");
    // Bound to the text's life, so the count ends with it; linear, so the number runs evenly.
    Tween::FromTo<int>(text.Life(), from, _displayScore, seconds, [text](int score) {
        text->SetText(std::to_string(score));
    }).SetEase(Ease::Linear);
}

// Time

void CompGuildEventOpened::StartClock() {
    // Initialize runs at each refresh, and a clock left from before would tick beside the new one.
    Timer::Cancel(_clock);
    if (Event()->GetStatus() == ActivityStatus::SettledAndWaitReceiveRewards) {
        Need("Right/LeftTime")->SetText(StringUtils::GetLocalizedText("ICON_TIPS_RESULTS"));
        return ClaimPrize().Detach();
    }
    // Registered before the first Tick, which can then cancel it if the time is already up.
    _clock = Timer::Register(1, [this] { Tick(); }, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
    Tick();
}

void CompGuildEventOpened::Tick() {
    const bool isRunning = Event()->GetEndRemainTime() > 0;
    const double left = isRunning ? Event()->GetEndRemainTime() : Event()->GetSettleLeftSeconds();
    // A refresh is due when the time is up or when the phase no longer fits the page: the event
    // has ended, say, but the right side still shows IsActive.
    if (left <= 0 || isRunning != (Need<UIComponent>("Right")->Page("State") == "IsActive")) {
        // Stopped before the refresh, which waits for the server; otherwise each further second
        // would ask again.
        Timer::Cancel(_clock);
        return _refresh();
    }
    const std::string counting = isRunning ? "" : StringUtils::GetLocalizedText("GUILD_TITLE_COUNTING") + " ";
    Need("Right/LeftTime")->SetText(counting + TimeKit::GetLeftTimeText(static_cast<int64_t>(left)));
}

// The prize

Task<> CompGuildEventOpened::ClaimPrize() {
    // StartClock comes here at each refresh, so a claim on its way or already done must not start
    // another.
    if (_isClaiming || Event()->LeaderBoardRewardHasClaimed) co_return;
    _isClaiming = true;
    AtScopeEnd over([panel = Handle<CompGuildEventOpened>(this)] {
        if (panel) panel->_isClaiming = false;
    });
    // The guild's data say that the player hasn't joined, and no claim is open on this channel, so
    // the server isn't asked: the reward is only marked as done in the profile.
    if (!_event->IsJoined() && !Claims::IsOpen(GuildEventController::PrizeChannel)) {
        Event()->ClaimLeaderBoardReward();
        // Whoever has brought something has his prize already, on another device.
        Event()->Score > 0 ? _refresh() : ShowPrizeBox({}, false);
        co_return;
    }
    std::optional<Granted> prize;
    {
        GuildWait wait;
        prize = co_await _event->ClaimLeaderBoardReward();
    }
    // Without an answer no box opens. The flag is cleared at the end of the scope, so a later
    // refresh can try again.
    if (prize) ShowPrizeBox(*prize, true);
}

void CompGuildEventOpened::ShowPrizeBox(const Granted& prize, bool hasPlayed) {
    constexpr int Boxes = 7;
    auto look = std::make_shared<CommonRewardWindowData>();
    look->IsShowGiftBox = look->IsHaveGiftBoxEnterPos = true;
    look->BoxSkeletonType = BoxSkeletonType::TreasureBox;
    // The box goes by the rank, 7 at most: rank 2 gets box 2, rank 15 box 7. Who hasn't played
    // gets the last one.
    look->BoxRank = static_cast<BoxRank>(hasPlayed ? std::min(_ownRow->Rank(), Boxes) : Boxes);
    look->GiftBoxEnterPos = _ownRow->BoxPlace();
    look->GiftBoxEnterScale = 0.22f;
    // An empty prize still shows the box, with a text that tells whether the rank brought nothing
    // or the player took no part.
    if (prize.IsEmpty()) {
        look->AlwaysShowGiftBoxSkeleton = true;
        look->CustomTipAtShowEnd =
            StringUtils::GetLocalizedText(hasPlayed ? "GUILD_EVENT_NO_PRIZE" : "GUILD_EMPTY_REWARDS");
    }
    // Leads back to the page, which then plays the change of league, so it has to go along with an
    // empty box too.
    look->CloseCallBack = _prizeSeen;
    Messages().DispatchMessage(MessageKey::GuildSystem_ClaimRewards, prize, "GuildEventLeaderBoardReward", true, look);
    _ownRow->SetReceivedGiftStatus();
    // The guild has two rows, the pinned one and the one in the list; both boxes are opened, or
    // scrolling would bring a closed one to light.
    if (auto row = _list->ItemAt(_ownRow->Rank() - 1).As<CompEventRankItem>()) row->SetReceivedGiftStatus();
}

}  // namespace Game
