/*
 * Loads the state of the check-in, sends check-ins and stage claims to the server, and works out
 * whether anything waits for the player. GetGuildCheckInData fills the three caches that the other
 * methods read, so it has to succeed before a check-in or a claim, or their rewards are looked up
 * in empty lists. The requests run in free functions that hold the controller by a handle and
 * update its cache only if it still exists.
 */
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
// Both requests below use this channel, but only the check-in gives a Count. A count above 0
// therefore tells it from a stage claim, which must not be reported as a check-in.
REGISTER(ClaimSettled{Channel, [](int points) {
                          if (points > 0) Did(Deed::CheckedInAtGuild, {.Count = points});
                      }});

Task<bool> GuildCheckInController::GetGuildCheckInData() {
    // Claims whose answer never arrived are looked at first, so the state fetched next comes after
    // them.
    co_await Claims::Look();
    auto answer = co_await GuildServer::Ask(ServerHttpApi::GetTeamCheckin, {.TeamId = OwnTeam()});
    if (!answer) co_return false;
    CheckinCache = answer->TeamCheckin;
    CheckinStage = answer->CheckinStageRewards;
    CheckinReward = answer->CheckinRewards;
    co_return true;
}

// These two go on without their window: what the server has written down must be paid.

static Task<ServerAnswer<Granted>> CheckIn(Handle<GuildCheckInController> window, CheckinTypes type,
                                           std::vector<Reward> rewards) {
    const int price = type == CheckinTypes::CHECKIN_GEM ? Config<GuildConfig>().CheckInCostByGem : 0;
    if (!Profile<CurrencyProfile>()->CheckCurrencyNumById(CurrencyConfig::Gem, price, true))
        co_return GuildServer::Refused();
    const auto hello = co_await GuildServer::AskFor(
        {.Brings = std::move(rewards), .Gems = price, .Channel = Channel, .Count = static_cast<int>(type)},
        ServerHttpApi::TeamCheckin, {.TeamId = OwnTeam(), .CheckinType = type});
    if (hello.Answer && window) window->CheckinCache = hello.Answer->TeamCheckin;
    co_return hello.Paid();
}
// Not a coroutine itself: the rewards are read from the cache right here, while the controller
// surely exists, and handed over by value.
Task<ServerAnswer<Granted>> GuildCheckInController::SetGuildCheckIn(CheckinTypes checkinType) {
    return CheckIn(this, checkinType, GetCheckInReward(checkinType));
}

static Task<ServerAnswer<Granted>> ClaimStage(Handle<GuildCheckInController> window, int stagePoint,
                                              std::vector<Reward> rewards) {
    const auto gift = co_await GuildServer::AskFor({.Brings = std::move(rewards), .Channel = Channel},
                                                   ServerHttpApi::ClaimTeamCheckinRewards,
                                                   {.TeamId = OwnTeam(), .StageClaimed = stagePoint});
    // Noted here as well, so AnyRewardsCanClaim stops counting this stage without another question
    // to the server.
    if (gift.Answer && window && window->CheckinCache) window->CheckinCache->ClaimedStages.push_back(stagePoint);
    co_return gift.Paid();
}
Task<ServerAnswer<Granted>> GuildCheckInController::ClaimCheckinStageReward(int stagePoint) {
    return ClaimStage(this, stagePoint, GetRewardsByStagePoint(stagePoint));
}

bool GuildCheckInController::AnyRewardsCanClaim() const {
    if (!CheckinCache) return false;
    const std::vector<int>& claimed = CheckinCache->ClaimedStages;
    // With 30 points, stages at 10, 20 and 50 and only 10 claimed, the stage at 20 makes this
    // true.
    return CanCheckIn() || std::ranges::any_of(CheckinStage, [&](const CheckInStageReward& stage) {
               return stage.Stage <= CheckinCache->CheckinPoints &&
                      std::ranges::find(claimed, stage.Stage) == claimed.end();
           });
}

std::vector<Reward> GuildCheckInController::GetCheckInReward(CheckinTypes type) const {
    // The ways count from 1 and the list from 0. A type of 0 wraps round to the largest size_t,
    // fails the test below and brings nothing.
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
    // The index counts from 0, and -1 stands for an unknown stage, so -1, 0 and 1 all give 1, 2
    // gives 2, and 4 or more give 4.
    return static_cast<GiftType>(std::clamp(GetStageIndexByPoint(stagePoint), 1, 4));
}

Task<> GuildCheckInController::CheckRedPoint() {
    Handle<GuildInformationProfile> guild = Profile<GuildInformationProfile>();
    GuildCheckInController checkIn;
    const bool isKnown = co_await checkIn.GetGuildCheckInData();
    // The profile may have gone during the wait. Without an answer the flag becomes false, and it
    // is set before the badges are told, so they read the new value.
    if (!guild) co_return;
    guild->GuildSignCanClaim = isKnown && checkIn.AnyRewardsCanClaim();
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_GuildCheckinCanClaim);
}

}  // namespace Game
