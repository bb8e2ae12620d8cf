// A cook's row on the duels' board, with the box that his place earns at the season's end. A touch tells
// what is in it (RestaurantPK_MainWindowShowRankReward).
//
// The player's own row also lies over the list. It first shows what he saw last time; from there it counts on.
#pragma once

#include "Engine/Core/Task.h"
#include "Game/Server/DataModels/Leaderboard.h"
#include "Game/ServerEvent/Ranking/RankRow.h"

namespace Game {

class ResPKRankItem : public RankRow {
public:
    ResPKRankItem() : RankRow({.Avatar = "GraphAvatar", .Trophy = "LoaderRank", .Whose = "DisplayType"}) {}
    Handle<UIObject> LoaderBox;

    void SetData(const UserLeaderboardEntry& player);
    void DisplaySpecifiedData(int rank, int score);  // instead of what it has
    void RefreshBoxStatus();
    int DisplayRank() const { return _displayRank; }  // from 1; 0: none
    int AuthenticRank() const { return Rank(); }
    int AuthenticScore() const { return _score; }

    Task<> PlayScoreChangeAnimation();
    Task<> PlayRankChangeAnimation();  // where it is
    // The place and its box, which are nobody's while rows are on their way.
    void SetRankDataUIAlpha(float alpha, float seconds);

protected:
    void Constructed() override;

private:
    void RefreshScoreAndRankUI();

    int _score = 0, _displayRank = 0, _displayScore = 0;
};

}  // namespace Game
