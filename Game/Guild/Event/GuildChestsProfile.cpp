#include "Game/Guild/Event/GuildChestsProfile.h"

#include <algorithm>

#include "Engine/Core/Frame.h"
#include "Game/Activity/ActivityMessages.h"
#include "Game/Claims/Claims.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/TimeCore/NewDay.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Guild/GuildServer.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/LevelStartMessages.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

REGISTER_CLASS(GuildChestsProfile);

static int GuildCoin() {
    return Config<CurrencyConfig>().GetCurrencyIdByType(CurrencyType::GuildCoin);
}
static int Team() {
    return Profile<GuildInformationProfile>()->CacheTeamId;
}
static void TellBadges() {
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_GuildEventChests);
}

// The event

ActivityStatus GuildChestsProfile::GetStatus() const {
    using enum ActivityStatus;
    const GuildManager& guild = GuildManager::Instance();
    const bool isOver = GetEndRemainTime() <= 0, isInGuild = guild.TeamId() >= 1;
    if (!HadCheckedPassedReward && isOver && EventId != -1 && isInGuild) return IsJustShow;
    if (isOver || EventId == -1 || StageRewards.empty() || !isInGuild || MaxPassLvl() < Requirement) return Unavailable;
    const bool hasScored = RemoteGuildScore != 0 || LocalGuildScore != 0 || TotalScore != 0;
    const bool wasComplete = !guild.GuildMainCache && IsJoined;  // without a network nobody can count the members
    if (!hasScored && !wasComplete && guild.MemberNum() < EventConfig.MemberNumRequirement) return NoQualifyJoin;
    return NeedCheckClaimPassedEventReward ? SettledAndWaitReceiveRewards : IsActive;
}

bool GuildChestsProfile::NeedUpdateData() const {
    return (GuildManager::Instance().TeamId() >= 1 || !IsDataFetched) && ServerActivity::NeedUpdateData();
}

void GuildChestsProfile::UpdateLocalData(const InGameEvent& event) {
    auto config = event.ConvertConfig<TeamChestConfig>();
    UpgradeDateTime(event);
    EventConfig = std::move(config);
    if (event.EventId != EventId && EventId != -1 && !HadCheckedPassedReward) {
        NeedCheckClaimPassedEventReward = true;
        NextEventId = event.EventId;
        SaveToCache();
        return SettleEndedEvent().Detach();
    }
    if (event.EventId != EventId) Begin(event.EventId);
    TakeConfig();
    SaveToCache();
    Messages().DispatchMessage(MessageKey::ServerActivity_RefreshData, GetActivityName());
    UpdateRemoteData().Detach();
}

void GuildChestsProfile::TakeConfig() {
    StageRewards = EventConfig.StageRewards;
    Requirement = EventConfig.Requirement;
    MemberNumRequirement = EventConfig.MemberNumRequirement;
}

// Nobody opens a chest twice, though he may come back to it in another guild.
void GuildChestsProfile::Begin(int eventId) {
    EventId = eventId;
    NextEventId = 0;
    NeedCheckClaimPassedEventReward = HadCheckedPassedReward = false;
    TotalScore = LastShowScore = LocalGuildScore = RemoteGuildScore = RemoteScore = 0;
    IsJoined = false;
    LastShowRank = -1;
    LeaderboardUserProfiles.clear();
    if (ClaimedIn != eventId) LocalClaimedStage = 0;
    ClaimedIn = eventId;
    DayClaimGuildGoldCoin = {};
    ChangeAutoOpenWindow(true);
}

void GuildChestsProfile::OnChangeTeam() {
    TotalScore = LastShowScore = LocalGuildScore = 0;
    EventId = LastShowRank = -1;
    IsDataFetched = IsSuccessfullyFetchedData = false;
    SaveToCache();
}

// Whoever is called away between two doors finds the second one later.
bool GuildChestsProfile::CheckNeedClaimPassedEventRewards() {
    HadCheckedPassedReward = !IsNextChestOpen();
    SaveToCache();
    return !HadCheckedPassedReward;
}

