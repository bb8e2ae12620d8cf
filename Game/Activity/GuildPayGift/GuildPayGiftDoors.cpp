/*
 * Lets the event name "campaign_guild_gift" open the GuildPayGiftWindow.
 */
#include "Game/Activity/EventWindow.h"
#include "Game/Activity/GuildPayGift/GuildPayGiftWindow.h"

namespace Game {

REGISTER(EventWindow::Named("campaign_guild_gift", OpenWindowOnline<GuildPayGiftWindow>));

}  // namespace Game
