/*
 * Fills the pack window from the saved profile and, once it is shown, saves that it has been
 * opened, which ends its opening by itself.
 */
#include "Game/Activity/BlackFridayPack/BlackFridayPackWindow.h"

#include "Engine/Toolkit/UIPackage.h"
#include "Game/Activity/BlackFridayPack/BlackFridayPackProfile.h"
#include "Game/Common/Persistence/GameSave.h"

namespace Game {

UI_CLASS(BlackFridayPackWindow);

OfferedPack BlackFridayPackWindow::Pack() const {
    auto profile = Profile<BlackFridayPackProfile>();
    // The event id travels with the order; the handler of the sale compares it with the profile's
    // before it marks the pack as bought.
    return {.Order = {.ProductId = profile->ProductId,
                      .Offer = profile->ActivityName,
                      .Rewards = profile->Rewards,
                      .Channel = ClassViewName,
                      .EventId = profile->EventId},
            .Discount = profile->Discount,
            .End = profile->EndDateTime()};
}

void BlackFridayPackWindow::OnShown() {
    PackWindow::OnShown();
    auto profile = Profile<BlackFridayPackProfile>();
    profile->HaveOpenedFirst = FirstOpenStatus::Opened;
    profile->SaveToCache();
}

}  // namespace Game
