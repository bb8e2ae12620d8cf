// Gives way under the finger and, while the level runs, passes taps to every ITapResponder on its object. Whoever taps
// while the level is still opening is served as soon as it runs.
#pragma once

#include <vector>

#include "Engine/Stage/EventBinding.h"
#include "Game/Restaurant/RestaurantEntity/Base/ServeGraph.h"
#include "Game/Restaurant/Touch/TapDetector.h"

namespace Game {

class ContainerTapResponder : public TapResponder {
public:
    Handle<SceneObject> OtherElasticTrans;  // squashed instead of its own object
    std::vector<Handle<SceneObject>> AdditionalTrans;
    bool BlockElastic = false;

    bool OnSingleTapped() override;  // all of them hear it
    bool OnDoubleTapped() override;  // the first one
    void OnFingerUp() override;
    void OnFingerDown() override;

protected:
    void OnCreate() override;

private:
    Handle<SceneObject> SquashedPart() const;
    void Scale(Vec3 scale);
    void CatchUp();
    Vec3 _normalScale{1, 1, 1};
    bool _isPressed = false, _isTappedEarly = false;

    CLASS(ContainerTapResponder, TapResponder, OtherElasticTrans, AdditionalTrans, BlockElastic)
};

// Does what content says.
class CustomClick : public Component, public ITapResponder {
public:
    EventBinding SingleTapEvent, DoubleTaoEvent;

    bool OnSingleTapped() override;
    bool OnDoubleTapped() override;
    CLASS(CustomClick, Component, SingleTapEvent, DoubleTaoEvent)
};

}  // namespace Game
