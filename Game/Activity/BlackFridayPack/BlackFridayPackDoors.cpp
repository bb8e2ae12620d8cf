#include "Game/Activity/BlackFridayPack/BlackFridayPackWindow.h"
#include "Game/Activity/EventWindow.h"

namespace Game {

REGISTER(EventWindow::Named("campaign_black_friday", OpenWindowOnline<BlackFridayPackWindow>));

}  // namespace Game
