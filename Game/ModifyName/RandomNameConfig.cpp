/*
 * Draws a name at random from the English entry of the table, or gives an empty string when that
 * entry or its names are absent.
 */
#include "Game/ModifyName/RandomNameConfig.h"

#include <algorithm>

#include "Engine/Core/Random.h"

namespace Game {

REGISTER_CLASS(RandomNameConfig);

const RandomNameEntry* RandomNameConfig::QueryRandomNameEntry() const {
    auto found = std::ranges::find(AllEntries(), "English", &RandomNameEntry::Language);
    return found == AllEntries().end() ? nullptr : &*found;
}

std::string RandomNameConfig::QueryRandomName() const {
    const RandomNameEntry* entry = QueryRandomNameEntry();
    if (!entry || entry->Names.empty()) return {};
    // Relies on Range leaving out its upper bound, as the index size() would lie past the end.
    return entry->Names[static_cast<size_t>(Random::Shared().Range(0, static_cast<int>(entry->Names.size())))];
}

}  // namespace Game
