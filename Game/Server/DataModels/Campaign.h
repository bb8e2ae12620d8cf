// A pack at a reduced price, offered for a while.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/Prop/Reward.h"
#include "Game/Server/DataModels/ClientRequest.h"
#include "Game/Server/Http/ServerOperation.h"

namespace Game {

struct CampaignConfig {
    std::string ProductId;
    // A plain number beside the product: the rewards are listed in full and aren't derived from
    // it.
    float Discount = 0;
    std::vector<Reward> Rewards;
    RECORD(CampaignConfig, ProductId, Discount, Rewards)
};

struct GetCampaignProductRequest : ClientRequest {
    // The only field that a caller adds; version, platform and language come from the constructor
    // of ClientRequest.
    std::string CampaignName;
    RECORD_FROM(GetCampaignProductRequest, ClientRequest, CampaignName)
};

// Is itself a CampaignConfig, so code that takes one accepts the answer directly.
struct GetCampaignProductResult : CampaignConfig {
    RECORD_FROM(GetCampaignProductResult, CampaignConfig)
};

namespace ServerHttpApi {
inline constexpr ServerQuestion<GetCampaignProductRequest, GetCampaignProductResult> GetCampaignProduct{
    "/campaign/GetCampaignProduct"};
}  // namespace ServerHttpApi

}  // namespace Game
