#include "Game/Activity/EventWindow.h"
#include "Game/Activity/RizavEvir/RizavEvirMainWindow.h"
#include "Game/Activity/RizavEvir/RizavEvirPreviewWindow.h"

namespace Game {

static constexpr const char* Event = "general_rizav_evir";
REGISTER(EventWindow::Named(Event, OpenWindow<RizavEvirMainWindow>));
REGISTER(EventWindow::Named(Event, OpenWindow<RizavEvirPreviewWindow>, EventWindow::Preview));

}  // namespace Game
