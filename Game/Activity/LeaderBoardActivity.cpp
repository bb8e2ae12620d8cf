/*
 * Runs a ranked event from its announcement to its prize. Server data comes in two ways:
 * UpdateLocalData takes the description of the event, TakeLeaderboard the answers to leaderboard
 * requests and score uploads. GetStatus works out the phase afresh from the clock, the server's
 * last status and the player's flags, and the requests and windows below depend on it. A won level
 * goes through EndLevel to UploadScore. After the settling, ClaimRankReward notes the prize on the
 * device first; TellOfPrize then tells the server and asks for the next event.
 */
#include "Game/Activity/LeaderBoardActivity.h"

#include <algorithm>

#include "Engine/Core/Frame.h"
#include "Game/Activity/ActivityConfig.h"
#include "Game/Activity/ActivityMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/BusynessWindow.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Server/DataModels/RankEvent.h"
#include "Game/Server/NetOffLineWindow.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {

// Fits any request with these three fields. They are copied now, so a request still names its old
// event if another one starts while it is under way.
template <class Request>
static Request RequestOf(const LeaderBoardActivity& activity) {
    Request request;
    request.UserId = LoginUtils::GetBackendId();
    request.EventName = activity.GetActivityName();
    request.EventId = activity.EventId;
    return request;
}

// Its life

ActivityStatus LeaderBoardActivity::GetStatus() const {
    using enum ActivityStatus;
    const bool hasBegun = GetStartRemainTime() <= 0, isOver = GetEndRemainTime() <= 0;
    // Without fetched data a player who has joined can still play on while the event runs; for
    // others there is nothing to show.
    if (!IsSuccessfullyFetchedData) return hasBegun && !isOver && IsJoined ? IsActive : Unavailable;
    if (!CanShow()) return Unavailable;
    if (!hasBegun) return WaitingActive;
    if (!isOver) return IsJoined ? IsActive : CanJoinIn() ? IsWaitJoin : NoQualifyJoin;
    if (!IsJoined) return IsMissedThisEvent;
    // A ready status alone isn't enough. UpdateLocalData can bring it, but only TakeLeaderboard
    // sets _hasRewardsToClaim, so the phase stays InSettle until the final leaderboard is here.
    if (_serverEventStatus != EventStatus::RESULT_READY || !_hasRewardsToClaim) return InSettle;
    if (!ClaimedRankReward) return SettledAndWaitReceiveRewards;
    return TimeKit::GetTimeSpanByDate(_canCheckRewardTime) > 0 ? IsJustShow : Unavailable;
}

// He stays bound to his event until he has its prize, also when the next one has begun.
int LeaderBoardActivity::GetQueryId() const {
    return IsJoined && !ClaimedRankReward ? EventId : -1;
}

std::optional<DateTime> LeaderBoardActivity::GetSettleDateTime() const {
    return EndDateTime().AddSeconds(SettleDuration);
}
double LeaderBoardActivity::GetSettleRemainTime() const {
    // Relies on GetSettleDateTime having a value, which a subclass that overrides it must keep up.
    return TimeKit::GetTimeSpanByDate(*GetSettleDateTime());
}

static std::vector<std::vector<Reward>> ListsOf(const std::vector<RewardMap>& maps) {
    return {maps.begin(), maps.end()};
}

void LeaderBoardActivity::UpdateLocalData(const InGameEvent& event) {
    const auto data = event.ConvertData<RankEventData>();
    const auto config = event.ConvertConfig<RankEventConfig>();
    // Set before the check below, which reads it, and once more after the base call, since
    // ClearTempData puts it back to INACTIVE.
    _serverEventStatus = data.Status;
    if (CheckNeedClearCurEvent()) return;
    const bool isNew = event.EventId != EventId;
    // Say the prize of event 7 was taken, 7 is no longer the current event, and the server sends 7
    // again: none of it is stored, and only the claim is repeated.
    if (isNew && event.EventId == ClaimedEventId) return TellOfPrize().Detach();  // the server hasn't heard
    ServerActivity::UpdateLocalData(event);
    _serverEventStatus = data.Status;
    StageRewards = config.StageRewards;
    // Durations, requirements and rank prizes are taken once, when the event is new; the stage
    // rewards above are taken with each update.
    if (isNew) {
        SettleDuration = config.SettleDuration;
        ResultDuration = config.ResultDuration;
        RequirementToShow = config.RequirementToShow;
        RequirementToJoin = config.RequirementToJoin;
        IsJoined = data.IsJoined;
        _rankRewards = ListsOf(config.LeaderboardRewards);
    }
    // What another device has reached, whose progress this one may not have.
    IsJoined = IsJoined || data.IsJoined;
    // The higher score wins: 120 here and 90 on the server stays 120, while 150 on the server
    // replaces it.
    Score = std::max(Score, data.Score);
    SaveToCache();
}

