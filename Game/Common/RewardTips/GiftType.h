// Which gift box plays when rewards are shown.
#pragma once

#include "Engine/Core/Fields.h"

namespace Game {

ENUM(GiftType, None, Green, Blue, Purple, Red)
ENUM(BoxRank, None, Rank1, Rank2, Rank3, Rank4, Rank5, Rank6, Rank7)
ENUM(BoxSkeletonType, None, Gift, TreasureBox, GuildChests, DizivezuveFun)

}  // namespace Game
