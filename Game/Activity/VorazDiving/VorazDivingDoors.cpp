#include "Game/Activity/EventWindow.h"
#include "Game/Activity/VorazDiving/VorazDivingPreviewWindow.h"
#include "Game/Activity/VorazDiving/VorazDivingWindow.h"
#include "Game/Server/DataModels/MiniGames.h"
#include "Game/Server/EventKind.h"

namespace Game {

static constexpr const char* Event = "voraz_diving";
REGISTER(EventKind::Named<VorazDiving>(Event));
REGISTER(EventWindow::Named(Event, OpenWindow<VorazDivingWindow>));
REGISTER(EventWindow::Named(Event, OpenWindow<VorazDivingPreviewWindow>, EventWindow::Preview));

}  // namespace Game
