#include "Game/Activity/EventWindow.h"
#include "Game/Activity/RizavEvir/RizavEvirMainWindow.h"
#include "Game/Activity/RizavEvir/RizavEvirPreviewWindow.h"
#include "Game/Server/DataModels/MiniGames.h"
#include "Game/Server/EventKind.h"

namespace Game {

static constexpr const char* Event = "general_rizav_evir";
REGISTER(EventKind::Named<RizavEvirConfig>(Event));
REGISTER(EventWindow::Named(Event, OpenWindow<RizavEvirMainWindow>));
REGISTER(EventWindow::Named(Event, OpenWindow<RizavEvirPreviewWindow>, EventWindow::Preview));

}  // namespace Game
