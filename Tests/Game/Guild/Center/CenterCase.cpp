#include "Tests/Game/Guild/GuildLobby.h"
#include "Tests/Game/WindowCase.h"

namespace Game {
REGISTER(WindowCase{"GuildCenterWindow", {}, Place::Town, InGuild});
}  // namespace Game
