/*
 * Moves one dish within its bubble and swaps its picture. The OrderData itself stays the same
 * through a swap, so everyone who holds it goes on with the new object.
 */
#include "Game/Restaurant/Customer/OrderData.h"

#include "Engine/Motion/Tween.h"
#include "Engine/Stage/StageRenderer.h"

namespace Game {

OrderData::OrderData(int id, Handle<SceneObject> go, bool isUniversal)
    : Id(id), Go(go), RectTrans(go->GetOrAdd<CanvasRect>()), IsUniversal(isUniversal) {
    go->SetLocalPosition({});
}

void OrderData::UpdatePos(float y, bool init) {
    float x = Go->LocalPosition().X;
    if (init) return Go->SetLocalPosition({x, y, 0});
    // Only the height is animated; x and z are read again at each step.
    Tween::FromTo<float>(Go.Life(), Go->LocalPosition().Y, y, 0.2f, [go = Go](float now) {
        Vec3 place = go->LocalPosition();
        go->SetLocalPosition({place.X, now, place.Z});
    });
}

void OrderData::RecoverOrder(int id, Handle<SceneObject> go, bool isUniversal) {
    if (Go) {
        // Place and sorting have to be taken over before the old object is destroyed.
        go->SetPosition(Go->Position());
        if (auto old = Go->Get<SortingGroup>()) {
            auto sorting = go->GetOrAdd<SortingGroup>();
            sorting->SortingLayer = old->SortingLayer;
            sorting->SortingOrder = old->SortingOrder;
        }
        Go->Destroy();
    }
    Id = id;
    Go = go;
    RectTrans = go->GetOrAdd<CanvasRect>();
    IsUniversal = isUniversal;
}

void OrderData::DestroySelf() {
    if (Go) Go->Destroy();
}

}  // namespace Game
