// The tournament from above: on the square each guild has a table, which grows with its points towards the sea. A
// finger follows it. At the own one sit the guild's people.
#pragma once

#include <vector>

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

struct LeaderboardTeamProfile;

class GuildTables : public UIComponent {
public:
    // The best first. How late it is: 0 at the event's beginning, 1 at its end.
    void Show(const std::vector<LeaderboardTeamProfile>& guilds, int own, int goal, float evening);
};

class GuildTable : public UIComponent {
public:
    void Show(const LeaderboardTeamProfile& guild, bool isOwn, float length);

private:
    void SeatMembers();
};

}  // namespace Game
