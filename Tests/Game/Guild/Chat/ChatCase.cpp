/*
 * Registers the guild window on its chat page, with the filled chat of InTalkingGuild as its
 * world.
 */
#include "Game/Guild/GuildCenterWindow.h"
#include "Tests/Game/Guild/Chat/GuildTalk.h"
#include "Tests/Game/WindowCase.h"

namespace Game {

REGISTER(WindowCase{.Name = "GuildCenterWindow",
                    .Record = GuildCenterWindowParameter{GuildCenterPage::GuildChatPage},
                    .World = InTalkingGuild,
                    .Page = "GuildChatPage"});

}  // namespace Game
