// What a guild's members tell each other, and what the server tells them there.
#pragma once

#include <string>

#include "Game/Server/DataModels/TeamMessage.h"

namespace GameServer {

struct Call;

constexpr int MaxHelp = 5;  // hearts for one request

// Everybody who listens hears it once it is written. A notice of the guild itself has no sender.
int Post(Call& call, int guild, const std::string& sender, Game::MsgTypes type, const Game::Json& content,
         const std::vector<Game::Reward>& gifts = {});
void TellChange(Call& call, int guild, const std::string& player, Game::MemberChangeEvent event);
void GiveHeart(Call& call, int guild, int request, const std::string& helper);
void HangUp(Call& call, const std::string& player);  // after he has heard the rest
void ForgetChat(Call& call, int guild);

}  // namespace GameServer
