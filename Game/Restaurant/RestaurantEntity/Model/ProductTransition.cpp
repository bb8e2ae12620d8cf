#include "Game/Restaurant/RestaurantEntity/Model/ProductTransition.h"

#include "Engine/Motion/Tween.h"
#include "Game/Restaurant/RestaurantEntity/Base/ProductContainer.h"

namespace Game {

REGISTER_CLASS(ProductTransition);

Task<> ProductTransition::Transit(Handle<SceneObject> target) {
    auto place = GetObject().Get<ProductContainer>();
    if (!target || !place) co_return;
    Vec3 from = place->GetObject().Position();
    Handle<SceneObject> copy = place->GetObject().CloneLook();
    copy->SetLocalScale(place->GetObject().LossyScale());
    copy->SetPosition(from);
    Tween::FromTo<Vec3>(copy.Life(), from, target->Position(), Duration, [copy](Vec3 now) {
        copy->SetPosition(now);
    }).OnComplete([copy, isOver = DestroyWhenFinish] {
        if (isOver) copy->Destroy();
    });
    co_await Seconds(Duration);
}

}  // namespace Game
