// Boxes of ingredients with moving parts: cups that slide under a machine, and a tool that goes to the place it serves.
#pragma once

#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Restaurant/RestaurantEntity/Base/IngredientContainer.h"

namespace Game {

class ProductContainer;

// The cups are filled one after the other; the first round is spread over the machine's cook time.
class MoveAbledContainer : public IngredientContainer {
public:
    int _linkId = 0;                               // the machine
    std::vector<Handle<SceneObject>> _movedTrans;  // the cups: objects with a ProductContainer
    Handle<SceneObject> _targetPos;
    Vec3 _offset;
    bool IgnoreIdleLevel = false, IgnoreWorkLevel = false;
    std::vector<Handle<SkeletalAnimation>> WorkAni;  // idle, work

    Task<> TransferTo(Handle<IServeTarget> target) override;
    void OneCupReturn(int cup);  // from 0
    void CupReturn();
    void ProductStateChange(Handle<SceneObject> holder);  // bound to each cup's event, with the cup
    void ResetPos();

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    void PlayWorkAni(int tag);
    void PlayIdleAni(int tag);
    std::vector<Vec3> _movedTransOriginalPosition;
    int _aniTag = 0, _serveTargetCount = 0;
    bool _firstServeCompleteTag = false, _isPaused = false;

    CLASS(MoveAbledContainer, IngredientContainer, _linkId, _movedTrans, _targetPos, _offset, IgnoreIdleLevel,
          IgnoreWorkLevel, WorkAni)
    OPERATIONS(MoveAbledContainer, OneCupReturn, CupReturn, ProductStateChange, ResetPos)
};

// A ladle or a scoop. It stays at the place until the food there is ready.
class MoveAbledIngredient : public IngredientContainer {
public:
    int _linkId = 0;
    bool _ignoreLv = false;
    std::vector<Handle<SceneObject>> _containers;  // objects with a ProductContainer
    Handle<SceneObject> _movedTrans;
    Vec3 _offset;
    Handle<SkeletalAnimation> _skeletonAnim;  // start, loop, idle
    Handle<SceneObject> _sprite;              // seen instead while it rests

    Task<> TransferTo(Handle<IServeTarget> target) override;
    void ProductStateChange(Handle<SceneObject> holder);

protected:
    void OnEnable() override;

private:
    void FlashWork();
    Vec3 originalPos;
    int _serveTargetCount = 0;
    float _waitTime = 0;
    bool _isPaused = false;

    CLASS(MoveAbledIngredient, IngredientContainer, _linkId, _ignoreLv, _containers, _movedTrans, _offset,
          _skeletonAnim, _sprite)
    OPERATIONS(MoveAbledIngredient, ProductStateChange)
};

}  // namespace Game
