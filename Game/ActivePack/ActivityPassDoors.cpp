#include "Game/ActivePack/ActivityPassWindow.h"
#include "Game/Activity/EventWindow.h"

namespace Game {

REGISTER(EventWindow::Named("activity_pass", OpenWindow<ActivityPassWindow>));

}  // namespace Game
