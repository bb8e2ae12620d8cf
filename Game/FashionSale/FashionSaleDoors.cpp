// How the player hears of the fashion sale.
#include "Game/Activity/ActivityManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/FashionSale/FashionSalePreviewWindow.h"
#include "Game/FashionSale/FashionSaleProfile.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/Server/DataModels/Offers.h"
#include "Game/Server/EventKind.h"

namespace Game {

REGISTER(EventKind::Of<FashionSaleProfile, FashionSaleConfig>());
// The profile is looked up inside the function, whenever it is asked for, and not while this
// registration runs.
REGISTER(GameActivity{[] { return Profile<FashionSaleProfile>(); }});
// The same profile is told by the window's Initialize that the preview was shown.
REGISTER(TownPopup::When<FashionSalePreviewWindow>(
    [] { return Profile<FashionSaleProfile>()->CheckAutoOpenPreviewWindow(); }, 19));

}  // namespace Game
