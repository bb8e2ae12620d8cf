// Parts that the events of kitchen places switch: which collider feels the finger, what is seen.
#pragma once

#include <vector>

#include "Engine/Stage/Collider.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Restaurant/RestaurantEntity/Base/ContainerGroup.h"

namespace Game {

// Two sets of colliders, one of which is on.
class TouchColiderVisableCtr : public Component {
public:
    std::vector<Handle<Collider>> SourceColliders, TargetColliders;
    Handle<Game::ContainerGroup> ContainerGroup;
    Handle<Game::AbstractContainer> AbstractContainer;

    void ColliderCtr(bool sourceColliderState);
    void HideSourceCollider() { ColliderCtr(false); }
    void HideTargetCollider();  // only when what it watches is empty
    CLASS(TouchColiderVisableCtr, Component, SourceColliders, TargetColliders, ContainerGroup, AbstractContainer)
    OPERATIONS(TouchColiderVisableCtr, ColliderCtr, HideSourceCollider, HideTargetCollider)
};

// Shows how full a device is.
class ContainerMultipleClickControl : public Component {
public:
    Handle<SkeletalAnimation> Render;  // work1 …, done, loop
    Handle<ContainerGroup> PlatContainerGroup;

    void OnSingleTapped();
    void PlayIdleAnim();
    void PlayLoopAnim();
    CLASS(ContainerMultipleClickControl, Component, Render, PlatContainerGroup)
    OPERATIONS(ContainerMultipleClickControl, OnSingleTapped, PlayIdleAnim, PlayLoopAnim)
};

class ContainerObjActiveCtrl : public Component {
public:
    std::vector<Handle<SceneObject>> TargetObj;
    bool IsIncludeProductHolder = false;

    void OnActive() { SetTargetActive(true); }
    void OnInactive() { SetTargetActive(false); }
    void SetTargetActive(bool isActive);
    CLASS(ContainerObjActiveCtrl, Component, TargetObj, IsIncludeProductHolder)
    OPERATIONS(ContainerObjActiveCtrl, OnActive, OnInactive, SetTargetActive)
};

// An ingredient's picture in the kitchen and in a bubble. Bound to its OnInitialize.
class IngredientObjActiveCtrl : public Component {
public:
    std::vector<Handle<SceneObject>> OrderShowObj, ProductShowObj;

    void RefreshShowState(bool isOrder);
    CLASS(IngredientObjActiveCtrl, Component, OrderShowObj, ProductShowObj)
    OPERATIONS(IngredientObjActiveCtrl, RefreshShowState)
};

}  // namespace Game
