// Each season may bring parts of windows of its own. What it doesn't bring looks as in every season.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

// The URL of "<item>_<season>" in the package, else of "<item>_Reusable".
std::string OfSeason(const std::string& package, const std::string& item);
// The URL of the item in the season's own package, else in the one that all seasons share.
std::string SeasonItem(const std::string& item);
// Such an item. Its loaders show what the season has under their names.
Handle<UIComponent> CreateSeasonPart(const std::string& item);
// Loads both packages and fills a window with a panel of theirs.
Task<Handle<UIComponent>> AddSeasonPanel(Handle<UIComponent> content, std::string panel);

}  // namespace Game
