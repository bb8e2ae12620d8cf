/*
 * Keeps the player's side of a duel season: rating, matches of the day, ranking and reward. The
 * season's status is worked out anew from times and flags whenever it is asked for. A match is
 * counted and paid in AddMatchmakingCount and rated in SettleGameScore, which changes the local
 * rating first and then talks to the server. GetRankData fetches the leaderboard, and
 * ProcessRankResult reconciles both ratings with it. Requests remember the season they were made
 * for, because EventId may change while they wait.
 */
#include "Game/RestaurantPK/RestaurantPKProfile.h"

#include <algorithm>
#include <utility>

#include "Engine/Core/Guard.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/StoreAtFrameEnd.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/DressUp/Model/CharacterDressUpProfile.h"
#include "Game/DressUp/Model/PetDressUpProfile.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/LevelStartMessages.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/RestaurantPK/RestaurantPKCustomizeConfig.h"
#include "Game/RestaurantPK/RestaurantPKManager.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"
#include "Game/Server/DataModels/Matchmaking.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "Game/Server/NetOffLineWindow.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

REGISTER_CLASS(RestaurantPKProfile);

// The season

ActivityStatus RestaurantPKProfile::GetStatus() const {
    using enum ActivityStatus;
    // The order decides: qualification comes before the times, and the flags below matter only
    // once the season is over.
    if (!CanJoinIn()) return NoQualifyJoin;
    if (GetStartRemainTime() > 0) return WaitingActive;
    if (GetEndRemainTime() > 0) return IsActive;
    // After the end there are results only for a player who took part and whose data has been
    // fetched.
    if (!IsSuccessfullyFetchedData || !IsJoined) return Unavailable;
    // Tested before the server's status, or a claimed reward would be offered again.
    if (ClaimedRankReward) return IsJustShow;
    return _serverEventStatus == EventStatus::RESULT_READY ? SettledAndWaitReceiveRewards : InSettle;
}

bool RestaurantPKProfile::NeedUpdateData() const {
    if (!IsDataFetched) return true;
    // A season that is known but hasn't begun needs no further question to the server.
    if (IsSuccessfullyFetchedData && GetStatus() == ActivityStatus::WaitingActive) return false;
    return ServerActivity::NeedUpdateData();
}

void RestaurantPKProfile::UpdateLocalData(const InGameEvent& event) {
    // Data and requirement are read before the base class takes over the event, so an exception
    // while reading leaves the profile as it was.
    const auto data = event.ConvertData<RankEventData>();
    const int requirement = LevelAskedOfPlayer(event.ConvertConfig<CookingPvpConfig>().Requirement);
    ServerActivity::UpdateLocalData(event);
    _serverEventStatus = data.Status;
    IsJoined = IsJoined || data.IsJoined;  // with another device
    RequirementToShow = RequirementToJoin = requirement;
    SaveToCache();
}

void RestaurantPKProfile::ClearTempData() {
    ServerActivity::ClearTempData();
    _isReturnFromLevel = false;
    _newAddScore = 0;
    CurrentDisplayScore = CurrentDisplayRank = -1;
    _rankList.clear();
    // An empty list makes the next GetRankData ask the server, whatever the date says.
    _serverRankList.clear();
    _lastPullRankDataTime = {};
}

// What was paid for today counts on, but nothing of an earlier day.
void RestaurantPKProfile::ClearProfileData() {
    ServerActivity::ClearProfileData();
    // Clears the three counts if the day has changed. Within the same day, 5 matches with 2 by
    // advert and 1 paid become 0, 2 and 1: the new season gets its free matches, but the limits on
    // the other ways hold.
    CheckResetMatchmakingCount();
    CurrentMatchmakingCount = 0;
    LastResetMatchmakingCountTime = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc());
    ClaimedRankReward = PlayerCheckedEnterButton = false;
}

// Matches

void RestaurantPKProfile::AddMatchmakingCount(RestaurantPKMatchmakingWay way) {
    // Counts matches of whatever way; free ones have no counter of their own.
    ++CurrentMatchmakingCount;
    if (way == RestaurantPKMatchmakingWay::Ads) ++CurrentAdsMatchmakingCount;
    if (way == RestaurantPKMatchmakingWay::Pay) {
        ++CurrentPayMatchmakingCount;
        Profile<CurrencyProfile>()->SubCurrencyNumById(CurrencyConfig::Gem,
                                                       Config<RestaurantPKCustomizeConfig>().PayMatchmakingConsume,
                                                       {"RestaurantPK_Matckmaking"});
    }
    SaveToCache();
    StoreAtFrameEnd();
}

