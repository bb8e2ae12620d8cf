// The town's own cooks in guilds: six are theirs, and some join whoever founds one. They come by once a day, write
// their one line, give hearts and bring two thirds of what a guild can reach; the rest takes people.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Game/Server/DataModels/Team.h"

namespace GameServer {

class Database;
struct Call;
struct EventRun;

void FoundTownGuilds(Database& data);  // when a server begins
void SendCompanions(Call& call, int guild);
void Greet(Call& call, int guild);                              // somebody has come
void AskCooks(Call& call, int guild, int request);              // for hearts; they come one after the other
void LetThank(Call& call, int guild, const std::string& cook);  // for one

// What each has done by now for a common goal.
std::vector<Game::TeamMemberScore> CookScores(Call& call, int guild, const EventRun& run, int goal);
// How far their own guilds are in a tournament when they cook alone. In higher leagues they try harder.
std::map<int, int> TownScores(Call& call, const EventRun& run, int goal, int league);

}  // namespace GameServer