// The results were there long enough: the next event, please.
bool LeaderBoardActivity::CheckNeedClearCurEvent() {
    const bool isDone = _serverEventStatus == EventStatus::RESULT_READY && ClaimedRankReward &&
                        TimeKit::GetTimeSpanByDate(_canCheckRewardTime) <= 0;
    if (!isDone) return false;
    ClearData();
    SaveToCache();
    GetNewEvent().Detach();
    return true;
}

void LeaderBoardActivity::ClearTempData() {
    ServerActivity::ClearTempData();
    // With -1 the next leaderboard that has the player on it sets the displayed score and rank
    // again.
    CurrentDisplayScore = CurrentDisplayRank = -1;
    _scoreInGame = _newAddScore = 0;
    _scoreUploadFailed = _hasRewardsToClaim = false;
    _serverEventStatus = EventStatus::INACTIVE;
    _leaderBoard.clear();
    _rankRewards.clear();
    _rewardsToClaim.clear();
}

// ClaimedEventId isn't reset here, and must not be: UpdateLocalData needs it to recognise an event
// whose prize was already taken.
void LeaderBoardActivity::ClearProfileData() {
    ServerActivity::ClearProfileData();
    SettleDuration = ResultDuration = RequirementToShow = StageRewardsClaimed = 0;
    StageRewards.clear();
    TopRankIsShowed = ClaimedRankReward = false;
}

// The leaderboard

Task<bool> LeaderBoardActivity::GetEventUserData() {
    if (GetStatus() == ActivityStatus::IsActive && _scoreUploadFailed)  // its answer is the same
        co_return co_await UploadScore();
    auto answer = co_await ServerHttpApi::GetRankEventLeaderboard(RequestOf<GetRankEventLeaderboardRequest>(*this));
    if (!answer) co_return false;
    TakeLeaderboard(*answer);
    const LeaderboardUserProfile* known = GetSelfRankData();
    // With 300 on the server and 340 here the score is sent again. A player who isn't on the
    // leaderboard gets no upload from here.
    if (known && known->Score < Score && GetStatus() == ActivityStatus::IsActive)
        co_return co_await UploadScore();  // it was won offline, in an earlier run
    co_return true;
}

Task<bool> LeaderBoardActivity::UploadScore() {
    auto request = RequestOf<UpdateRankEventUserScoreRequest>(*this);
    request.Score = Score;
    // Set before the wait, so a GetEventUserData in the meantime uploads too instead of only
    // fetching.
    _scoreUploadFailed = true;  // until the server says otherwise
    auto answer = co_await ServerHttpApi::UpdateRankEventUserScore(request);
    // The event may have changed during the wait; an answer about the old one must not replace the
    // new one's leaderboard.
    if (!answer || EventId != request.EventId) co_return false;
    _scoreUploadFailed = false;
    TakeLeaderboard(*answer);
    co_return true;
}

bool LeaderBoardActivity::ShouldUpdateUserData() const {
    const int minutes = Config<ActivityConfig>().GetDeadTimeByActivityName(GetActivityName());
    // A past time gives a negative span: with 5 minutes allowed, a leaderboard 301 seconds old
    // gives -301, below -300, and is fetched again.
    return _leaderBoard.empty() || TimeKit::GetTimeSpanByDate(_leaderBoardTime) < -60 * minutes;
}

Task<std::vector<LeaderboardUserProfile>> LeaderBoardActivity::GetRankDatas() {
    if (ShouldUpdateUserData()) co_await GetEventUserData();
    co_return GetLeaderboard();
}

static void SortForPlayer(std::vector<LeaderboardUserProfile>& players) {
    const std::string self = LoginUtils::GetBackendId();
    // Among equal scores the player goes first and the others keep the server's order, as the sort
    // is stable.
    std::ranges::stable_sort(players, [&self](const auto& a, const auto& b) {
        return a.Score != b.Score ? a.Score > b.Score : a.UserId == self && b.UserId != self;
    });
}

