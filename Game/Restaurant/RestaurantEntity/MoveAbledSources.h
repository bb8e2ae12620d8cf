// Boxes of ingredients with moving parts: cups that slide under a machine, and a tool that goes to the place it serves.
#pragma once

#include <map>

#include "Engine/Motion/Tween.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Restaurant/RestaurantEntity/Base/IngredientContainer.h"

namespace Game {

// What both have in common: while the level is paused, their parts and their waits stand still.
class MovingSource : public IngredientContainer {
public:
    int _linkId = 0;  // the machine, whose level and cook time count

protected:
    void OnCreate() override;
    virtual void OnPause(bool /*isPaused*/) {}
    Task<> Wait(float seconds);  // a frame at least
    void Move(Handle<SceneObject> part, Vec3 to, float seconds);
    void PutAt(Handle<SceneObject> part, Vec3 localPosition);  // at once
    int MachineLevel() const;
    static bool CheckFlashWork(float& timeScale);  // true: the booster makes everything ready at once

private:
    std::map<LifeId, Tween> _moves;  // by what moves
    bool _isPaused = false;

    CLASS(MovingSource, IngredientContainer, _linkId)
};

// The cups are filled one after the other; the first round is spread over the machine's cook time.
class MoveAbledContainer : public MovingSource {
public:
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
    void OnPause(bool isPaused) override;

private:
    void RememberPlaces();
    void ReturnCup(size_t cup);
    void PlayWorkAni(int tag);
    void PlayIdleAni(int tag);
    int NumberOf(Handle<IServeTarget> target) const;  // from 1; 0: none of the cups

    std::vector<Vec3> _movedTransOriginalPosition;
    int _aniTag = 0, _serveTargetCount = 0;
    bool _firstServeCompleteTag = false;

    CLASS(MoveAbledContainer, MovingSource, _movedTrans, _targetPos, _offset, IgnoreIdleLevel, IgnoreWorkLevel, WorkAni)
    OPERATIONS(MoveAbledContainer, OneCupReturn, CupReturn, ProductStateChange, ResetPos)
};

// A ladle or a scoop. It stays at the place until the food there is ready.
class MoveAbledIngredient : public MovingSource {
public:
    bool _ignoreLv = false;
    std::vector<Handle<SceneObject>> _containers;  // objects with a ProductContainer
    Handle<SceneObject> _movedTrans;
    Vec3 _offset;
    Handle<SkeletalAnimation> _skeletonAnim;  // start, loop, idle
    Handle<SceneObject> _sprite;              // seen instead while it rests

    Task<> TransferTo(Handle<IServeTarget> target) override;
    void ProductStateChange(Handle<SceneObject> holder);

protected:
    void OnCreate() override;

private:
    void Rest();
    void ShowSprite(bool isShown);
    std::string LevelSuffix() const;

    Vec3 _restPosition;
    int _serveTargetCount = 0;
    float _waitTime = 0;

    CLASS(MoveAbledIngredient, MovingSource, _ignoreLv, _containers, _movedTrans, _offset, _skeletonAnim, _sprite)
    OPERATIONS(MoveAbledIngredient, ProductStateChange)
};

}  // namespace Game
