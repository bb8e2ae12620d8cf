/*
 * Copies the lobby's answer into shared records and then applies a member's joining or leaving and
 * an edit of the guild to those records. A null MyTeamInfo stands for a player without a guild,
 * and then joining and editing change nothing.
 */
#include "Game/Guild/GuildDataCache.h"

#include <algorithm>

namespace Game {

GuildDataCache::GuildDataCache(const GetTeamLobbyResult& answer)
    : JoinableTeams(Shared(answer.JoinableTeams)), InvitingTeams(Shared(answer.InvitingTeams)) {
    if (!answer.TeamLobby) return;
    const TeamLobby& lobby = *answer.TeamLobby;
    MyTeamInfo = std::make_shared<MyTeamProfile>(lobby.TeamProfile);
    TeamWeeklyRewards = lobby.TeamWeeklyRewards;
    TeamDailyCheckin = lobby.TeamCheckin;
    TeamMembers = Shared(lobby.TeamMembers);
    TeamMemberLeagueScores = lobby.TeamMemberLeagueScores;
}

std::shared_ptr<TeamMemberProfile> GuildDataCache::GetTeamMember(const std::string& userId) const {
    // The projection reaches UserId through the shared pointer, so the list must hold no null
    // entries.
    auto member = std::ranges::find(TeamMembers, userId, &TeamMemberProfile::UserId);
    return member == TeamMembers.end() ? nullptr : *member;
}

void GuildDataCache::UserJoinTeam(const TeamMemberProfile& newMember) {
    // A member who is already listed is not added again, so the same news may come twice.
    if (MyTeamInfo && !GetTeamMember(newMember.UserId))
        TeamMembers.push_back(std::make_shared<TeamMemberProfile>(newMember));
}

void GuildDataCache::KitOutUser(const std::string& member) {
    auto found = std::ranges::find(TeamMembers, member, &TeamMemberProfile::UserId);
    if (found != TeamMembers.end()) TeamMembers.erase(found);
}

void GuildDataCache::UpdateTeamInfo(const TeamProfile& info) {
    if (!MyTeamInfo) return;
    // Writes into the existing record instead of replacing it, so the TeamId stays.
    MyTeamInfo->Name = info.Name;
    MyTeamInfo->Description = info.Description;
    MyTeamInfo->Emblem = info.Emblem;
    MyTeamInfo->Requirement = info.Requirement;
    MyTeamInfo->Type = info.Type;
}

}  // namespace Game