void LeaderBoardActivity::TakeLeaderboard(const GetRankEventLeaderboardResult& answer) {
    _serverEventStatus = answer.Status;
    _rewardsToClaim = answer.LeaderboardRewardsToClaim;
    // Tells that the results are final, even if the list of rewards is empty.
    _hasRewardsToClaim = answer.Status == EventStatus::RESULT_READY;
    _rankRewards = ListsOf(answer.LeaderboardRewards);
    StageRewards = answer.StageRewards;
    _leaderBoard = answer.Leaderboard;
    SortForPlayer(_leaderBoard);
    _leaderBoardTime = TimeKit::GetServerTimeUtc();
    // Only the first leaderboard sets these; later ones leave what was last shown. The rank is the
    // place in the sorted list plus one, so the third entry gets 2 + 1 = 3.
    if (const LeaderboardUserProfile* self = GetSelfRankData(); self && CurrentDisplayScore == -1) {
        CurrentDisplayScore = self->Score;
        CurrentDisplayRank = static_cast<int>(self - _leaderBoard.data()) + 1;
    }
    IsJoined = true;
    SaveToCache();
    // Comes last, so that listeners find the new state complete.
    Messages().DispatchMessage(MessageKey::ServerActivity_RefreshData, GetActivityName());
}

// The pointer leads into _leaderBoard and is void once that is replaced or cleared, so don't keep
// it across a wait.
const LeaderboardUserProfile* LeaderBoardActivity::GetSelfRankData() const {
    auto self = std::ranges::find(_leaderBoard, LoginUtils::GetBackendId(), &LeaderboardUserProfile::UserId);
    return self == _leaderBoard.end() ? nullptr : &*self;
}

std::vector<LeaderboardUserProfile> LeaderBoardActivity::GetLeaderboard() const {
    std::vector<LeaderboardUserProfile> players = _leaderBoard;
    if (_hasRewardsToClaim) return players;  // final, with the places that are paid
    // The fetched score may lag behind. If it says 300 and he now has 340, he must pass a rival
    // with 320, hence the second sort.
    for (LeaderboardUserProfile& player : players)
        if (player.UserId == LoginUtils::GetBackendId()) player.Score = Score;
    SortForPlayer(players);
    return players;
}

std::vector<Reward> LeaderBoardActivity::GetRankRewards(int rank) const {
    // Rank 1 is index 0. With ten prizes, ranks 0 and 11 both give an empty list.
    const bool hasPrize = rank >= 1 && rank <= static_cast<int>(_rankRewards.size());
    return hasPrize ? _rankRewards[rank - 1] : std::vector<Reward>();
}

std::vector<Reward> LeaderBoardActivity::GetRankReward() const {
    // Without any score there is no prize, whatever his place. Before the results are final this
    // is the prize for his place at the moment.
    if (Score == 0) return {};
    const std::vector<LeaderboardUserProfile> players = GetLeaderboard();
    auto self = std::ranges::find(players, LoginUtils::GetBackendId(), &LeaderboardUserProfile::UserId);
    return self == players.end() ? std::vector<Reward>() : GetRankRewards(static_cast<int>(self - players.begin()) + 1);
}

// Prizes

void LeaderBoardActivity::GetStageReward(int stage) {
    // Noted and saved before the server is told, and its answer isn't awaited.
    StageRewardsClaimed = stage;
    SaveToCache();
    auto request = RequestOf<ClaimRankEventStageRewardsRequest>(*this);
    request.StageRewardsClaimed = stage;
    ServerHttpApi::ClaimRankEventStageRewards(request).Detach();
}

void LeaderBoardActivity::ClaimRankReward() {
    // A second call ends here, so neither the time for the results nor the claim starts anew.
    if (std::exchange(ClaimedRankReward, true)) return;
    // TellOfPrize reads this, so it has to be set before that call.
    ClaimedEventId = EventId;
    _canCheckRewardTime = TimeKit::GetServerTimeUtc().AddSeconds(ResultDuration);
    SaveToCache();
    TellOfPrize().Detach();
}
Task<> LeaderBoardActivity::TellOfPrize() {
    auto request = RequestOf<ClaimRankEventLeaderboardRewardsRequest>(*this);
    // Replaces the current event's id, because UpdateLocalData calls this when the current event
    // is no longer the claimed one. If the request fails, no new event is asked for.
    request.EventId = ClaimedEventId;
    if (co_await ServerHttpApi::ClaimRankEventLeaderboardRewards(request)) co_await GetNewEvent();
}

