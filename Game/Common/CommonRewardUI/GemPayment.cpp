/*
 * Checks whether the player can afford a price in gems, and runs a purchase whose payment is tied
 * to an icon animation. The flight's callbacks write into a small shared record, and the waiting
 * task polls it until the last gem is down. The flight starts without looking at the balance, so
 * callers check that first.
 */
#include "Game/Common/CommonRewardUI/GemPayment.h"

#include "Game/Audio/SEManager.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

constexpr int FlyingGems = 5;

static bool Buy(const GemPurchase& purchase) {
    return Sell({.Price = purchase.Price,
                 .Reason = {purchase.Channel, purchase.PropId, purchase.Count},
                 .Goods = {{purchase.PropId, purchase.Count}}})
        .has_value();
}

// A shop that can't open must not leave the player without an answer.
static Task<> OfferShop(int price) {
    co_await UIWindowHelper::OpenShopWindow();
    Profile<CurrencyProfile>()->CheckCurrencyNumById(CurrencyConfig::Gem, price, true);
}

bool HasGemsOrOpensShop(int price) {
    if (Profile<CurrencyProfile>()->CheckCurrencyNumById(CurrencyConfig::Gem, price)) return true;
    // The shop opens in a task of its own while the caller gets false at once and has to give up
    // its purchase.
    OfferShop(price).Detach();
    return false;
}

Task<bool> BuyWithFlyingGems(Handle<UIObject> source, Handle<UIObject> target, GemPurchase purchase) {
    struct Progress {
        bool IsBought = false, IsOver = false;
    };
    // Shared between this task and the callbacks, because the flight is detached and either side
    // may finish first.
    auto progress = std::make_shared<Progress>();
    IconFlyHelper::PlayIconFlyingAnim(source, target,
                                      {.IconData = CurrencyConfig::Gem,
                                       .FlyCount = FlyingGems,
                                       .Midpoint = IconFlySharedConsts::ConcaveCurveMidpoint,
                                       .TweenToScale = purchase.IconScale,
                                       .TrailingEffectColor = IconFlyTrailingColor::Blue,
                                       .EveryFlightEndCallBack =
                                           [target] {
                                               if (target) ToolkitUtils::DOShakeScale(target, 1.5f, 0.1f);
                                           },
                                       .FirstFlightEndCallBack =
                                           [target, progress, purchase] {
                                               PlaySound(SoundEffect::FlyGold1);
                                               // The target is tested first, so Buy isn't even
                                               // called once the button is gone. A sale that yields
                                               // no value leaves the result false as well.
                                               progress->IsBought = target && Buy(purchase);
                                           },
                                       .LastFlightEndCallBack = [progress] { progress->IsOver = true; }});
    // This waits for the last flight, not for the payment, so the caller goes on when the
    // animation is over.
    co_await While([progress] { return !progress->IsOver; });
    co_return progress->IsBought;
}

}  // namespace Game
