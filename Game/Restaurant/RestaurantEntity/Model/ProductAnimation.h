// How cooking food shows its state. The machine's OnStateChanged is bound to OnProductStateChanged. Names of animations
// end with the level of the ingredient, the device, or both: work2_3.
#pragma once

#include <string>
#include <vector>

#include "Engine/Animation/ParticleSystem.h"
#include "Engine/Stage/SpriteRenderer.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductCooking.h"

namespace Game {

class UpgradableEntity;

class ProductAnimation : public Component {
public:
    ENUM_IN_CLASS(AnimationType, CtrByIngredientAndDevice, CtrByIngredient, CtrByDevice)

    int IngredientId = 0, DeviceId = 0;
    AnimationType CookingAniType = AnimationType::CtrByIngredientAndDevice;
    AnimationType BurntAniType = AnimationType::CtrByIngredientAndDevice;
    AnimationType DoneAniType = AnimationType::CtrByIngredient;

    Handle<AbstractProductCooking> CookerProduct;
    int DeviceLevel = 0, IngredientLevel = 0;

    virtual void OnProductStateChanged() {}
    virtual void UpgradeTimeScale() {}
    virtual void SetAnimRunningState(bool /*isStop*/) {}
    void SetCookerProduct(Handle<AbstractProductCooking> product) { CookerProduct = product; }

protected:
    void OnStart() override;
    float TimeScale() const { return CookerProduct ? CookerProduct->TimeScale : 1; }
    float NormalTimeScale() const { return CookerProduct ? CookerProduct->NormalTimeScale : 1; }
    float CookingTimeScale() const;  // with the level's device speed

    CLASS(ProductAnimation, Component, IngredientId, DeviceId, CookingAniType, BurntAniType, DoneAniType)
    OPERATIONS(ProductAnimation, OnProductStateChanged)
};

class ProductAnimationSkeleton : public ProductAnimation {
public:
    static constexpr const char* AniNameWork = "work";
    static constexpr const char* AniNameDone = "done";
    static constexpr const char* AniNameBurnt = "burn";

    Handle<SkeletalAnimation> Entity;
    bool IsIgnoreWorkLevel = false, IsIgnoreDoneLevel = false, IsIgnoreBurntLevel = false;
    bool IsIgnoreWorkAni = false, IsIgnoreDoneAni = false, IsIgnoreBurntAni = false;
    bool IsDoneLoop = true, IsBurnLoop = true;
    Handle<SceneObject> UpgradableEntity;  // the idle device, hidden once there is food

    void OnProductStateChanged() override;
    void UpgradeTimeScale() override;
    void SetAnimRunningState(bool isStop) override;

protected:
    void OnEnable() override;
    virtual std::string GetAnimationNameSuffix(AnimationType type);
    bool _aniStoping = false;

    CLASS(ProductAnimationSkeleton, ProductAnimation, Entity, IsIgnoreWorkLevel, IsIgnoreDoneLevel, IsIgnoreBurntLevel,
          IsIgnoreWorkAni, IsIgnoreDoneAni, IsIgnoreBurntAni, IsDoneLoop, IsBurnLoop, UpgradableEntity)
};

// The level of another entity stands in for the ingredient's.
class ProductAnimationSkeletonSpecialParameters : public ProductAnimationSkeleton {
public:
    int SpecialParameters = 0;

protected:
    std::string GetAnimationNameSuffix(AnimationType type) override;
    CLASS(ProductAnimationSkeletonSpecialParameters, ProductAnimationSkeleton, SpecialParameters)
};

// Always the same number behind the names.
class ProductAnimationSkeletonWithIndex : public ProductAnimation {
public:
    Handle<SkeletalAnimation> Entity;
    bool IsIgnoreWorkAni = false, IsIgnoreDoneAni = false, IsIgnoreBurntAni = false;
    int AniIndex = 0;

    void OnProductStateChanged() override;
    void UpgradeTimeScale() override;

protected:
    void OnEnable() override;
    CLASS(ProductAnimationSkeletonWithIndex, ProductAnimation, Entity, IsIgnoreWorkAni, IsIgnoreDoneAni,
          IsIgnoreBurntAni, AniIndex)
};

class ProductAnimationSprite : public ProductAnimation {
public:
    Handle<SpriteRenderer> Render;
    std::vector<std::shared_ptr<Sprite>> CookingSprites, CookedSprites, BurntSprites;

    void OnProductStateChanged() override;
    CLASS(ProductAnimationSprite, ProductAnimation, Render, CookingSprites, CookedSprites, BurntSprites)
};

class ProductAnimationEffect : public ProductAnimation {
public:
    std::vector<Handle<ParticleSystem>> WorkEffects, DoneEffects, BurnEffects;
    bool IgnoreWorkLevel = false, IgnoreDoneLevel = false, IgnoreBurnLevel = false;

    void OnProductStateChanged() override;

protected:
    void OnEnable() override;
    virtual int GetEffectIndex() const;
    CLASS(ProductAnimationEffect, ProductAnimation, WorkEffects, DoneEffects, BurnEffects, IgnoreWorkLevel,
          IgnoreDoneLevel, IgnoreBurnLevel)
};

// Drives those of its members whose ingredient is on the plate.
class ProductAnimationProductGroup : public ProductAnimation {
public:
    std::vector<Handle<ProductAnimation>> ProductGroup;

    void OnProductStateChanged() override;
    void SetAnimRunningState(bool isStop) override;
    CLASS(ProductAnimationProductGroup, ProductAnimation, ProductGroup)
};

struct SkeletonAnimModular {
    int ProductLinkId = 0;
    Handle<Game::SkeletalAnimation> SkeletalAnimation;
    RECORD(SkeletonAnimModular, ProductLinkId, SkeletalAnimation)
};

// A skeleton for each ingredient; the last one that came is seen.
class AppendProductAnimationSkeleton : public ProductAnimation {
public:
    std::vector<SkeletonAnimModular> SkeletonAnimList;
    bool IsIgnoreWorkLevel = false, IsIgnoreDoneLevel = false, IsIgnoreBurntLevel = false;
    bool IsIgnoreWorkAni = false, IsIgnoreDoneAni = false, IsIgnoreBurntAni = false;

    void OnProductStateChanged() override;
    void UpgradeTimeScale() override;
    void SetAnimRunningState(bool isStop) override;
    void OnTransition();  // bound to the machine's event of that name

protected:
    void OnEnable() override;
    bool _aniStoping = false;

    CLASS(AppendProductAnimationSkeleton, ProductAnimation, SkeletonAnimList, IsIgnoreWorkLevel, IsIgnoreDoneLevel,
          IsIgnoreBurntLevel, IsIgnoreWorkAni, IsIgnoreDoneAni, IsIgnoreBurntAni)
    OPERATIONS(AppendProductAnimationSkeleton, OnTransition)
};

}  // namespace Game