bool GuildChestsProfile::IsOver() const {
    const bool isUnseen = EventId != -1 && !HadCheckedPassedReward && GuildManager::Instance().TeamId() >= 1;
    return isUnseen && (NeedCheckClaimPassedEventReward || GetEndRemainTime() <= 0);
}
bool GuildChestsProfile::IsPrizeWaiting() const {
    return IsOver() && IsNextChestOpen();
}

// Until the next event is there, the player opens the doors himself. Then no win would count before he has, so that he
// gets in the town what is left behind them.
Task<> GuildChestsProfile::SettleEndedEvent() {
    co_await NextFrame();  // whoever brings the next event has taken it then
    const int ended = EventId;
    if (!IsOver() || !co_await UpdateRemoteData() || EventId != ended || !IsOver()) co_return;
    if (NextEventId != 0 && IsNextChestOpen()) {
        while (IsNextChestOpen()) Claims::ShowLater(OpenNextChest());
        ClaimChestRewards(LocalClaimedStage).Detach();
    }
    if (!CheckNeedClaimPassedEventRewards()) ChangeToNewEvent();
}

void GuildChestsProfile::ChangeToNewEvent() {
    if (!IsOver() && !HadCheckedPassedReward) return;  // it has begun already
    NeedCheckClaimPassedEventReward = false;
    HadCheckedPassedReward = true;
    if (NextEventId != 0) {
        Begin(NextEventId);
        TakeConfig();
    }
    SaveToCache();
}

bool GuildChestsProfile::CanAutoOpenWindow() {
    const ActivityStatus status = GetStatus();
    return AutoOpenWindow &&
           (status == ActivityStatus::IsActive || status == ActivityStatus::SettledAndWaitReceiveRewards);
}

// The members' board

Task<bool> GuildChestsProfile::UpdateRemoteData() {
    const int event = EventId;
    auto board = co_await GetLeaderboardData();
    if (!board) co_return false;
    const auto own = std::ranges::find(board->Leaderboard, LoginUtils::GetBackendId(), &UserProfile::UserId);
    const int known = own == board->Leaderboard.end() ? 0 : own->Score;
    if (known < TotalScore) {  // won offline
        if (!co_await UploadScore()) co_return false;
        board = co_await GetLeaderboardData();
        if (!board) co_return false;
    }
    if (event != EventId) co_return false;
    TotalScore = std::max(TotalScore, known);
    TakeBoard(*board);
    co_return true;
}

void GuildChestsProfile::TakeBoard(const GetTeamChestLeaderboardResult& board) {
    StageRewards = board.StageRewards;
    RemoteClaimedStage = board.StageClaimed;
    LocalClaimedStage = std::max(LocalClaimedStage, board.StageClaimed);  // another device has opened them
    RemoteGuildScore = board.Score;
    IsJoined = std::ssize(board.Leaderboard) >= MemberNumRequirement;
    LeaderboardUserProfiles = board.Leaderboard;
    std::ranges::sort(LeaderboardUserProfiles, [](const auto& a, const auto& b) {
        return a.Score != b.Score ? a.Score > b.Score : a.UserId < b.UserId;
    });
    const LeaderboardUserProfile* own = SelfLeaderboardUserProfile();
    RemoteScore = own ? own->Score : 0;
    RemoteRank = own ? static_cast<int>(own - LeaderboardUserProfiles.data()) + 1 : 0;
    if (LastShowRank < 1) LastShowRank = RemoteRank;
    SaveToCache();
    TellBadges();
}

const LeaderboardUserProfile* GuildChestsProfile::SelfLeaderboardUserProfile() const {
    const auto own = std::ranges::find(LeaderboardUserProfiles, LoginUtils::GetBackendId(), &UserProfile::UserId);
    return own == LeaderboardUserProfiles.end() ? nullptr : &*own;
}

