// The guild's members by how much they have brought to the cupboard. The player's own row lies over the list: it begins
// where he last saw it.
#pragma once

#include "Engine/Core/Task.h"
#include "Game/Engine.h"
#include "Game/ServerEvent/Ranking/OwnRowPin.h"
#include "Game/ServerEvent/Ranking/RankRow.h"

namespace Game {

class GuildChestsLeaderboardItem : public RankRow {
public:
    GuildChestsLeaderboardItem() : RankRow({"LoaderAvatar", "LoaderRank", "IsSelf"}) {}
    void Initialize(const LeaderboardUserProfile& member, int rank, int score);
    void FadeRank(float alpha);
    void Arrive(int rank);
};

class GuildChestsLeaderboard : public UIComponent {
public:
    void Initialize();
    Task<> Shown(Callback countsGuild);  // shows what has changed since, the guild's score together with his own

private:
    Handle<GuildChestsLeaderboardItem> _ownRow;
    OwnRowPin _pin;
    bool _isMoving = false;
};

}  // namespace Game
