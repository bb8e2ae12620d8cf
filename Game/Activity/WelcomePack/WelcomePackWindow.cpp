/*
 * Fills the common pack window with the welcome offer and its rewards from the activity table. A
 * sale here is also recorded in the shop, while the profile listens for the shop's sale in return.
 */
#include "Game/Activity/WelcomePack/WelcomePackWindow.h"

#include "Game/Activity/ActivityConfig.h"
#include "Game/Activity/WelcomePack/WelcomePackProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/Shop/ShopCounter.h"
#include "Game/Common/GameComponent/Shop/ShopProfile.h"
#include "Game/Common/Persistence/GameSave.h"

namespace Game {

UI_CLASS(WelcomePackWindow);

Task<> WelcomePackWindow::Initialize() {
    // However the window was opened, CanAutoOpenWindow refuses from now on.
    Profile<WelcomePackProfile>()->ChangeAutoOpenWindow(false);
    return PackWindow::Initialize();
}

OfferedPack WelcomePackWindow::Pack() const {
    auto profile = Profile<WelcomePackProfile>();
    return {.Order = {.ProductId = "welcome_pack_2",
                      .Offer = profile->ActivityName,
                      .Rewards = GoodsOf(Config<ActivityConfig>().GetRewardsIdByActivityName(profile->ActivityName)),
                      .Channel = ClassViewName},
            .Discount = 0.9f,
            .End = profile->EndDateTime()};
}

// Nobody is welcomed twice: the shop has the same basket.
static void CloseShopsOffer(const PackOrder&) {
    Profile<ShopProfile>()->RecordFirstBuy(ShopCounter::WelcomePack);
}
// The name must equal the profile's ActivityName, which Pack puts into the order as its Offer.
REGISTER(PackSold{"welcome_pack", CloseShopsOffer});

}  // namespace Game