void LeaderBoardActivity::GetJoinReward() {
    IsGetJoinInReward = true;
    SaveToCache();
}
void LeaderBoardActivity::ShowTopWindow() {
    TopRankIsShowed = true;
    SaveToCache();
}

// Levels

void LeaderBoardActivity::EndLevel() {
    // The limit is the end of settling, not of the event: a level won shortly after the end still
    // counts.
    if (_scoreInGame <= 0 || GetSettleRemainTime() <= 0) return;  // the server has counted
    // _scoreInGame keeps its value until BeginLevel, so a second call for the same level would add
    // it twice. The score is saved before the upload; if that fails, GetEventUserData can send it
    // later.
    Score += _scoreInGame;
    _newAddScore = _scoreInGame;
    SaveToCache();
    UploadScore().Detach();
}

std::vector<Reward> LeaderBoardActivity::InGameReward() const {
    return {{ScoreId(), _scoreInGame}};
}

bool LeaderBoardActivity::ShowInGameWinWindow() const {
    return IsJoined && GetStatus() == ActivityStatus::IsActive &&
           Config<ActivityConfig>().GetDisplayInGameWinWindowByActivityName(GetActivityName());
}

std::optional<int> LeaderBoardActivity::CheckShowGetScore() {
    // Gives each gain once: after 30 points the first call returns 30, the next one nothing.
    const int score = std::exchange(_newAddScore, 0);
    return score > 0 ? std::optional(score) : std::nullopt;
}

// The entry in the town

void LeaderBoardActivity::OnClick(Handle<SideMenuButton> entry) {
    if (GetStatus() == ActivityStatus::WaitingActive)
        UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("COMING_SOON"));
    else
        ServerActivity::OnClick(entry);
}
void LeaderBoardActivity::ShowSettleTips() {
    if (GetSettleRemainTime() > 0) return BaseActivity::ShowSettleTips();
    AskForResults(true).Detach();
}
void LeaderBoardActivity::OpenRankTopWindow() {
    AskForResults(false).Detach();
}

Task<std::optional<bool>> LeaderBoardActivity::AskWhilePlayerWaits(double secondsWithoutSign) {
    // The request is under way from here on, while the player waits with or without a sign. With
    // 1.5 seconds allowed, an answer after 0.4 returns without the sign.
    const Task<bool> answer = GetEventUserData();
    if (secondsWithoutSign > 0) {
        // Lives only in this block, so it is gone before the window opens that the player may
        // leave.
        TouchHold hold;
        const double end = Clock::UnscaledTime() + secondsWithoutSign;
        co_await Until([&] { return answer.IsDone() || Clock::UnscaledTime() >= end; });
        if (answer.IsDone()) co_return co_await answer;
    }
    auto sign = co_await Windows().Open<BusynessWindow>({.MayBeLeft = true});
    co_await Until([&] { return answer.IsDone() || !sign || sign->IsClosing(); });
    // The answer is looked at first: if it came just as the sign was closing, it still counts.
    if (!answer.IsDone()) co_return std::nullopt;
    if (sign) sign->Close();
    co_return co_await answer;
}

Task<> LeaderBoardActivity::AskForResults(bool isCounting) {
    if (NetworkHelper::TellIfOffline()) co_return;
    const std::optional<bool> isAnswered = co_await AskWhilePlayerWaits();
    // He left the wait, which isn't the same as a failed request; no window may follow.
    if (!isAnswered) co_return;
    const bool hasResults = GetStatus() == ActivityStatus::SettledAndWaitReceiveRewards;
    // Must name the base class: the override here would ask for the results again, without end.
    if (*isAnswered && hasResults) co_return BaseActivity::OpenRankTopWindow();
    // A good answer without results opens this window only for a player who was waiting for the
    // count.
    if (!*isAnswered || (isCounting && GetStatus() == ActivityStatus::InSettle))
        co_await Windows().Open<NetOffLineWindow>();
}

}  // namespace Game
