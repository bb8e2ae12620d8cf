#include "Game/Activity/EventWindow.h"
#include "Game/Activity/WelcomePack/WelcomePackWindow.h"
#include "Game/Server/EventKind.h"

namespace Game {

REGISTER(EventKind::Named("welcome_pack"));
REGISTER(EventWindow::Named("welcome_pack", OpenWindowOnline<WelcomePackWindow>));

}  // namespace Game
