/*
 * Asks the game server for one named campaign on behalf of the current player, and gives nothing
 * when no server is there or the answer is empty.
 */
#include "Game/Activity/SpecialOffer/Campaigns.h"

#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Server/DataModels/Campaign.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

// The name comes by value, so the coroutine owns its text from the start.
Task<std::optional<CampaignConfig>> AskForCampaign(std::string name) {
    if (!ServerExchange::HasServer()) co_return std::nullopt;
    GetCampaignProductRequest request;
    request.UserId = LoginUtils::GetBackendId();
    request.CountryCode = Profile<PlayerProfile>()->CountryCode;
    request.CampaignName = std::move(name);
    auto answer = co_await ServerHttpApi::GetCampaignProduct(request);
    if (!answer) co_return std::nullopt;
    co_return *answer;
}

}  // namespace Game
