#include "Game/Activity/EventWindow.h"
#include "Game/Activity/GuildPayGift/GuildPayGiftWindow.h"

namespace Game {

REGISTER(EventWindow{"campaign_guild_gift", OpenWindowOnline<GuildPayGiftWindow>});

}  // namespace Game
