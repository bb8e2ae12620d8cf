// Makes a device look busy while the food on it cooks. A place's ProductStateChangedResponse is bound to
// OnProductStateChanged.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Restaurant/RestaurantEntity/ClipAnimation.h"

namespace Game {

// Base that decides when to work and when to idle but shows nothing itself. Subclasses override
// the two play methods and the two pause hooks; an override of PlayCookingAnimation has to call
// ReFreshSpeed itself, as it replaces the base version.
class CookingAnimation : public Component {
public:
    // The device whose level NameWithLevel appends to clip names.
    int LinkedId = 0;
    Handle<SceneObject> TargetTrans;  // where the food lies; none: below its own object

    void OnProductStateChanged();
    bool IsCooking() const;
    virtual void PlayCookingAnimation();
    virtual void PlayIdleAnimation() {}

protected:
    void OnCreate() override;
    virtual void OnGamePaused() {}
    virtual void OnGameRunning() {}
    void ReFreshSpeed();
    std::string NameWithLevel(std::string name, bool ignoreLevel) const;
    float _timeScale = 1;  // the level's cooking speed when the last food began to cook

    CLASS(CookingAnimation, Component, LinkedId, TargetTrans)
    OPERATIONS(CookingAnimation, OnProductStateChanged)
};

// Variant for authored clips. Its names always carry the level, so the player needs a work and an
// idle clip for each level in use.
class CookingAnimationWithAnimation : public CookingAnimation {
public:
    Handle<ClipAnimation> WorkAni;

    void PlayCookingAnimation() override;
    void PlayIdleAnimation() override;

protected:
    void OnGamePaused() override;
    void OnGameRunning() override;
    CLASS(CookingAnimationWithAnimation, CookingAnimation, WorkAni)
};

// Variant for one skeleton. InCooking and InIdle let bound events start either animation directly,
// without the check for cooking food.
class CookingAnimationWithSkeleton : public CookingAnimation {
public:
    Handle<SkeletalAnimation> WorkAni;
    // Set where one animation serves all levels; the plain name "work" or "idle" is then played.
    bool IgnoreWorkLevel = false, IgnoreIdleLevel = false;

    void PlayCookingAnimation() override;
    void PlayIdleAnimation() override;
    void InCooking() { PlayCookingAnimation(); }
    void InIdle() { PlayIdleAnimation(); }

protected:
    void OnGamePaused() override;
    void OnGameRunning() override;
    CLASS(CookingAnimationWithSkeleton, CookingAnimation, WorkAni, IgnoreWorkLevel, IgnoreIdleLevel)
    OPERATIONS(CookingAnimationWithSkeleton, InCooking, InIdle)
};

// Variant for a device made of several skeletons, which all get the same animation name and speed.
class CookingAnimationWithSkeletonList : public CookingAnimation {
public:
    std::vector<Handle<SkeletalAnimation>> WorkAni;
    bool IgnoreWorkLevel = false, IgnoreIdleLevel = false;

    void PlayCookingAnimation() override;
    void PlayIdleAnimation() override;

protected:
    void OnGamePaused() override;
    void OnGameRunning() override;
    CLASS(CookingAnimationWithSkeletonList, CookingAnimation, WorkAni, IgnoreWorkLevel, IgnoreIdleLevel)
};

}  // namespace Game
