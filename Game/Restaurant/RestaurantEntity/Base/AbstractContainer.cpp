/*
 * Restarts a part's bounce from its normal scale, so that a bounce cut short leaves no distortion
 * behind.
 */
#include "Game/Restaurant/RestaurantEntity/Base/AbstractContainer.h"

#include "Game/Common/Utilities/Common.h"

namespace Game {

void AbstractContainer::Squash(const Handle<SceneObject>& part, Vec3 normalScale) {
    if (!part) return;
    Tween::KillAllOf(part.Life());
    part->SetLocalScale(normalScale);
    Common::DoElastic(part);
}

}  // namespace Game
