// One dish that a customer waits for. Open, it may be reserved for a plate that is still in the kitchen; once a plate
// or a booster flies to it, it is done and takes nothing else; when that has landed, it is complete and soon gone.
#pragma once

#include "Engine/Canvas/CanvasRect.h"
#include "Game/Engine.h"

namespace Game {

class OrderData {
public:
    OrderData(int id, Handle<SceneObject> go, bool isUniversal);

    int Id = 0;  // the dish; a mere number while any dish will do
    Handle<SceneObject> Go;
    Handle<CanvasRect> RectTrans;
    bool IsUniversal = false;
    bool IsBeReserved = false;
    bool IsDone = false;
    bool IsCompleteDone = false;

    bool IsCanComplete() const { return !IsDone && !IsBeReserved; }
    void UpdatePos(float y, bool init);
    void RecoverOrder(int id, Handle<SceneObject> go, bool isUniversal);  // another picture in its place
    void DestroySelf();
};

}  // namespace Game
