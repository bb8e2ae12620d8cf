// The packages with the album's icons. They stay for the next visit while they are few.
#pragma once

#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game::AlbumIconHelp {

inline constexpr int CityIconIdAddedValue = 4600000;  // a city's icon has the id of the city and this

Task<> LoadPackage(std::vector<int> ids);
void CheckReleasePackage();
void ClearLoadedPackageName();

}  // namespace Game::AlbumIconHelp
