#include "Game/ActivePack/ActivityPassWindow.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Server/DataModels/SeasonPass.h"
#include "Game/Server/EventKind.h"

namespace Game {

REGISTER(EventKind::Named<ActivityPassConfig>("activity_pass"));
REGISTER(EventWindow::Named("activity_pass", OpenWindow<ActivityPassWindow>));

}  // namespace Game
