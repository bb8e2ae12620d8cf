// The duels' season: who has which rating. A match that this server has led to its end changes the ratings here; the
// game works out its player's own, too, and only confirms it. Who leaves earlier says himself that he has lost, and
// nobody gets a higher rating than his matches allow. The town's cooks stand among the players.
#pragma once

#include <string>
#include <vector>

#include "Game/RestaurantPK/DuelTypes.h"
#include "Game/Server/DataModels/Matchmaking.h"

namespace GameServer {

struct Call;
struct Neighbour;

struct DuelSeason {
    int Id = 0;         // 0: there is none, and ratings stay as they are
    double Passed = 0;  // 0 to 1

    static DuelSeason Now(const Call& call);
    int RatingOf(const Neighbour& cook) const;
    const Neighbour& CookNear(int rating) const;
    // Ranks count from 0; -1 without a match.
    Game::UserRankData RankOf(Call& call, const std::string& player) const;
    // A match has ended so for him.
    void Settle(Call& call, const std::string& player, int opponentRating, Game::RestaurantPKResult result) const;
};

// Nobody has shown him yet where that season has left him.
bool AwaitsDuelPrize(Call& call, int season);

}  // namespace GameServer
