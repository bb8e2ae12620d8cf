#include "Game/Activity/EventWindow.h"
#include "Game/Activity/VorazDiving/VorazDivingPreviewWindow.h"
#include "Game/Activity/VorazDiving/VorazDivingWindow.h"

namespace Game {

REGISTER(EventWindow{"voraz_diving", OpenWindow<VorazDivingWindow>});
REGISTER(EventWindow{"voraz_diving", OpenWindow<VorazDivingPreviewWindow>, EventWindow::Preview});

}  // namespace Game
