// Friends who have installed the game through a player's invitation.
#pragma once

#include <string>
#include <vector>

#include "Engine/Data/DateTime.h"
#include "Game/Server/DataModels/ClientRequest.h"
#include "Game/Server/Http/ServerOperation.h"

namespace Game {

// Carries two players: the inherited UserId and the one who has invited. Swapping them still
// compiles, as both are strings.
struct InstallReferralRequest : ClientRequest {
    std::string ReferrerId;  // who has invited
    RECORD_FROM(InstallReferralRequest, ClientRequest, ReferrerId)
};

struct InstallReferral {
    std::string ReferralId;  // who was invited
    std::string AvatarUrl;
    std::string DisplayName;
    DateTime InstallTime;
    // Kept for each friend, not for the list as a whole.
    bool RewardsClaimed = false;
    RECORD(InstallReferral, ReferralId, AvatarUrl, DisplayName, InstallTime, RewardsClaimed)
};

// Adds nothing: the inherited UserId tells whose friends are wanted.
struct GetInstallReferralsRequest : ClientRequest {
    RECORD_FROM(GetInstallReferralsRequest, ClientRequest)
};

struct GetInstallReferralsResult {
    std::vector<Game::InstallReferral> InstallReferrals;
    RECORD(GetInstallReferralsResult, InstallReferrals)
};

// Names one friend, so rewards for three friends take three requests.
struct ClaimReferralRewardsRequest : ClientRequest {
    std::string ReferralId;
    RECORD_FROM(ClaimReferralRewardsRequest, ClientRequest, ReferralId)
};

namespace ServerHttpApi {
// Shares its name with the record, which has to be written Game::InstallReferral within this
// namespace.
inline constexpr ServerOperation<InstallReferralRequest, ResultEmpty> InstallReferral{
    "/install-referral/InstallReferral"};
inline constexpr ServerQuestion<GetInstallReferralsRequest, GetInstallReferralsResult> GetInstallReferrals{
    "/install-referral/GetInstallReferrals"};
// The answer is empty, so a list fetched earlier still says RewardsClaimed = false until somebody
// updates it.
inline constexpr ServerOperation<ClaimReferralRewardsRequest, ResultEmpty> ClaimReferralRewards{
    "/install-referral/ClaimReferralRewards"};
}  // namespace ServerHttpApi

}  // namespace Game
