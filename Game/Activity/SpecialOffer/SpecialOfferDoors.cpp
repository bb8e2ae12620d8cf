/*
 * Ties each offer window to the rest of the game under its OfferName: how its event is read, how
 * its window opens, which activity stands for it, what happens when its pack is sold, and when the
 * town pops it up. The templates find the activity through that name, so all five entries of a
 * window meet in the same SpecialOfferActivity.
 */
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Activity/SpecialOffer/SpecialOfferActivity.h"
#include "Game/Activity/SpecialOffer/SpecialOfferWindow.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/Server/DataModels/Campaign.h"
#include "Game/Server/EventKind.h"

namespace Game {

template <class OfferWindow>
Handle<SpecialOfferActivity> Offer() {
    return SpecialOfferActivity::Of(OfferWindow::OfferName);
}
template <class OfferWindow>
bool IsDue() {
    return Offer<OfferWindow>()->CanAutoOpenWindow();
}
template <class OfferWindow>
void Mark(const PackOrder& order) {
    // An order may belong to an earlier event: one made for event 7 must not mark event 8 as
    // bought.
    if (order.EventId == Offer<OfferWindow>()->EventId()) Offer<OfferWindow>()->OnConverted();
}

REGISTER(EventKind::Named<CampaignConfig>(WeekendGiftWindow::OfferName));
REGISTER(EventWindow::Named(WeekendGiftWindow::OfferName, OpenWindowOnline<WeekendGiftWindow>));
REGISTER(GameActivity{Offer<WeekendGiftWindow>});
REGISTER(PackSold{WeekendGiftWindow::OfferName, Mark<WeekendGiftWindow>});
REGISTER(TownPopup::When<WeekendGiftWindow>(IsDue<WeekendGiftWindow>, 11));

REGISTER(EventKind::Named<CampaignConfig>(NewYearGiftWindow::OfferName));
REGISTER(EventWindow::Named(NewYearGiftWindow::OfferName, OpenWindowOnline<NewYearGiftWindow>));
REGISTER(GameActivity{Offer<NewYearGiftWindow>});
REGISTER(PackSold{NewYearGiftWindow::OfferName, Mark<NewYearGiftWindow>});
REGISTER(TownPopup::When<NewYearGiftWindow>(IsDue<NewYearGiftWindow>, 13));

}  // namespace Game
