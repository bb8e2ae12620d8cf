/*
 * Turns the current event of an offer into the pack that PackWindow shows and sells; each window
 * only says which offer is its own.
 */
#include "Game/Activity/SpecialOffer/SpecialOfferWindow.h"

#include "Engine/Toolkit/UIPackage.h"
#include "Game/Activity/SpecialOffer/SpecialOfferActivity.h"
#include "Game/Server/DataModels/Campaign.h"

namespace Game {

UI_CLASS(WeekendGiftWindow);
UI_CLASS(NewYearGiftWindow);

Handle<SpecialOfferActivity> WeekendGiftWindow::Offer() const {
    return SpecialOfferActivity::Of(OfferName);
}
Handle<SpecialOfferActivity> NewYearGiftWindow::Offer() const {
    return SpecialOfferActivity::Of(OfferName);
}

OfferedPack SpecialOfferWindow::Pack() const {
    Handle<SpecialOfferActivity> offer = Offer();
    // Without an event the pack is empty, with event id -1.
    const CampaignConfig config = offer->Config().value_or(CampaignConfig{});
    return {.Order = {.ProductId = config.ProductId,
                      .Offer = offer->GetActivityName(),
                      .Rewards = config.Rewards,
                      .Channel = ViewName(),
                      .EventId = offer->EventId()},
            .Discount = config.Discount,
            .End = offer->EndDateTime()};
}

void SpecialOfferWindow::OnShown() {
    PackWindow::OnShown();
    // Marked only when shown, so a window that never appeared can still open by itself later.
    Offer()->OnSeen();
}

}  // namespace Game
