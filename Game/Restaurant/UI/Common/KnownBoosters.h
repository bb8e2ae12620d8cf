// What a player sees of all boosters: those he has unlocked, and the next one to look forward to.
#pragma once

#include <algorithm>

#include "Game/Common/Prop/ConsumablesConfig.h"

namespace Game {

// The rows stand in the order in which they are unlocked.
inline void KeepKnown(ConsumablesConfig::Rows& rows) {
    auto next = std::ranges::find_if_not(rows, &ConsumablesEntry::IsUnlocked);
    if (next != rows.end()) rows.erase(next + 1, rows.end());
}

}  // namespace Game
