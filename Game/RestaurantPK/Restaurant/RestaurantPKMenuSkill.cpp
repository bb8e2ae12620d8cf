/*
 * Shows the skill that a customer carries in the order bubble, tells the rest of the duel by
 * message when it is gained, and plays the short pop with which it leaves the bubble.
 */
#include "Game/RestaurantPK/Restaurant/RestaurantPKMenuSkill.h"

#include "Game/Common/Message/MessageManager.h"
#include "Game/Restaurant/Customer/CustomerEntity.h"
#include "Game/RestaurantPK/DuelMessages.h"

namespace Game {

REGISTER_CLASS(RestaurantPKMenuSkill);

void RestaurantPKMenuSkill::InitializeUI() {
    GetObject().SetLocalPosition(Vec3(InMenuPos));
    SkeletonAnim->PlaySkeletonAnim("idle", true);
    if (auto customer = GetObject().GetInParents<CustomerEntity>()) SeatIndex = customer->SeatIndex();
}

void RestaurantPKMenuSkill::Settle() {
    // The message carries this component itself, so a receiver can read SeatIndex and start
    // PlayGetAnimation from it.
    Messages().DispatchMessage(MessageKey::RestaurantPK_GetCustomerSkill, Handle(this));
}

Task<> RestaurantPKMenuSkill::PlayGetAnimation() {
    auto scale = [](const Handle<SceneObject>& object, float to, float seconds) {
        return Tween::FromTo<float>(object.Life(), object->LocalScale().X, to, seconds,
                                    [object](float size) { object->SetLocalScale(size); });
    };
    // Both tweens start from the size the object has now. The background shrinks to 0 while the
    // icon grows to 1.3 and then settles at 1. That takes 0.3 seconds, so whoever awaits the 500
    // milliseconds below finds both at rest.
    scale(ImageBg, 0, 0.2f);
    Handle<SceneObject> icon = SkeletonAnim->Owner();
    scale(icon, 1.3f, 0.2f).OnComplete([scale, icon] { scale(icon, 1, 0.1f); });
    co_await Milliseconds(500);
}

}  // namespace Game
