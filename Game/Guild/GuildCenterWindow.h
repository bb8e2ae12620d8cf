// Everything about the player's guild, on several pages.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

ENUM(GuildCenterPage, GuildCenterPage, GuildTaskPage, GuildChatPage, GuildShopPage, GuildEventsPage, GuildActivityPage)

struct GuildCenterWindowParameter {
    GuildCenterPage DefaultPage = GuildCenterPage::GuildCenterPage;
};

class GuildCenterWindow : public UnbuiltWindow<GuildCenterWindowParameter> {
    WINDOW(GuildCenterWindow)
};

}  // namespace Game
