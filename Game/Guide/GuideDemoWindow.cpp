#include "Game/Guide/GuideDemoWindow.h"

#include "Engine/Toolkit/UIPackage.h"

namespace Game {

UI_CLASS(GuideDemoWindow);

}  // namespace Game
