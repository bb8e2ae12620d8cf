// How the player hears of the fashion sale.
#include "Game/Activity/ActivityManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/FashionSale/FashionSalePreviewWindow.h"
#include "Game/FashionSale/FashionSaleProfile.h"
#include "Game/MainTown/TownPopups.h"

namespace Game {

REGISTER(GameActivity{[] { return Profile<FashionSaleProfile>(); }});
REGISTER(TownPopup::When<FashionSalePreviewWindow>(
    [] { return Profile<FashionSaleProfile>()->CheckAutoOpenPreviewWindow(); }, 19));

}  // namespace Game
