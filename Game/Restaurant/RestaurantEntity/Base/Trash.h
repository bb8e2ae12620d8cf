// The bin. Its lid opens for a moment whenever food is thrown away.
#pragma once

#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

class ProductHolder;

class Trash : public Component {
public:
    Handle<SceneObject> OpenObj, CloseObj;
    float _openingTime = 0.5f;

    void SetOpenState(bool isOpen);

protected:
    void OnCreate() override;

private:
    void ThrowProductAnimation(Handle<ProductHolder> plate, int count, Handle<SceneObject> from);
    Task<> PlayOpenAnimation();
    int _opening = 0;

    CLASS(Trash, Component, OpenObj, CloseObj, _openingTime)
};

}  // namespace Game
