// Marks the operations of features that don't exist yet. Callers go on as for a player who doesn't have the feature;
// `grep -rn 'NotBuilt(' Game` lists what is still owed. Whoever builds a feature removes its lines.
#pragma once

#include <string_view>

namespace Game {

// Logs one debug line per name and run: NotBuilt("ShopWindow::Open").
void NotBuilt(std::string_view operation);

}  // namespace Game
