#include "Game/Restaurant/RestaurantEntity/DeviceTrigger.h"

#include "Game/Common/Utilities/ListExtensions.h"

namespace Game {

REGISTER_CLASS(DeviceTrigger);

bool DeviceTrigger::OnSingleTapped() {
    PlaySound(SoundEffectTypeExtensions::Convert2SoundEffect(TouchSound));
    for (const ProductGroup& group : ProductContainers) {
        bool hasServed = false;
        for (const auto& place : group.productItems) {
            if (!place->IsActiveAndEnabled() || place->IsEmpty()) continue;
            if (!ListExtensions::IsTrueContainsAll(place->Ingredients(), EssentialIngredients)) continue;
            if (place->FireClick(true)) hasServed = true;
            if (hasServed && SingleTrigger) break;
        }
        if (hasServed) return true;
    }
    return false;
}

}  // namespace Game
