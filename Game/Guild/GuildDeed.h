// What the player does in a guild, until Deed.h has it.
#pragma once

#include "Game/Common/Message/Deed.h"

namespace Game {

enum class GuildDeed {
    FinishedGuildTask,
    SpokeInGuild,
    AskedForHearts,
    HelpedGuildmate,
    LikedGuildNews,
    DonatedCoins,
    DonatedValuables,
    BoughtInGuildShop,
    GotGuildWelfare,
    CheckedInAtGuild,
    GatheredGuildExperience,
};
void Did(GuildDeed deed, const DeedDetails& details = {});

}  // namespace Game
