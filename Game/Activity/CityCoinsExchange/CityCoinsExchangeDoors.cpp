/*
 * Registers the coin exchange as an activity, an event window, a popup and a step of the visit to
 * the town, each asking the profile for its state. The window opens only after CheckIsTimeOut,
 * which also clears a shop whose time is up.
 */
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/CityCoinsExchange/CityCoinsExchangeProfile.h"
#include "Game/Activity/CityCoinsExchange/CityCoinsExchangeWindow.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/MainTown/TownVisit.h"

namespace Game {

REGISTER(GameActivity{[] { return Profile<CityCoinsExchangeProfile>(); }});
REGISTER(EventWindow::Of<CityCoinsExchangeProfile>([] {
    if (!Profile<CityCoinsExchangeProfile>()->CheckIsTimeOut()) OpenWindow<CityCoinsExchangeWindow>();
}));
REGISTER(
    TownPopup::When<CityCoinsExchangeWindow>([] { return Profile<CityCoinsExchangeProfile>()->CanAutoOpenWindow(); },
                                             41, [] { Profile<CityCoinsExchangeProfile>()->SetOpened(); }));

static Task<> LookForTrader() {
    // Opens a shop that waits for this city. Update does its work at once, so the task returned
    // has nothing left to wait for.
    Profile<CityCoinsExchangeProfile>()->Update();
    return {};
}
REGISTER(TownVisit{TownVisit::Building, LookForTrader});

}  // namespace Game
