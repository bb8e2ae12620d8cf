/*
 * Offers the consolation pack as a popup of the town, whenever the profile says that it may open.
 * Once the pack window is set up, the profile is marked as opened and saved, which keeps the popup
 * from coming again.
 */
#include "Game/Activity/FailGift/FailGiftWindow.h"

#include "Engine/Toolkit/UIPackage.h"
#include "Game/Activity/FailGift/FailGiftProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/Server/DataModels/Campaign.h"

namespace Game {

UI_CLASS(FailGiftWindow);

REGISTER(TownPopup::When<FailGiftWindow>([] { return Profile<FailGiftProfile>()->CanAutoOpenWindow(); }, 17));

Task<> FailGiftWindow::Initialize() {
    co_await PackWindow::Initialize();
    auto profile = Profile<FailGiftProfile>();
    // Being shown is what counts: the offer is used up even if the player closes it without
    // buying.
    profile->openedState = FailGiftOpenedState::Opened;
    profile->SaveToCache();
}

OfferedPack FailGiftWindow::Pack() const {
    auto profile = Profile<FailGiftProfile>();
    // A copy, made empty while there is no campaign, so the product id then falls back to the
    // fixed one.
    const CampaignConfig campaign = profile->Campaign() ? *profile->Campaign() : CampaignConfig{};
    return {.Order = {.ProductId = campaign.ProductId.empty() ? "cheer_up_offer_1" : campaign.ProductId,
                      .Offer = profile->ActivityName,
                      .Rewards = campaign.Rewards,
                      .Channel = ClassViewName},
            .Discount = campaign.Discount};
}

}  // namespace Game
