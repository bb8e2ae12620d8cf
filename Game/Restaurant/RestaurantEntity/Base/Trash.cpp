/*
 * Listens for the message that food was double-tapped away and shows the lid open for
 * _openingTime, then closed. Open and closed are two objects, of which SetOpenState shows one and
 * hides the other.
 */
#include "Game/Restaurant/RestaurantEntity/Base/Trash.h"

#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Restaurant/ThrownFoodMessages.h"

namespace Game {

REGISTER_CLASS(Trash);

void Trash::OnCreate() {
    Messages().RegisterMessage(MessageKey::LevelManager_OnDoubleTouch, this, &Trash::ThrowProductAnimation);
    SetOpenState(false);
}

void Trash::SetOpenState(bool isOpen) {
    TrySetActive(OpenObj, isOpen);
    TrySetActive(CloseObj, !isOpen);
}

void Trash::ThrowProductAnimation(Handle<ProductHolder>, int, Handle<SceneObject>) {
    // Ends the earlier run, whose closing step would otherwise cut this one short. With 0.5
    // seconds, throws at 0 and 0.3 keep the lid open until 0.8.
    StopRoutine(_opening);
    _opening = StartRoutine([this] { return PlayOpenAnimation(); });
}

Task<> Trash::PlayOpenAnimation() {
    SetOpenState(true);
    co_await Seconds(_openingTime);
    SetOpenState(false);
}

}  // namespace Game
