// What the game server keeps of a player for others to see.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Game/Server/DataModels/ClientRequest.h"

namespace Game {

struct StatisticUpdate {
    std::string StatisticName;
    int Value = 0;
    RECORD(StatisticUpdate, StatisticName, Value)
};

struct UpdateBackendStatisticsRequest : ClientRequest {
    std::vector<StatisticUpdate> Statistics;
    RECORD_FROM(UpdateBackendStatisticsRequest, ClientRequest, Statistics)
};

struct UpdateUserCurrenciesRequest : ClientRequest {
    int GemAmount = 0;
    int FashionCoinAmount = 0;
    RECORD_FROM(UpdateUserCurrenciesRequest, ClientRequest, GemAmount, FashionCoinAmount)
};

// "dressUps", "makeUps", "petId", "petDressUps", "avatarFrame", "activity"; lists are JSON texts.
struct UpdateUserDataRequest : ClientRequest {
    std::map<std::string, std::string> Data;
    RECORD_FROM(UpdateUserDataRequest, ClientRequest, Data)
};

}  // namespace Game
