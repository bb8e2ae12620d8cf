// A duel against Rosa that is over and settled.
#pragma once

#include "Game/RestaurantPK/RestaurantPKEvent.h"
#include "Game/RestaurantPK/RestaurantPKManager.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"
#include "Game/Server/RealTime/SessionMessages.h"

namespace Game {

inline RestaurantPKRuntimeData& FinishDuel(const PlayerScore& self, const PlayerScore& opponent) {
    RestaurantPKManager::Instance().ResPKEvent().InitResultTestData(self.Score, opponent.Score);
    RestaurantPKRuntimeData& match = *RestaurantPKManager::Instance().RuntimeData();
    match.SelfPlayerScore = self;
    match.OpponentPlayerScore = opponent;
    MatchmakingPlayer& rosa = match.MatchmakingTicket->MatchmakingPlayers[1];
    rosa.UserId = "neighbour-Rosa";
    rosa.DisplayName = "Rosa";
    return match;
}

}  // namespace Game
