#include "Game/Guide/GuideDemoWindow.h"

namespace Game {

UI_CLASS(GuideDemoWindow);

}  // namespace Game
