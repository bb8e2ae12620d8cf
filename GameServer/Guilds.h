// Guilds, which the wire calls teams: who is in one, who leads it, and what its members reach together.
#pragma once

#include <string>
#include <vector>

#include "Game/Server/DataModels/Team.h"
#include "GameServer/Days.h"
#include "GameServer/Neighbours.h"

namespace GameServer {

struct Call;

// What a designer decides; Guilds.txt holds it.
struct GuildRules {
    int MaxSize = 0;
    std::vector<int> Levels;  // the experience that each takes
    Game::RewardMap LevelGift;
    std::vector<Game::RewardMap> WeeklyRewards;   // by the guild's level
    std::vector<Game::RewardMap> CheckinRewards;  // by its type
    std::vector<Game::CheckInStageReward> CheckinStages;
    std::vector<std::string> Companions;
    std::string Thanks;
    RECORD(GuildRules, MaxSize, Levels, LevelGift, WeeklyRewards, CheckinRewards, CheckinStages, Companions, Thanks)

    int LevelOf(int xp) const;
    int NextLevel(int level) const;  // the experience that the next one takes; 0: there is none
};
const GuildRules& Rules();

// A guild of the town's own cooks, the first of whom leads it.
struct TownGuild {
    Translated Name, Motto;
    Game::TeamEmblem Emblem;
    std::vector<std::string> Cooks;
    int Xp = 0, League = 1, Requirement = 0;
    double Strength = 0;  // 1: alone they would reach a tournament's last stage
    RECORD(TownGuild, Name, Motto, Emblem, Cooks, Xp, League, Requirement, Strength)
};
const std::vector<TownGuild>& TownGuilds();
const TownGuild* FindTownGuild(const std::string& leader);

int GuildOf(Call& call, const std::string& player);  // 0: he has none

// The caller's own guild. Refuses who has none, or names another one; a game that doesn't know its guild yet names
// none.
int OwnGuild(Call& call, int named);
int LedGuild(Call& call, int named);  // refuses everybody but its leader

Game::MyTeamProfile ReadGuild(Call& call, int guild);
std::vector<Game::TeamMemberProfile> ReadMembers(Call& call, int guild);
bool HasSeat(Call& call, int guild, const std::string& player);

void Enter(Call& call, int guild, const std::string& player);
void CountActivity(Call& call, int guild, const std::string& player,
                   int points);                       // this week's; guilds are ranked by it
void CountExperience(Call& call, int guild, int xp);  // and tells the chat of a new level

// What one player writes and others read. It is kept as typed, and the game shows it without markup.
void RefuseUnreadable(const std::string& text, size_t mostBytes);

}  // namespace GameServer
