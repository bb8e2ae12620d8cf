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

    TeamTournamentTypes EventGoal() const;
    bool IsCheckedNewEvent() const { return EventId != -1 && EventId != CheckedEventId; }  // it is new to the player

    CLASS(GuildTournamentProfile, ServerActivity, CheckedEventId, ClaimedStages)
};

}  // namespace Game
