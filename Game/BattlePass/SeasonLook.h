// Each season may bring parts of windows of its own. What it doesn't bring looks as in every season.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

// The URL of "<item>_<season>" in the package, else of "<item>_Reusable".
std::string OfSeason(const std::string& package, const std::string& item);
// Fills a window with a panel of the season's own package, or of the one that all seasons share.
Task<Handle<UIComponent>> AddSeasonPanel(Handle<UIComponent> content, std::string panel);

}  // namespace Game
