// The game server's operations, with an operation for what it answers and one for a failure. Either may be left out.
#pragma once

#include <functional>

#include "Game/Server/DataModels/LevelRecord.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "Game/Server/DataModels/Result.h"

namespace Game::ServerHttpApi {

template <class Result>
using OnResult = std::function<void(const Result&)>;
using OnError = std::function<void(const ResultError&)>;

void UpdateLevelRecord(UpdateLevelRecordRequest request, OnResult<UpdateLevelRecordResult> onResult, OnError onError);
void SendAllStarRestaurantMessage(Game::SendAllStarRestaurantMessage request, OnResult<ResultEmpty> onResult,
                                  OnError onError);
void UpdateBackendStatistics(UpdateBackendStatisticsRequest request, OnResult<ResultEmpty> onResult, OnError onError);
void UpdateUserCurrencies(UpdateUserCurrenciesRequest request, OnResult<ResultEmpty> onResult, OnError onError);
void UpdateUserData(UpdateUserDataRequest request, OnResult<ResultEmpty> onResult, OnError onError);

}  // namespace Game::ServerHttpApi
