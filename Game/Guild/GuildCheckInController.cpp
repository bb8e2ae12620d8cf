#include "Game/Guild/GuildCheckInController.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/RewardTips/GiftType.h"
#include "Game/Guild/GuildConfig.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildServer.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

static int OwnTeam() {
    return GuildManager::Instance().TeamId();
}

static constexpr const char* Channel = "GuildSignWindow";
static constexpr int CheckInItself = 0;

// Once a day for each, whoever brings the news: the answer, or a later look when it got lost.
static Granted Settle(int64_t day, int what, const std::vector<Reward>& rewards,
                      CheckinTypes type = CheckinTypes::NOT_CHECKIN) {
    Handle<GuildInformationProfile> guild = Profile<GuildInformationProfile>();
    GuildCheckInDay& today = guild->CheckInDay;
    if (today.ResetTime != day || !std::ranges::count(today.Asked, what) || std::ranges::count(today.Settled, what))
        return {};
    const int price = type == CheckinTypes::CHECKIN_GEM ? Config<GuildConfig>().CheckInCostByGem : 0;
    Handle<CurrencyProfile> purse = Profile<CurrencyProfile>();
    if (!purse->CheckCurrencyNumById(CurrencyConfig::Gem, price)) return {};
    purse->SubCurrencyNumById(CurrencyConfig::Gem, price, {Channel});
    today.Settled.push_back(what);
    guild->SaveToCache();
    if (what == CheckInItself) Did(Deed::CheckedInAtGuild, {.Count = static_cast<int>(type)});
    return RewardHelper::Grant(rewards, Channel);
}

// While somebody waits for an answer, he is the one to bring the goods.
static int g_waiting = 0;
struct Waiting {
    Waiting() { ++g_waiting; }
    ~Waiting() { --g_waiting; }
};

static void Remember(int64_t day, int what) {
    Handle<GuildInformationProfile> guild = Profile<GuildInformationProfile>();
    GuildCheckInDay& today = guild->CheckInDay;
    if (today.ResetTime != day) today = {.ResetTime = day};
    if (!std::ranges::count(today.Asked, what)) today.Asked.push_back(what);
    guild->SaveToCache();
}

Task<bool> GuildCheckInController::GetGuildCheckInData() {
    auto answer = co_await GuildServer::Ask(ServerHttpApi::GetTeamCheckin, {.TeamId = OwnTeam()});
    if (!answer) co_return false;
    CheckinCache = answer->TeamCheckin;
    CheckinStage = answer->CheckinStageRewards;
    CheckinReward = answer->CheckinRewards;
    if (g_waiting > 0) co_return true;
    const int64_t day = CheckinCache->ResetTime;
    const CheckinTypes type = CheckinCache->CheckinType;
    if (!CanCheckIn()) Settle(day, CheckInItself, GetCheckInReward(type), type);
    for (int stage : CheckinCache->ClaimedStages) Settle(day, stage, GetRewardsByStagePoint(stage));
    co_return true;
}

// These two go on without their window: what the server has written down must be paid.

static Task<ServerAnswer<Granted>> CheckIn(Handle<GuildCheckInController> window, CheckinTypes type, int64_t day,
                                           std::vector<Reward> rewards) {
    const int price = type == CheckinTypes::CHECKIN_GEM ? Config<GuildConfig>().CheckInCostByGem : 0;
    if (!Profile<CurrencyProfile>()->CheckCurrencyNumById(CurrencyConfig::Gem, price, true))
        co_return GuildServer::Refused();
    Waiting waiting;
    Remember(day, CheckInItself);
    auto answer = co_await GuildServer::Ask(ServerHttpApi::TeamCheckin, {.TeamId = OwnTeam(), .CheckinType = type});
    if (answer.Error) co_return ServerAnswer<Granted>{.Error = answer.Error};
    if (window) window->CheckinCache = answer->TeamCheckin;
    co_return ServerAnswer<Granted>{.Result = Settle(day, CheckInItself, rewards, type)};
}
Task<ServerAnswer<Granted>> GuildCheckInController::SetGuildCheckIn(CheckinTypes checkinType) {
    return CheckIn(this, checkinType, CheckinCache ? CheckinCache->ResetTime : 0, GetCheckInReward(checkinType));
}

static Task<ServerAnswer<Granted>> ClaimStage(Handle<GuildCheckInController> window, int stagePoint, int64_t day,
                                              std::vector<Reward> rewards) {
    Waiting waiting;
    Remember(day, stagePoint);
    auto answer = co_await GuildServer::Ask(ServerHttpApi::ClaimTeamCheckinRewards,
                                            {.TeamId = OwnTeam(), .StageClaimed = stagePoint});
    if (answer.Error) co_return ServerAnswer<Granted>{.Error = answer.Error};
    if (window && window->CheckinCache) window->CheckinCache->ClaimedStages.push_back(stagePoint);
    co_return ServerAnswer<Granted>{.Result = Settle(day, stagePoint, rewards)};
}
Task<ServerAnswer<Granted>> GuildCheckInController::ClaimCheckinStageReward(int stagePoint) {
    return ClaimStage(this, stagePoint, CheckinCache ? CheckinCache->ResetTime : 0, GetRewardsByStagePoint(stagePoint));
}

bool GuildCheckInController::AnyRewardsCanClaim() const {
    if (!CheckinCache) return false;
    const std::vector<int>& claimed = CheckinCache->ClaimedStages;
    return CanCheckIn() || std::ranges::any_of(CheckinStage, [&](const CheckInStageReward& stage) {
               return stage.Stage <= CheckinCache->CheckinPoints &&
                      std::ranges::find(claimed, stage.Stage) == claimed.end();
           });
}

std::vector<Reward> GuildCheckInController::GetCheckInReward(CheckinTypes type) const {
    const auto way = static_cast<size_t>(type) - 1;
    return way < CheckinReward.size() ? CheckinReward[way] : RewardMap();
}
std::vector<Reward> GuildCheckInController::GetRewardsByStagePoint(int stagePoint) const {
    const int index = GetStageIndexByPoint(stagePoint);
    return index >= 0 ? CheckinStage[static_cast<size_t>(index)].Rewards : RewardMap();
}
int GuildCheckInController::GetStageIndexByPoint(int stagePoint) const {
    auto stage = std::ranges::find(CheckinStage, stagePoint, &CheckInStageReward::Stage);
    return stage == CheckinStage.end() ? -1 : static_cast<int>(stage - CheckinStage.begin());
}
GiftType GuildCheckInController::GetGiftAnimationTypeByPoint(int stagePoint) const {
    return static_cast<GiftType>(std::clamp(GetStageIndexByPoint(stagePoint), 1, 4));
}

Task<> GuildCheckInController::CheckRedPoint() {
    Handle<GuildInformationProfile> guild = Profile<GuildInformationProfile>();
    GuildCheckInController checkIn;
    const bool isKnown = co_await checkIn.GetGuildCheckInData();
    if (!guild) co_return;
    guild->GuildSignCanClaim = isKnown && checkIn.AnyRewardsCanClaim();
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_GuildCheckinCanClaim);
}

}  // namespace Game
