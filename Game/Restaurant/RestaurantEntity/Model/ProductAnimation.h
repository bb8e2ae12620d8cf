// How cooking food shows its state. It stands on the food's object or below it, and the machine's OnStateChanged is
// bound to its OnProductStateChanged. Names of animations end with the level of the ingredient, the device, or both:
// work2_3.
#pragma once

#include <string>
#include <vector>

#include "Engine/Animation/ParticleSystem.h"
#include "Engine/Stage/SpriteRenderer.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductCooking.h"

namespace Game {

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
    virtual void UpgradeTimeScale() {}  // the food's speed has changed, or the level goes on
    virtual void SetAnimRunningState(bool /*isStop*/) {}
    void SetCookerProduct(Handle<AbstractProductCooking> product) { CookerProduct = product; }

protected:
    enum class Look { None, Work, Done, Burnt };

    void OnCreate() override;
    virtual void OnGamePaused() {}
    virtual void OnGameRunning() { UpgradeTimeScale(); }

    // The food may change its state before this has started, so all of it is looked up when it is needed.
    void FindProduct();
    Look CurrentLook(Look whileWaiting = Look::None);
    float TimeScale() const { return CookerProduct ? CookerProduct->TimeScale : 1; }
    float NormalTimeScale() const { return CookerProduct ? CookerProduct->NormalTimeScale : 1; }
    float CookingTimeScale() const;  // with the level's device speed

    // "2_3", or what stands for it with levels of the caller's choice; an unknown type is logged and gives nothing.
    static std::string LevelSuffix(AnimationType type, int ingredientLevel, int deviceLevel);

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
    void UpgradeTimeScale() override { SetTimeScale(_aniStoping ? 0 : TimeScale()); }
    void SetAnimRunningState(bool isStop) override;

protected:
    void OnGamePaused() override { SetTimeScale(0); }
    virtual std::string GetAnimationNameSuffix(AnimationType type);
    virtual std::vector<Handle<SkeletalAnimation>> Shown() const { return {Entity}; }
    void Play(const std::string& name, bool isLoop, float timeScale) const;
    void SetTimeScale(float scale) const;

private:
    bool _aniStoping = false;  // the device is off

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

// Always the same number behind the names. It goes on while its device is off.
class ProductAnimationSkeletonWithIndex : public ProductAnimationSkeleton {
public:
    int AniIndex = 0;

    void SetAnimRunningState(bool /*isStop*/) override {}

protected:
    std::string GetAnimationNameSuffix(AnimationType) override { return std::to_string(AniIndex); }
    CLASS(ProductAnimationSkeletonWithIndex, ProductAnimationSkeleton, AniIndex)
};

struct SkeletonAnimModular {
    int ProductLinkId = 0;
    Handle<Game::SkeletalAnimation> SkeletalAnimation;
    RECORD(SkeletonAnimModular, ProductLinkId, SkeletalAnimation)
};

// A skeleton for each ingredient; the last one that came is seen.
class AppendProductAnimationSkeleton : public ProductAnimationSkeleton {
public:
    std::vector<SkeletonAnimModular> SkeletonAnimList;

    void OnTransition();  // bound to the machine's event of that name

protected:
    std::vector<Handle<SkeletalAnimation>> Shown() const override;

    CLASS(AppendProductAnimationSkeleton, ProductAnimationSkeleton, SkeletonAnimList)
    OPERATIONS(AppendProductAnimationSkeleton, OnTransition)
};

class ProductAnimationSprite : public ProductAnimation {
public:
    Handle<SpriteRenderer> Render;
    std::vector<std::shared_ptr<Sprite>> CookingSprites, CookedSprites, BurntSprites;

    void OnProductStateChanged() override;

private:
    void Show(const std::vector<std::shared_ptr<Sprite>>& sprites, AnimationType type) const;

    CLASS(ProductAnimationSprite, ProductAnimation, Render, CookingSprites, CookedSprites, BurntSprites)
};

class ProductAnimationEffect : public ProductAnimation {
public:
    std::vector<Handle<ParticleSystem>> WorkEffects, DoneEffects, BurnEffects;
    bool IgnoreWorkLevel = false, IgnoreDoneLevel = false, IgnoreBurnLevel = false;

    void OnProductStateChanged() override;

protected:
    void OnGamePaused() override;
    void OnGameRunning() override;
    virtual int GetEffectIndex() const;
    virtual Look ShownLook() { return CurrentLook(); }
    const std::vector<Handle<ParticleSystem>>& CurrentEffects();

private:
    Handle<ParticleSystem> CurrentEffect();

    CLASS(ProductAnimationEffect, ProductAnimation, WorkEffects, DoneEffects, BurnEffects, IgnoreWorkLevel,
          IgnoreDoneLevel, IgnoreBurnLevel)
};

// Shows and drives those of its members whose ingredient is on the plate.
class ProductAnimationProductGroup : public ProductAnimation {
public:
    std::vector<Handle<ProductAnimation>> ProductGroup;

    void OnProductStateChanged() override;
    CLASS(ProductAnimationProductGroup, ProductAnimation, ProductGroup)
};

}  // namespace Game
