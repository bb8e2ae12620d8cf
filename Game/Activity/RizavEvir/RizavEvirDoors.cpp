#include "Game/Activity/EventWindow.h"
#include "Game/Activity/RizavEvir/RizavEvirMainWindow.h"
#include "Game/Activity/RizavEvir/RizavEvirPreviewWindow.h"

namespace Game {

REGISTER(EventWindow{"general_rizav_evir", OpenWindow<RizavEvirMainWindow>});
REGISTER(EventWindow{"general_rizav_evir", OpenWindow<RizavEvirPreviewWindow>, EventWindow::Preview});

}  // namespace Game
