/*
 * Finds the special guests for what a level counts, and checks that the table names existing
 * customers.
 */
#include "Game/ServerEvent/ChampionRank/ChampionGuestConfig.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Restaurant/Model/CustomerConfig.h"

namespace Game {

REGISTER_CLASS(ChampionGuestConfig);

const std::vector<CustomerWeight>& ChampionGuestConfig::GuestsFor(LevelGoal goal) const {
    // Static, because a reference is returned and must outlive the call.
    static const std::vector<CustomerWeight> nobody;
    // The first row that lists the goal wins; a later one with the same goal is not reached.
    for (const ChampionGuestEntry& row : Entries)
        if (std::ranges::find(row.Goals, goal) != row.Goals.end()) return row.Guests;
    return nobody;
}

void ChampionGuestConfig::Check(TableCheck& check) const {
    for (const ChampionGuestEntry& row : Entries) {
        check.At(row);
        for (const CustomerWeight& guest : row.Guests) check.Needs<CustomerConfig>("Guests", guest.CustomerId);
    }
}

}  // namespace Game