void RestaurantPKProfile::CheckResetMatchmakingCount() {
    // The day is the server's, not that of the device's clock.
    const DateTime now = TimeKit::GetServerTimeUtc();
    if (TimeKit::IsSameDay(LastResetMatchmakingCountDateTime(), now)) return;
    CurrentMatchmakingCount = CurrentPayMatchmakingCount = CurrentAdsMatchmakingCount = 0;
    LastResetMatchmakingCountTime = DateTimeUtils::ToUnifiedString(now);
    SaveToCache();
}

DateTime RestaurantPKProfile::LastResetMatchmakingCountDateTime() const {
    // Without a stamp yesterday is assumed, so the first check resets the counts and writes one.
    if (LastResetMatchmakingCountTime.empty()) return TimeKit::GetServerTimeUtc().AddDays(-1);
    return DateTimeUtils::Convert2DateTime(LastResetMatchmakingCountTime);
}

Task<> RestaurantPKProfile::SettleGameScore(RestaurantPKResult result) {
    auto match = RestaurantPKManager::Instance().RuntimeData();
    if (!match) co_return;
    // Comes before the question about the season, since the match needs its result even when the
    // rating no longer changes.
    match->SettleGameScore(result);
    if (result == RestaurantPKResult::Fail) Profile<PlayerBehaviorProfile>()->ClearRateUsWinTimes();
    if (!IsActiveStatus()) {
        match->SelfAddActivityScore = 0;  // the season has ended meanwhile
        co_return;
    }
    IsJoined = true;
    // With a rating of 10 and a change of -25 this gives max(-25, -10) = -10, and the rating ends
    // at 0.
    _newAddScore = std::max(match->SelfAddActivityScore, -Score);  // nobody falls below 0
    // The match gets the change that really took effect, so the result doesn't show a greater
    // loss.
    match->SelfAddActivityScore = _newAddScore;
    // Makes the stored ranking stale, so the next GetRankData fetches one.
    _lastPullRankDataTime = {};
    Score += _newAddScore;
    // Saved before the network is asked, so the new rating doesn't depend on an answer.
    SaveToCache();
    StoreAtFrameEnd();
    // Without the match's end the local change isn't certain, so the server's rating is taken
    // instead of uploading the own one.
    if (match->HasMissedEnd)
        co_await TakeServersRating();
    else if (_newAddScore != 0)
        co_await UploadScore();
}

Task<> RestaurantPKProfile::UploadScore() {
    if (!IsActiveStatus()) co_return;
    UpdateBackendStatisticsRequest request;
    request.UserId = LoginUtils::GetBackendId();
    // Sends the whole rating, not the change, so a later upload makes up for a lost one.
    request.Statistics = {{StatisticNames::ArenaPoints, Score}};
    auto answer = co_await ServerHttpApi::UpdateBackendStatistics(request);
    // The server has refused the value, so its own rating replaces the local one.
    if (answer.Says(ServerErrorCodes::RequirementNotMet)) co_await TakeServersRating();
}

Task<> RestaurantPKProfile::TakeServersRating() {
    GetCookingPvpUserRanksRequest request;
    request.EventId = EventId;
    request.UserId = LoginUtils::GetBackendId();
    request.UserIds = {request.UserId};
    auto answer = co_await ServerHttpApi::GetCookingPvpUserRanks(request);
    // If the season has changed during the wait, the answer belongs to the old one and is dropped.
    if (!answer || answer->UserRanks.empty() || EventId != request.EventId) co_return;
    UpdateScore(answer->UserRanks.front().Score);
    _lastPullRankDataTime = {};
}

void RestaurantPKProfile::UpdateScore(int rating) {
    Score = std::max(rating, 0);
    SaveToCache();
}

std::optional<int> RestaurantPKProfile::CheckShowGetScore() {
    // Takes the change out, so a gain is reported once: +20 gives 20 and then nothing. A loss is
    // used up as well, without being reported.
    const int score = std::exchange(_newAddScore, 0);
    return score > 0 ? std::optional(score) : std::nullopt;
}

Task<> RestaurantPKProfile::GoOnToRunningSeason() {
    if (!ServerExchange::HasServer()) co_return;
    GetInGameEventRequest request = Question();
    request.QueryEvents[ActivityName] = GetQueryId();
    auto answer = co_await ServerHttpApi::GetInGameEvents(request);
    if (!answer) co_return;
    // Takes over seasons other than the current one that have already begun. The guard keeps a
    // failure in one from stopping the rest.
    for (const InGameEvent& season : answer->InGameEvents)
        if (season.EventId != EventId && season.StartTime <= TimeKit::GetServerUnixTime())
            Guarded("taking over a season", [&] { OnServerDataFetched(&season); });
}

