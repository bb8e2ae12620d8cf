#include "Game/Restaurant/UI/GameWin/WorldBestPanel.h"

#include "Engine/Toolkit/UIPackage.h"

namespace Game {

UI_CLASS(WorldBestPanel);

}  // namespace Game
