// The tournament in which guilds compete.
#pragma once

#include <vector>

#include "Game/Activity/BaseActivity.h"
#include "Game/Server/DataModels/TeamTournament.h"

namespace Game {

class GuildTournamentProfile : public ServerActivity {
public:
    int CheckedEventId = -1;  // the event that the player last looked at
    std::vector<int> ClaimedStages;
    int TotalScore = 0;
    int GroupLeague = 0;  // as the server counts leagues, from 1; 0: not known yet

    TeamTournamentTypes EventGoal() const;
    void OnChangeTeam() { Score = TotalScore = GroupLeague = 0; }  // the player's guild is another one
    bool IsCheckedNewEvent() const { return EventId != -1 && EventId != CheckedEventId; }  // it is new to the player

    CLASS(GuildTournamentProfile, ServerActivity, CheckedEventId, ClaimedStages, TotalScore, GroupLeague)
};

}  // namespace Game
