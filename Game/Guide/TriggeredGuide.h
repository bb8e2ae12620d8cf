// Offers a lesson when its object appears, with the hand on another one:
//
//     TriggeredGuide GuideParam=FirstCombo GuideTarget=../Normal
#pragma once

#include <string>

#include "Engine/Stage/SceneObject.h"
#include "Game/Engine.h"

namespace Game {

class TriggeredGuide : public Component {
public:
    Handle<SceneObject> GuideTarget;
    std::string GuideParam;  // a row of the type CustomCondition waits for it
    void CheckGuideTrigger();

protected:
    void OnEnable() override { CheckGuideTrigger(); }

    CLASS(TriggeredGuide, Component, GuideTarget, GuideParam)
};

}  // namespace Game
