// The guild as the lobby's last answer described it. Its records are shared: whoever keeps one sees later changes.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Game/Server/DataModels/Team.h"

namespace Game {

class GuildDataCache {
public:
    explicit GuildDataCache(const GetTeamLobbyResult& answer);

    std::shared_ptr<MyTeamProfile> MyTeamInfo;  // none: the player has no guild, and no more than the two last lists
    std::optional<Game::TeamWeeklyRewards> TeamWeeklyRewards;
    std::optional<TeamCheckin> TeamDailyCheckin;
    std::vector<std::shared_ptr<TeamMemberProfile>> TeamMembers;
    std::vector<TeamMemberScore> TeamMemberLeagueScores;
    std::vector<std::shared_ptr<TeamProfile>> JoinableTeams, InvitingTeams;

    int TeamID() const { return MyTeamInfo ? MyTeamInfo->TeamId : -1; }
    std::shared_ptr<TeamMemberProfile> GetTeamMember(const std::string& userId) const;

    void UserJoinTeam(const TeamMemberProfile& newMember);
    void KitOutUser(const std::string& member);
    void UpdateTeamInfo(const TeamProfile& info);  // what its leader can edit
};

// Records of an answer as the guild's windows pass them on.
template <class T>
std::vector<std::shared_ptr<T>> Shared(const std::vector<T>& records) {
    std::vector<std::shared_ptr<T>> shared;
    for (const T& record : records) shared.push_back(std::make_shared<T>(record));
    return shared;
}

}  // namespace Game
