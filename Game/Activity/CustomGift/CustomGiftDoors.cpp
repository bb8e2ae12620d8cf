/*
 * Registers two campaigns, each as an event kind, a window to open and a menu activity. The
 * campaign's name ties the three together, so they share one constant; a name changed in just one
 * place would part the entry from its window.
 */
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/CustomGift/NewYearGiftWindow.h"
#include "Game/Activity/CustomGift/WeekendGiftWindow.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Activity/SpecialOffer/SpecialOfferActivity.h"
#include "Game/Server/DataModels/Campaign.h"
#include "Game/Server/EventKind.h"

namespace Game {

static constexpr const char *Weekly = "campaign_weekly", *NewYear = "campaign_new_year";

REGISTER(EventKind::Named<CampaignConfig>(Weekly));
REGISTER(EventKind::Named<CampaignConfig>(NewYear));
REGISTER(EventWindow::Named(Weekly, OpenWindowOnline<WeekendGiftWindow>));
REGISTER(EventWindow::Named(NewYear, OpenWindowOnline<NewYearGiftWindow>));
REGISTER(GameActivity{[] { return SpecialOfferActivity::Of<WeekendGiftWindow>(Weekly); }});
REGISTER(GameActivity{[] { return SpecialOfferActivity::Of<NewYearGiftWindow>(NewYear); }});

}  // namespace Game
