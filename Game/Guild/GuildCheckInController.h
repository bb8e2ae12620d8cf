// The guild's daily check-in: each member adds points, and each stage that they reach together pays every member once.
#pragma once

#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/Engine.h"
#include "Game/Server/DataModels/Team.h"

namespace Game {

enum class GiftType : int;

class GuildCheckInController : public Object {
public:
    std::optional<TeamCheckin> CheckinCache;       // these three are empty until the server has answered
    std::vector<CheckInStageReward> CheckinStage;  // by their points
    std::vector<RewardMap> CheckinReward;          // of each way to check in, see GetCheckInReward

    Task<bool> GetGuildCheckInData();
    // Both pay at once what they bring, and the check-in for gems takes them when the server has agreed. If its answer
    // never arrives, the next look does that.
    Task<ServerAnswer<Granted>> SetGuildCheckIn(CheckinTypes checkinType);
    Task<ServerAnswer<Granted>> ClaimCheckinStageReward(int stagePoint);

    bool CanCheckIn() const { return CheckinCache && CheckinCache->CanCheckin; }
    bool AnyRewardsCanClaim() const;  // or the player can check in
    std::vector<Reward> GetCheckInReward(CheckinTypes type) const;
    std::vector<Reward> GetRewardsByStagePoint(int stagePoint) const;
    int GetStageIndexByPoint(int stagePoint) const;  // -1: no such stage
    GiftType GetGiftAnimationTypeByPoint(int stagePoint) const;

    static Task<> CheckRedPoint();  // asks the server whether something waits; the badges hear of the answer
};

}  // namespace Game
