// How players come into a guild, wherever they look at one: at once, or by asking its leader. What doesn't work is told
// here, so whoever awaits an answer only shows what it changes.
#pragma once

#include "Engine/Core/Fields.h"
#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

struct TeamProfile;

// What the player is to a guild, or can become.
ENUM(PanelShowType, None, AsMember, AsLeader, ApplyJoin, Join, CancelApply)

// Who may join; guilds keep the name.
ENUM(GuildInfoLimitType, Open, Close)

namespace Joining {

bool IsOpen(const TeamProfile& guild);
bool MayJoin(const TeamProfile& guild);  // it has a free place and the player has come far enough; else he is told

Task<bool> Ask(int guildId);       // its leader
Task<bool> TakeBack(int guildId);  // what was asked
Task<bool> Join(int guildId);
// Says that it failed, unless the player is in a guild all the same: a leader has let her in meanwhile, or only the
// answer got lost. Then hers opens.
Task<> Explain(const char* sorry);
void ShowGuildAnew(float seconds = 0);  // in place of all guild windows: the player has joined or left one

}  // namespace Joining
}  // namespace Game
