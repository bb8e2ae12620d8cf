/*
 * Turns one tap into serve attempts on the places of each group in turn, and stops after the first
 * group in which something was served. The sounds and the ring come first, whether or not anything
 * is served. If no group serves, at most one refused plate is reported as a wrong dish.
 */
#include "Game/Restaurant/RestaurantEntity/DeviceTrigger.h"

#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Utilities/ListExtensions.h"

namespace Game {

REGISTER_CLASS(DeviceTrigger);

bool DeviceTrigger::OnSingleTapped() {
    PlaySound(SoundEffectTypeExtensions::Convert2SoundEffect(TouchSound));
    PlaySound(SoundEffectTypeExtensions::Convert2SoundEffect(RingSound), {.Pitch = RingPitch});
    Swing("ring");
    Handle<ProductContainer> unwanted;
    for (const ProductGroup& group : ProductContainers) {
        bool hasServed = false;
        for (const auto& place : group.productItems) {
            if (!place->IsActiveAndEnabled() || place->IsEmpty()) continue;
            if (!ListExtensions::IsTrueContainsAll(place->Ingredients(), EssentialIngredients)) continue;
            // Read before FireClick, which may change the place. Only a plate that was ready and
            // still refused can count as a mistake; unfinished food does not.
            const bool isReady = place->IsReadyToServe();
            if (place->FireClick(false))
                hasServed = true;
            else if (isReady && !unwanted)
                unwanted = place;
            // Ends this group only; the check after the loop then ends the tap. Without
            // SingleTrigger the remaining places of the group are fired too.
            if (hasServed && SingleTrigger) break;
        }
        if (hasServed) return true;
    }
    // One ring is at most one mistake, however much lies there.
    if (unwanted) unwanted->Touch.CheckServeWrongDish(*unwanted);
    return false;
}

void DeviceTrigger::Swing(const char* animation) {
    if (Bell) Bell->PlaySkeletonAnim(animation, false, "idle", true);
}

}  // namespace Game
