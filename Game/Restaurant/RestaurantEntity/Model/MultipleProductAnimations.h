// The looks of food that is made in several steps or of several ingredients. They stand beside a ProductStepMachine.
#pragma once

#include <string>
#include <vector>

#include "Game/Restaurant/RestaurantEntity/Model/ProductAnimation.h"

namespace Game {

class ProductStepMachine;

// An effect for each step.
class MultipleProductAnimationEffect : public ProductAnimationEffect {
public:
    Handle<SceneObject> DefaultGo;  // for steps without one

    void OnProductStateChanged() override;

protected:
    int GetEffectIndex() const override;
    Look ShownLook() override { return CurrentLook(Look::Done); }
    CLASS(MultipleProductAnimationEffect, ProductAnimationEffect, DefaultGo)
};

// work2_3_s1
class MultipleProductAnimationSkeleton : public ProductAnimationSkeleton {
public:
    void OnProductStateChanged() override;
    CLASS(MultipleProductAnimationSkeleton, ProductAnimationSkeleton)

private:
    std::string StepSuffix(AnimationType type) const;
};

struct MultipleSkeletonAnimModular {
    int ProductLinkId = 0;
    Handle<Game::SkeletalAnimation> SkeletalAnimation;
    int step = 0;  // at which its ingredient came; 0: not yet
    RECORD(MultipleSkeletonAnimModular, ProductLinkId, SkeletalAnimation, step)
};

// One part for each ingredient, in whatever order they come.
class MultipleProductAnimationSkeletonDisorder : public ProductAnimation {
public:
    ENUM_IN_CLASS(AnimState, Work, Burn, Done)

    std::vector<MultipleSkeletonAnimModular> MultipleSkeletonAnimList;
    std::vector<Handle<SkeletalAnimation>> ExtraAnimList;  // of the device
    bool IsIgnoreWorkLevel = false, IsIgnoreDoneLevel = false, IsIgnoreBurntLevel = false;

    void OnProductStateChanged() override;
    void UpgradeTimeScale() override { SetTimeScale(TimeScale()); }

protected:
    void OnGamePaused() override { SetTimeScale(0); }
    std::string GetAnimationNameSuffix(AnimationType type, int step, int linkId, AnimState state) const;
    bool CheckIsIgnoreLevel(AnimState state) const;

private:
    void SetTimeScale(float scale) const;
    void PlayExtra(const char* name, float timeScale) const;

    CLASS(MultipleProductAnimationSkeletonDisorder, ProductAnimation, MultipleSkeletonAnimList, ExtraAnimList,
          IsIgnoreWorkLevel, IsIgnoreDoneLevel, IsIgnoreBurntLevel)
};

struct MultipleProductIdModular {
    int FristProductId = 0;
    std::vector<int> SecProductIds;
    RECORD(MultipleProductIdModular, FristProductId, SecProductIds)
};
struct CombinationModular {
    std::vector<int> ProductIdList;
    int CombinationIndex = 0;
    RECORD(CombinationModular, ProductIdList, CombinationIndex)
};

// One skeleton whose animations are named after what came first, what came second, and what they make together.
class MultipleProductAnimationSkeletonFoodDrive : public ProductAnimation {
public:
    Handle<SkeletalAnimation> Entity;
    std::vector<MultipleProductIdModular> MultipleProductIdList;
    std::vector<CombinationModular> CombinationProductIdList;
    bool IsIgnoreWorkSetp = false, IsIgnoreDoneSetp = false, IsIgnoreBurntSetp = false;

    void OnProductStateChanged() override;
    void UpgradeTimeScale() override { Entity->SetTimeScale(TimeScale()); }

protected:
    void OnGamePaused() override { Entity->SetTimeScale(0); }
    std::string GetAnimationNameSuffix(AnimationType type, int step, const std::vector<int>& ingredients) const;

    CLASS(MultipleProductAnimationSkeletonFoodDrive, ProductAnimation, Entity, MultipleProductIdList,
          CombinationProductIdList, IsIgnoreWorkSetp, IsIgnoreDoneSetp, IsIgnoreBurntSetp)
};

}  // namespace Game
