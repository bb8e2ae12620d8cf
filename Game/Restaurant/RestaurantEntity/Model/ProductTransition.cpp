/*
 * Shows food travelling by sending a copy of its look along an arc to the target. The original
 * isn't moved, and the caller can await the flight before handing over. With no target or no
 * container on the object, it ends at once.
 */
#include "Game/Restaurant/RestaurantEntity/Model/ProductTransition.h"

#include "Engine/Motion/Tween.h"
#include "Game/Restaurant/RestaurantEntity/Base/ProductContainer.h"
#include "Game/Restaurant/RestaurantEntity/FoodFlight.h"
#include "Game/Restaurant/RestaurantEntity/Model/CookerTimer.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"

namespace Game {

REGISTER_CLASS(ProductTransition);

Task<> ProductTransition::Transit(Handle<SceneObject> target) {
    auto place = GetObject().Get<ProductContainer>();
    if (!target || !place) co_return;
    Handle<SceneObject> moved = Owner();
    if (OnlyFood && place->ProductHolder) {
        moved = place->ProductHolder->Owner();
        // Before CloneLook, so the copy is taken after the timers were reset.
        for (const auto& timer : moved->GetAllInChildren<CookerTimer>()) timer->Reset();
    }
    Vec3 from = moved->Position(), to = target->Position();
    Handle<SceneObject> copy = moved->CloneLook();
    // World scale, since the local scale alone would leave out that of the parents.
    copy->SetLocalScale(moved->LossyScale());
    copy->SetPosition(from);
    Tween::FromTo<float>(copy.Life(), 0, 1, Duration, [copy, from, to](float share) {
        copy->SetPosition(OnArc(from, to, share));
    }).OnComplete([copy, isOver = DestroyWhenFinish] {
        // Otherwise the copy stays at the target.
        if (isOver) copy->Destroy();
    });
    co_await Seconds(Duration);
}

}  // namespace Game
