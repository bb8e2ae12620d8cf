#include "Game/Activity/EventWindow.h"
#include "Game/Activity/WelcomePack/WelcomePackWindow.h"

namespace Game {

REGISTER(EventWindow::Named("welcome_pack", OpenWindowOnline<WelcomePackWindow>));

}  // namespace Game
