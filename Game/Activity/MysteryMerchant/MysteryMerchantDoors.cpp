/*
 * Ties the event name campaign_mystery_merchant to the merchant's window, opened through
 * OpenWindowOnline.
 */
#include "Game/Activity/EventWindow.h"
#include "Game/Activity/MysteryMerchant/MysteryMerchantWindow.h"

namespace Game {

REGISTER(EventWindow::Named("campaign_mystery_merchant", OpenWindowOnline<MysteryMerchantWindow>));

}  // namespace Game
