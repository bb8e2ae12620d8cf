// The base of what fingers press in a landscape rather than in a window: buildings of a town, cities of the world map,
// furniture. Where several lie under a finger, the one that is drawn on top of the others is meant.
#pragma once

#include <vector>

#include "Engine/Stage/Camera.h"
#include "Engine/Stage/Collider.h"
#include "Game/Engine.h"

namespace Game {

class TouchItemBase : public Component {
public:
    virtual int GetOrderInLayer() const { return _maxSortOrder; }  // the highest of its renderers, at least 0
    virtual bool CanInteract() const { return false; }             // it can be held
    virtual bool TakesTaps() const { return false; }               // else they go to what lies below
    virtual void OnHeldDown() {}
    virtual void OnTapped() { OnHeldDown(); }

    void OnFingerDown();  // a little smaller
    void OnFingerUp();

protected:
    void OnCreate() override;

private:
    int _maxSortOrder = 0;
    Vec3 _normalScale{1, 1, 1};

    CLASS(TouchItemBase, Component)
};

// The topmost T at a place of the screen; absent when there is none.
template <class T>
Handle<T> FindTouched(const Camera& camera, Vec2 screen) {
    Handle<T> found;
    for (const Handle<Collider>& hit : Collider::PickAll(camera.ToWorld(screen)))
        if (Handle<T> item = hit->GetObject().Get<T>())
            if (!found || item->GetOrderInLayer() > found->GetOrderInLayer()) found = item;
    return found;
}

}  // namespace Game
