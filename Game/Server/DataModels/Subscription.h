// Membership cards and their daily rewards.
#pragma once

#include <string>
#include <vector>

#include "Engine/Data/DateTime.h"
#include "Game/Server/DataModels/ClientRequest.h"
#include "Game/Server/Http/ServerOperation.h"

namespace Game {

// Says Count where Reward says Amount, so neither can stand in for the other when the answer is
// read.
struct RewardInfo {
    int Id = 0;
    int Count = 0;
    RECORD(RewardInfo, Id, Count)
};

struct Subscription {
    std::string UserId;
    std::string Type;  // "WEEKLY" or "MONTHLY"
    DateTime CreatedAt;
    DateTime ValidUntil;
    bool IsValid = false;
    int SecondsUntilReward = 0;  // 0: it can be claimed
    int DaysRemaining = 0;
    std::vector<RewardInfo> Benefits;  // of each day
    RECORD(Subscription, UserId, Type, CreatedAt, ValidUntil, IsValid, SecondsUntilReward, DaysRemaining, Benefits)
};

struct GetUserSubscriptionsRequest : ClientRequest {
    RECORD_FROM(GetUserSubscriptionsRequest, ClientRequest)
};

struct GetUserSubscriptionsResult {
    std::vector<Subscription> Subscriptions;
    RECORD(GetUserSubscriptionsResult, Subscriptions)
};

// The card is picked by its kind, with the same text as Subscription::Type, since Subscription has
// no id of its own.
struct ClaimSubscriptionRewardsRequest : ClientRequest {
    std::string Type;
    RECORD_FROM(ClaimSubscriptionRewardsRequest, ClientRequest, Type)
};

// Has the shape of the answer to GetUserSubscriptions, so after a claim the game can take over the
// list without asking again.
struct ClaimSubscriptionRewardsResult : GetUserSubscriptionsResult {
    RECORD_FROM(ClaimSubscriptionRewardsResult, GetUserSubscriptionsResult)
};

namespace ServerHttpApi {
// Reading is a ServerQuestion, while claiming, which changes what the player has, is a
// ServerOperation. Each constant ties its path to its request and result types.
inline constexpr ServerQuestion<GetUserSubscriptionsRequest, GetUserSubscriptionsResult> GetUserSubscriptions{
    "/subscribe/GetUserSubscriptions"};
inline constexpr ServerOperation<ClaimSubscriptionRewardsRequest, ClaimSubscriptionRewardsResult>
    ClaimSubscriptionRewards{"/subscribe/ClaimSubscriptionRewards"};
}  // namespace ServerHttpApi

}  // namespace Game