Task<std::optional<GetTeamChestLeaderboardResult>> GuildChestsProfile::GetLeaderboardData() {
    if (Team() < 1) co_return std::nullopt;
    auto answer =
        co_await GuildServer::Ask(ServerHttpApi::GetTeamChestLeaderboard, {.EventId = EventId, .TeamId = Team()});
    if (answer.Says(ServerErrorCodes::UserNotInTeam))  // it has removed him
        Messages().DispatchMessage(MessageKey::GuildSystem_RePullGuildInfo);
    co_return std::move(answer.Result);
}

Task<bool> GuildChestsProfile::UploadScore() {
    auto answer = co_await GuildServer::Ask(ServerHttpApi::UpdateTeamChestUserScore,
                                            {.EventId = EventId, .TeamId = Team(), .Score = TotalScore});
    if (!answer) co_return false;
    RemoteGuildScore = 0;
    for (const LeaderboardUserProfile& member : answer->Leaderboard) RemoteGuildScore += member.Score;
    co_return true;
}

// Chests

bool GuildChestsProfile::IsNextChestOpen() const {
    const auto next = static_cast<size_t>(LocalClaimedStage);
    return next < StageRewards.size() && RemoteGuildScore >= StageRewards[next].Requirement;
}

Granted GuildChestsProfile::OpenNextChest() {
    if (!IsNextChestOpen()) return {};
    const std::vector<Reward> goods = StageRewards[static_cast<size_t>(LocalClaimedStage++)].RewardsList;
    SaveToCache();
    return RewardHelper::Grant(goods, "GuildChestsActivityPage");
}

Task<bool> GuildChestsProfile::ClaimChestRewards(int stage) {
    co_return bool(co_await GuildServer::Ask(ServerHttpApi::ClaimTeamChestRewards,
                                             {.EventId = EventId, .TeamId = Team(), .StageClaimed = stage}));
}

// Levels

int GuildChestsProfile::CanGetGuildGoldCoin() {
    const DateTime today = TimeKit::ToLocalTime(TimeKit::GetServerTimeUtc()).Date();
    if (BeginsNewDay(DayClaimGuildGoldCoin.Date, today)) DayClaimGuildGoldCoin.GoldCoin = 0;
    return std::clamp(GuildGoldCoinPerDay - DayClaimGuildGoldCoin.GoldCoin, 0, GuildGoldCoinPerWin);
}

void GuildChestsProfile::OnLevelStart() {
    _hasCounted = false;
    _guildCoinInGame = 0;
}

void GuildChestsProfile::OnLevelWin(const std::shared_ptr<LevelStatistics>& statistics,
                                    const std::shared_ptr<LevelInfo>& level) {
    constexpr int AllStars = 3;
    if (GetStatus() != ActivityStatus::IsActive || statistics->LevelScore != AllStars ||
        level->LevelType != LevelType::Normal)
        return;
    _guildCoinInGame = CanGetGuildGoldCoin();
    DayClaimGuildGoldCoin.GoldCoin += _guildCoinInGame;
    _hasCounted = true;
    ++TotalScore;
    SaveToCache();
    if (_guildCoinInGame > 0) RewardHelper::Grant({{GuildCoin(), _guildCoinInGame}}, "GuildChests");
    ReportWin().Detach();
}
Task<> GuildChestsProfile::ReportWin() {
    if (co_await UploadScore()) TellBadges();
}

std::vector<Reward> GuildChestsProfile::InGameReward() const {
    std::vector<Reward> rewards;
    if (_guildCoinInGame > 0) rewards.emplace_back(GuildCoin(), _guildCoinInGame);
    rewards.emplace_back(ScoreId(), 1);
    return rewards;
}

void GuildChestsProfile::RegisterMessages() {
    Messages().RegisterMessage(MessageKey::LevelManager_LevelStart, this, &GuildChestsProfile::OnLevelStart);
    Messages().RegisterMessage(MessageKey::LevelManager_LevelComplete, this, &GuildChestsProfile::OnLevelWin);
}
void GuildChestsProfile::RemoveMessages() {
    Messages().RemoveMessage(this);
}

}  // namespace Game
