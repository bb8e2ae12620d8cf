#include "Game/Activity/EventWindow.h"
#include "Game/Activity/RemoveAd/RemoveAdWindow.h"

namespace Game {

REGISTER(EventWindow::Named("campaign_remove_ad", OpenWindow<RemoveAdWindow>));

}  // namespace Game