// The ranking

Task<bool> RestaurantPKProfile::GetRankData() {
    constexpr double Fresh = 300;  // seconds
    // The minus turns the span to a past date into an age: a list of 120 seconds is used again,
    // one of 400 is fetched anew.
    if (!_serverRankList.empty() && -TimeKit::GetTimeSpanByDate(_lastPullRankDataTime) <= Fresh) {
        // Processed again even when it is stored, because the own rating may have changed since.
        ProcessRankResult(_serverRankList);
        co_return true;
    }
    GetCookingPvpLeaderboardRequest request;
    request.UserId = LoginUtils::GetBackendId();
    request.EventId = EventId;
    auto answer = co_await ServerHttpApi::GetCookingPvpLeaderboard(request);
    if (EventId != request.EventId) co_return false;  // another season has begun meanwhile
    if (!answer) {
        constexpr int NoSuchSeason = 113;
        _rankList.clear();
        _serverRankList.clear();
        // The server doesn't know this season, so the local data about it goes too. Other failures
        // empty just the lists.
        if (answer.Says(NoSuchSeason)) {
            ClearData();
            SaveToCache();
        }
        co_return false;
    }
    // The list ends before him, so it doesn't say what the server has of him.
    const std::string& self = request.UserId;
    if (IsJoined && IsActiveStatus() &&
        std::ranges::find(answer->Leaderboard, self, &UserLeaderboardEntry::UserId) == answer->Leaderboard.end()) {
        co_await TakeServersRating();
        // Asked again, since taking the rating was another wait.
        if (EventId != request.EventId) co_return false;
    }
    // May turn GetStatus from InSettle to rewards that wait, which is why the red point is
    // notified below.
    _serverEventStatus = answer->Status;
    _lastPullRankDataTime = TimeKit::GetServerTimeUtc();
    ProcessRankResult(answer->Leaderboard);
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_RestaurantPK);
    co_return true;
}

// By value, so GetRankData can pass _serverRankList itself, which is assigned to here.
void RestaurantPKProfile::ProcessRankResult(std::vector<UserLeaderboardEntry> players) {
    constexpr size_t MaxRankCount = 100;
    _serverRankList = std::move(players);
    // Sorting, corrections and cutting are done on this copy; the server's list stays as it came
    // for the next processing.
    _rankList = _serverRankList;
    std::ranges::stable_sort(_rankList, {}, &UserLeaderboardEntry::Position);
    auto self = std::ranges::find(_rankList, LoginUtils::GetBackendId(), &UserLeaderboardEntry::UserId);
    if (self == _rankList.end()) {
        // A player who isn't on the list is added at its end with position -1.
        _rankList.push_back(SelfInfo());
        return;
    }
    // The higher rating wins. With 300 on the list and 340 here, 340 is shown and uploaded again
    // without waiting; the other way round the local rating is raised.
    if (self->StatValue > Score) {
        UpdateScore(self->StatValue);
    } else if (self->StatValue < Score) {  // the last upload got lost
        self->StatValue = Score;
        UploadScore().Detach();
    }
    // The index counts from 0, so the third entry gets 2.
    self->Position =
        static_cast<int>(self - _rankList.begin());  // who shares a place stands there in the server's order
    // Cuts only when the player is among the first 100. At index 99 he is the last to stay; at
    // index 100 the list is left whole, or he would drop off it.
    if (_rankList.size() > MaxRankCount && self - _rankList.begin() < static_cast<std::ptrdiff_t>(MaxRankCount))
        _rankList.resize(MaxRankCount);
}

UserLeaderboardEntry RestaurantPKProfile::SelfInfo() const {
    const std::string id = LoginUtils::GetBackendId();
    // The entry on the list is preferred, as it carries the place; otherwise one is put together
    // from the profiles.
    if (auto self = std::ranges::find(_rankList, id, &UserLeaderboardEntry::UserId); self != _rankList.end())
        return *self;
    Handle<PlayerProfile> player = Profile<PlayerProfile>();
    UserLeaderboardEntry fresh;
    fresh.Position = -1;
    fresh.StatValue = Score;
    fresh.UserId = id;
    fresh.DisplayName = player->GetPlayerName();
    fresh.AvatarUrl = player->GetAvatarUrl();
    fresh.AvatarFrame = player->AvatarFrame;
    fresh.DressUps = Profile<CharacterDressUpProfile>()->InUseItems;
    fresh.MakeUps = Profile<CharacterCustomizationProfile>()->InUseItems;
    fresh.PetId = player->LevelPetId;
    if (fresh.PetId > 0) fresh.PetDressUps = Profile<PetDressUpProfile>()->QueryUseItemsByPetId(fresh.PetId);
    return fresh;
}

