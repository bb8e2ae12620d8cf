/*
 * Each of these five calls takes its request and its two callbacks unnamed and passes nothing but
 * its own name to NotBuilt. Neither callback is kept or run here, so no caller may make its next
 * step wait for one of them.
 */
#include "Game/Server/ServerHttpApi.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

void ServerHttpApi::UpdateLevelRecord(UpdateLevelRecordRequest, OnResult<UpdateLevelRecordResult>, OnError) {
    NotBuilt("ServerHttpApi::UpdateLevelRecord");
}

void ServerHttpApi::SendAllStarRestaurantMessage(Game::SendAllStarRestaurantMessage, OnResult<ResultEmpty>, OnError) {
    NotBuilt("ServerHttpApi::SendAllStarRestaurantMessage");
}

void ServerHttpApi::UpdateBackendStatistics(UpdateBackendStatisticsRequest, OnResult<ResultEmpty>, OnError) {
    NotBuilt("ServerHttpApi::UpdateBackendStatistics");
}

void ServerHttpApi::UpdateUserCurrencies(UpdateUserCurrenciesRequest, OnResult<ResultEmpty>, OnError) {
    NotBuilt("ServerHttpApi::UpdateUserCurrencies");
}

void ServerHttpApi::UpdateUserData(UpdateUserDataRequest, OnResult<ResultEmpty>, OnError) {
    NotBuilt("ServerHttpApi::UpdateUserData");
}

}  // namespace Game
