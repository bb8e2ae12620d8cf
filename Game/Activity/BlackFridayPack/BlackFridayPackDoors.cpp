#include "Game/Activity/BlackFridayPack/BlackFridayPackWindow.h"
#include "Game/Activity/EventWindow.h"

namespace Game {

REGISTER(EventWindow{"campaign_black_friday", OpenWindowOnline<BlackFridayPackWindow>});

}  // namespace Game
