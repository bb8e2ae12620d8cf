// The sign of one limit in a wave challenge: two looks, of which one shows.
#pragma once

#include "Engine/Stage/Component.h"
#include "Engine/Stage/SceneObject.h"
#include "Game/Activity/AmusementPark/Model/BuffType.h"
#include "Game/Engine.h"

namespace Game {

class LimitItem : public Component {
public:
    Handle<SceneObject> RenderNode, DisableTrans;  // while it holds, and when it doesn't; either may be missing
    BuffType LimitType = BuffType::None;

    void ChangeState(bool isOn);

    CLASS(LimitItem, Component, RenderNode, DisableTrans, LimitType)
};

}  // namespace Game
