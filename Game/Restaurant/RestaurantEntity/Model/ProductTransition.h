// Food that is seen on its way from one place of the kitchen to the next. A place without this hands over at once.
#pragma once

#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

class IProductTransition {
public:
    virtual ~IProductTransition() = default;
    virtual Task<> Transit(Handle<SceneObject> target) = 0;
};

class ProductTransition : public Component, public IProductTransition {
public:
    bool DestroyWhenFinish = true;
    float Duration = 0.1f;  // seconds
    bool OnlyFood = false;  // the device stays where it is

    Task<> Transit(Handle<SceneObject> target) override;
    CLASS(ProductTransition, Component, DestroyWhenFinish, Duration, OnlyFood)
};

}  // namespace Game
