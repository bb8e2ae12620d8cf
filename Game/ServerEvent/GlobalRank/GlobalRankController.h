// The best players of the world, or of the player's own country, by one of four figures. The player is always among them,
// with what he has now: at his place, or behind the last one.
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Engine/Core/Task.h"
#include "Game/Engine.h"
#include "Game/Server/DataModels/Leaderboard.h"

namespace Game {

ENUM(RankMethod, Stars, Levels, Achievements, Hearts)

class GlobalRankController : public Object {
public:
    static constexpr int MaxPullCount = 100, RankMethodCount = 4;

    GlobalRankController();

    // False: no answer, and what was known stays.
    Task<bool> PullRankDataByTypeInGlobal(RankMethod method) { return Pull(method, ""); }
    Task<bool> PullRankDataByTypeInLocal(RankMethod method) { return Pull(method, _countryCode); }

    const std::vector<UserLeaderboardEntry>& RankList() const { return _rankList; }  // the best first
    UserLeaderboardEntry PlayerInfo() const;
    int GetRankNum(const std::string& userId) const;  // from 1; -1 when he isn't there

    void ProcessResult(std::vector<UserLeaderboardEntry> players);

private:
    Task<bool> Pull(RankMethod method, std::string country);

    std::string _countryCode;
    RankMethod _currentMethod = RankMethod::Stars;
    std::vector<UserLeaderboardEntry> _rankList;
};

}  // namespace Game
