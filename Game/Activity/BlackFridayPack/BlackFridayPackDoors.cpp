/*
 * Hooks the pack into the game's registries: its event kind and server config, its window, the
 * activity, its popup in town and what happens on a sale. The lambdas look the profile up when
 * they run, not when they are registered.
 */
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/BlackFridayPack/BlackFridayPackProfile.h"
#include "Game/Activity/BlackFridayPack/BlackFridayPackWindow.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/Server/DataModels/Campaign.h"
#include "Game/Server/EventKind.h"

namespace Game {

REGISTER(EventKind::Of<BlackFridayPackProfile, CampaignConfig>());
REGISTER(EventWindow::Of<BlackFridayPackProfile>(OpenWindowOnline<BlackFridayPackWindow>));
REGISTER(GameActivity{[] { return Profile<BlackFridayPackProfile>(); }});
REGISTER(TownPopup::When<BlackFridayPackWindow>([] { return Profile<BlackFridayPackProfile>()->CanAutoOpenWindow(); },
                                                12));
REGISTER(PackSold{"campaign_black_friday", [](const PackOrder& order) {
                      auto profile = Profile<BlackFridayPackProfile>();
                      // An order placed under an earlier event must not mark the current pack as
                      // bought.
                      if (order.EventId != profile->EventId) return;
                      profile->HaveBought = true;
                      profile->SaveToCache();
                  }});

}  // namespace Game
