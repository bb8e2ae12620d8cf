#include "Game/Guild/GuildCheckInController.h"

#include <algorithm>

#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/RewardTips/GiftType.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildServer.h"

namespace Game {

static int OwnTeam() {
    return GuildManager::Instance().TeamId();
}

Task<bool> GuildCheckInController::GetGuildCheckInData() {
    auto answer = co_await GuildServer::Ask(ServerHttpApi::GetTeamCheckin, {.TeamId = OwnTeam()});
    if (!answer) co_return false;
    CheckinCache = answer->TeamCheckin;
    CheckinStage = answer->CheckinStageRewards;
    CheckinReward = answer->CheckinRewards;
    co_return true;
}

Task<bool> GuildCheckInController::SetGuildCheckIn(CheckinTypes checkinType) {
    auto answer =
        co_await GuildServer::Ask(ServerHttpApi::TeamCheckin, {.TeamId = OwnTeam(), .CheckinType = checkinType});
    if (answer) CheckinCache = answer->TeamCheckin;
    co_return bool(answer);
}

Task<ServerAnswer<ResultEmpty>> GuildCheckInController::ClaimCheckinStageReward(int stagePoint) {
    auto answer = co_await GuildServer::Ask(ServerHttpApi::ClaimTeamCheckinRewards,
                                            {.TeamId = OwnTeam(), .StageClaimed = stagePoint});
    if (answer && CheckinCache) CheckinCache->ClaimedStages.push_back(stagePoint);
    co_return answer;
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

static Task<> LookForNews() {
    Handle<GuildInformationProfile> guild = Profile<GuildInformationProfile>();
    GuildCheckInController checkIn;
    const bool isKnown = co_await checkIn.GetGuildCheckInData();
    if (!guild) co_return;
    guild->GuildSignCanClaim = isKnown && checkIn.AnyRewardsCanClaim();
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_GuildCheckinCanClaim);
}
void GuildCheckInController::CheckRedPoint() {
    LookForNews().Detach();
}

}  // namespace Game
