/*
 * Registers the guild window once for each of three pages, each time inside the test guild, with
 * the page's enum name as the label that tells the cases apart.
 */
#include "Game/Guild/GuildCenterWindow.h"
#include "Tests/Game/Guild/GuildLobby.h"
#include "Tests/Game/WindowCase.h"

namespace Game {

static WindowCase Page(GuildCenterPage page) {
    return {.Name = "GuildCenterWindow",
            .Record = GuildCenterWindowParameter{page},
            .World = InGuild,
            .Page = EnumName(page)};
}
REGISTER(Page(GuildCenterPage::GuildCenterPage));
REGISTER(Page(GuildCenterPage::GuildTaskPage));
REGISTER(Page(GuildCenterPage::GuildShopPage));

}  // namespace Game