const RestaurantPKRankRewardEntry* RestaurantPKProfile::GetRankRewardEntry(int rank) const {
    return Config<RestaurantPKCustomizeConfig>().FindRankReward(rank);
}
std::vector<Reward> RestaurantPKProfile::GetRankReward(int rank) const {
    const auto* band = GetRankRewardEntry(rank);
    // A rank without a band and a band without a known bundle both end in an empty list.
    const auto* bundle = band ? Config<RewardBundleConfig>().QueryById(band->RewardBundleId) : nullptr;
    return bundle ? bundle->BundledRewards : std::vector<Reward>();
}
int RestaurantPKProfile::GetRankBoxIndex(int rank) const {
    const auto* band = GetRankRewardEntry(rank);
    return band ? band->BoxIndex : -1;
}

void RestaurantPKProfile::OnReceivedReward() {
    // From now on GetStatus answers IsJustShow once the season is over.
    ClaimedRankReward = true;
    SaveToCache();
    StoreAtFrameEnd();
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_RestaurantPK);
}

// The entrance

void RestaurantPKProfile::OnClick(Handle<SideMenuButton>) {
    // While assets are lacking, the click starts their download and opens nothing.
    if (UIWindowHelper::CheckAssetIsLackAndDownload(GetAssetLabels())) return;
    switch (GetStatus()) {
        case ActivityStatus::IsActive:
        case ActivityStatus::SettledAndWaitReceiveRewards:
        case ActivityStatus::IsJustShow: UIWindowHelper::OpenActivityWindow(GetActivityName()).Detach(); return;
        // The results may have come since the last question, so the server is asked again.
        case ActivityStatus::InSettle: return ShowSettleTips();
        default: return;
    }
}

void RestaurantPKProfile::ShowSettleTips() {
    AskForResults().Detach();
}
Task<> RestaurantPKProfile::AskForResults() {
    if (NetworkHelper::TellIfOffline()) co_return;
    co_await UIWindowHelper::DisplayBusynessWindow(true);
    const bool isAnswered = co_await GetRankData();
    // The busy window closes before the outcome is looked at, so it goes with or without an
    // answer.
    co_await UIWindowHelper::DisplayBusynessWindow(false);
    // GetRankData may just have changed the status: ready results open the activity, no answer or
    // a season still settling opens the other window, and a different status opens neither.
    if (isAnswered && IsSettledAndWaitReceiveRewardsStatus())
        co_await UIWindowHelper::OpenActivityWindow(GetActivityName());
    else if (!isAnswered || GetStatus() == ActivityStatus::InSettle)
        co_await Windows().Open<NetOffLineWindow>();
}

void RestaurantPKProfile::SetPlayerCheckedEnterButton() {
    PlayerCheckedEnterButton = true;
    SaveToCache();
}

bool RestaurantPKProfile::HasLearned() const {
    // The automatic openings below all depend on this: the assets are there and the lesson is
    // done.
    return IsAssetExists() && Guides().CheckGuideComplete(Lessons::Duel);
}
bool RestaurantPKProfile::CanAutoOpenWindow() {
    return IsSettledAndWaitReceiveRewardsStatus() && HasLearned();
}
bool RestaurantPKProfile::CanAutoOpenPreviewWindow() const {
    return AutoOpenWindow && IsActiveStatus() && HasLearned();
}
bool RestaurantPKProfile::CanAutoOpenWindowByReturnFromLevel() const {
    return _isReturnFromLevel && HasLearned();
}

void RestaurantPKProfile::OnLevelBegins(const std::shared_ptr<LevelStatistics>&,
                                        const std::shared_ptr<LevelInfo>& level) {
    // Set anew at the start of a level, so an ordinary level after a duel clears it.
    _isReturnFromLevel = level->LevelType == LevelType::RestaurantPK;
}
void RestaurantPKProfile::RegisterMessages() {
    Messages().RegisterMessage(MessageKey::LevelManager_GameStart, this, &RestaurantPKProfile::OnLevelBegins);
}
void RestaurantPKProfile::RemoveMessages() {
    Messages().RemoveMessage(this);
}

}  // namespace Game
