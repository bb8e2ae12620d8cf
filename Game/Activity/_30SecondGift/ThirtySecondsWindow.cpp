/*
 * Ties the offer to the town and shows it as a pack with a countdown. A visit to the town triggers
 * the activity, the popup's condition asks whether the window may open, and Initialize reports the
 * showing. A pack sold under the offer's name is reported back as a purchase, which starts the
 * long pause.
 */
#include "Game/Activity/_30SecondGift/ThirtySecondsWindow.h"

#include <cmath>

#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIImage.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Activity/_30SecondGift/ThirtySecondsSpecialOfferActivity.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/MainTown/TownVisit.h"
#include "Game/Server/DataModels/Campaign.h"

namespace Game {

UI_CLASS(ThirtySecondsWindow);

using Offer = ThirtySecondsSpecialOfferActivity;
REGISTER(TownPopup::When<ThirtySecondsWindow>([] { return Offer::Instance().CanAutoOpenWindow(); }, 18));
REGISTER(PackSold{Offer::Name, [](const PackOrder&) { Offer::Instance().OnConverted(); }});

static Task<> LookForOffer() {
    Offer::Instance().TriggerActivity();
    return {};
}
REGISTER(TownVisit{TownVisit::Building, LookForOffer});

Task<> ThirtySecondsWindow::Initialize() {
    constexpr float Seconds = 30;
    co_await PackWindow::Initialize();
    // This clears the trigger, so the popup's condition is false again until a later visit
    // triggers the offer anew.
    Offer::Instance().OnWindowOpened();
    auto root = Content()->Need<UIComponent>("RootNode");
    auto time = root->Need("TimerText");
    auto bar = root->Need<UIImage>("Progress");
    // The bar moves with each update, but the text changes once a second; shown keeps the last
    // number written between the calls.
    Tween::FromTo<float>(*this, Seconds, 0, Seconds, [time, bar, shown = -1](float left) mutable {
        bar->SetFillAmount(left / Seconds);
        // Rounded up, so 29.4 seconds left still read 30, and 0 appears only at the very end.
        const int whole = static_cast<int>(std::ceil(left));
        // Stores the new number and compares the old one in a single step. The initial -1 matches
        // no second, so the first call always writes.
        if (std::exchange(shown, whole) == whole) return;
        time->SetText(Format("{0:00}", whole));
        Tween::FromTo<float>(*time, 1.2f, 1, 0.9f, [time](float scale) { time->SetScale(scale); });
    }).SetEase(Ease::Linear);
}

// Reads the cached campaign on each call. If it is gone, the pack has an empty ProductId.
OfferedPack ThirtySecondsWindow::Pack() const {
    const CampaignConfig config = Offer::Instance().Config().value_or(CampaignConfig{});
    return {.Order = {.ProductId = config.ProductId,
                      .Offer = Offer::Name,
                      .Rewards = config.Rewards,
                      .Channel = ClassViewName},
            .Discount = config.Discount};
}

}  // namespace Game
