/*
 * Turns taps into serving, refilling or throwing away. Tap and TapThroughDevice both end in
 * TryServe, which hands on a plate if there is one and otherwise asks for new food. A plate that
 * can't be served may lead to a delayed warning, which ForgetWarning cancels.
 */
#include "Game/Restaurant/RestaurantEntity/Base/PlaceTouch.h"

#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Utilities/Common.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/RestaurantEntity/Base/ContainerGroup.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"
#include "Game/Restaurant/ServingMessages.h"

namespace Game {

bool PlaceTouch::Tap(ProductContainer& place) {
    if (!place.IsActiveAndEnabled()) return false;
    place.PlayElasticAnimation();
    place.Sounds.Touch();
    const ContainerGroup& device = *place.ContainerGroup;
    const std::vector<int> here = place.Ingredients();
    // The place is served directly only if it holds the device's linked ingredients and at least
    // the linked number of pieces.
    if (IntakeRules::CheckLinkedIngredients(here, device._linkedSource, device.LinkedSourceFullMatch) &&
        static_cast<int>(here.size()) >= device._linkedSourceNum)
        return TryServe(place, true);
    if (!here.empty()) place.FailServeResponse.Raise();  // something else may show that it serves this place
    return false;
}

bool PlaceTouch::TapThroughDevice(ProductContainer& place, bool checkServeWrong) {
    if (!place.IsActiveAndEnabled()) return false;
    place.PlayElasticAnimation();
    place.Sounds.Touch();
    return TryServe(place, checkServeWrong);
}

bool PlaceTouch::TryServe(ProductContainer& place, bool checkServeWrong) {
    // A reserved place ignores the tap, unless the one that reserved it is its own _source.
    if (place.IsBeReserved() || (place.IsReserved() && place.ReservedSource != place._source)) return false;
    if (place.ProductHolder) {
        // A failed Serve raises FailServeResponse, whose listeners run before the plate is looked
        // at again, hence the second test.
        if (place.Serve() || (place.ProductHolder && place.ProductHolder->OnSingleTapped())) return true;
        if (checkServeWrong) CheckServeWrongDish(place);
        return false;
    }
    // Counts as a successful tap even if the refill brings nothing, since Refill reports no
    // result.
    if (place.TapToFill()) {
        place.Refill();
        return true;
    }
    place.EmptyServeResponse.Raise();
    return false;
}

bool PlaceTouch::Throw(ProductContainer& place) const {
    if (!place.IsActiveAndEnabled() || !CanThrow(place)) return false;
    Level()->ThrowProduct(&place);
    PlaySound(SoundEffect::Throw, {.AutoPause = false});  // it may have lost the level, which then stands still
    // Comes after the throwing, because a refill asks for food only when the place is empty.
    place.StartWork();
    place.DiscardResponse.Raise();
    return true;
}

// Burnt food and SingleCanThrow come before ThrowMustBurnt: with both flags set, a plate that
// isn't burnt can still go. Reserved places refuse in any case.
bool PlaceTouch::CanThrow(const ProductContainer& place) const {
    if (place.IsEmpty() || place.IsReserved() || place.IsBeReserved()) return false;
    if (place.IsBurnt() || SingleCanThrow) return true;
    if (ThrowMustBurnt) return false;
    return DiscardedIngredientCount == -1 ? !place.IsSingleFood()
                                          : place.ProductHolder->IsOverFoodCount(DiscardedIngredientCount);
}

// Applies only where the customers are the sole target and somebody is waiting.
bool PlaceTouch::CheckServeWrongDish(ProductContainer& place) {
    auto guests = place.Customers();
    if (!guests || !place.ProductHolder || !guests->HaveWaitingCustomer()) return false;
    if (Level()->CheckIgnoreServerWrongDish(place.DishId())) return false;
    // Further taps during the delay start no second warning, yet still report that one is on its
    // way.
    if (!_wrongDishTweener.IsActive())
        _wrongDishTweener = Common::DelayCallLinkObj(&place, 0.2f, [&place] { WarnOfWrongDish(place); });
    return true;
}

void PlaceTouch::WarnOfWrongDish(ProductContainer& place) {
    Handle<ProductHolder> plate = place.ProductHolder;
    // The plate is read when the delay is over, not at the tap, as it may have gone by then.
    if (!plate) return;
    LevelBuffData& buffs = Level()->LevelInfo()->LevelBuffs;
    // An enabled buff is spent in place of the message, and the plate is marked as if the
    // deduction had already been made and shown.
    if (!buffs.CheckBuffEnable(EffectType::ServeWrongDish)) {
        Messages().DispatchMessage(MessageKey::LevelManager_ServeWrongDish, plate, 1, place.Owner());
        return;
    }
    buffs.CostBuff(EffectType::ServeWrongDish, true);
    plate->HaveDeductedPoint = true;
    plate->HaveShowDeductedPoint = true;
    place.ShowEffect("Assets/Game/Effect/RestaurantEffect/prefab/ParkEffect/Effect_UI_NoServeWrongDish").Detach();
}

}  // namespace Game
