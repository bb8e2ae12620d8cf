// The large words of a duel: "COOK!", "VICTORY!" …
#pragma once

#include <string>

namespace Game {

// The one that is drawn for the player's language, "victory_Chinese", or else the one that takes its text from the
// table.
std::string DuelTitle(const std::string& package, const std::string& name);

}  // namespace Game
