#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/CustomGift/NewYearGiftWindow.h"
#include "Game/Activity/CustomGift/WeekendGiftWindow.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Activity/SpecialOffer/SpecialOfferActivity.h"

namespace Game {

REGISTER(EventWindow{"campaign_weekly", OpenWindowOnline<WeekendGiftWindow>});
REGISTER(EventWindow{"campaign_new_year", OpenWindowOnline<NewYearGiftWindow>});
REGISTER(GameActivity{[] { return SpecialOfferActivity::Of<WeekendGiftWindow>("campaign_weekly"); }});
REGISTER(GameActivity{[] { return SpecialOfferActivity::Of<NewYearGiftWindow>("campaign_new_year"); }});

}  // namespace Game
