#include "Game/Activity/CustomGift/NewYearGiftWindow.h"
#include "Game/Activity/CustomGift/WeekendGiftWindow.h"
#include "Game/Activity/EventWindow.h"

namespace Game {

REGISTER(EventWindow{"campaign_weekly", OpenWindowOnline<WeekendGiftWindow>});
REGISTER(EventWindow{"campaign_new_year", OpenWindowOnline<NewYearGiftWindow>});

}  // namespace Game
