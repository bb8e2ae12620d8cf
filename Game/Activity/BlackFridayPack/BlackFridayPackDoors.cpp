#include "Game/Activity/BlackFridayPack/BlackFridayPackWindow.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Server/DataModels/Campaign.h"
#include "Game/Server/EventKind.h"

namespace Game {

REGISTER(EventKind::Named<CampaignConfig>("campaign_black_friday"));
REGISTER(EventWindow::Named("campaign_black_friday", OpenWindowOnline<BlackFridayPackWindow>));

}  // namespace Game
