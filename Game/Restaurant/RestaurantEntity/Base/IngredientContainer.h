// Boxes of ingredients, which never run out. A tap offers their content to the target.
#pragma once

#include <vector>

#include "Engine/Stage/EventBinding.h"
#include "Game/Audio/SoundEffect.h"
#include "Game/Restaurant/RestaurantEntity/Base/AbstractContainer.h"

namespace Game {

class ProductHolder;
class SkeletalAnimation;

// What all boxes have in common.
class IngredientSource : public AbstractContainer, public IServeSource, public ITapResponder {
public:
    std::vector<int> _ingredients;
    std::vector<int> _linkedTargets;
    int TargetsCount = 0;
    bool _tapToFill = false, _autoFill = false, _autoServe = false, _serveAll = false, _noStorage = false;

    // How a device that it serves to chooses among its places.
    bool NonEmptyContainerFirst = false;
    bool CustomerOrderFirst = false;  // where it fits a customer's order best

    bool IsNotPlayPlayElasticAnimation = false;
    bool FoodHops = false;                                    // it is seen on its way
    TapContainerSound _touchSound = TapContainerSound::None;  // when nobody takes it
    EventBinding ClickEvent;                                  // it served

    bool TapToFill() const override { return _tapToFill; }
    bool AutoServe() const override { return _autoServe; }
    bool AutoFill() const override { return _autoFill; }
    bool ServeAll() const override { return _serveAll; }
    bool NoStorage() const override { return _noStorage; }

    std::vector<int> Ingredients() const override { return _ingredients; }
    std::vector<int> LinkedTargets() const override { return _linkedTargets; }
    int LinkedTargetsCount() const override { return TargetsCount; }
    Task<> TransferTo(Handle<IServeTarget> target) override;
    Handle<IServeSource> OnRequestToServe(Handle<IServeTarget> target) override;
    bool CheckReserved(Handle<IServeTarget>) const override { return false; }
    bool OnSingleTapped() override;
    bool OnDoubleTapped() override { return false; }

protected:
    void OnCreate() override;
    void SquashOnTap();
    bool ServeOnTap();
    virtual Vec3 WhereFoodComesFrom() const { return GetObject().Position(); }

private:
    Vec3 _initScale{1, 1, 1};

    CLASS(IngredientSource, AbstractContainer, _ingredients, _linkedTargets, TargetsCount, _tapToFill, _autoFill,
          _autoServe, _serveAll, _noStorage, NonEmptyContainerFirst, CustomerOrderFirst, IsNotPlayPlayElasticAnimation,
          FoodHops, _touchSound, ClickEvent)
};

class IngredientContainer : public IngredientSource {
public:
    Handle<IServeTarget> _target;
    bool EmptyContainerFirst = false;
    bool OnlyFristPos = false;
    bool NeedExteraIngredients = false;  // serves only together with what was chosen before
    int ContainerIndex = 0;
    int LinkID = -1;
    EventBinding ClickEventAfterServe;  // each tap, before it tries to

    Handle<Game::ProductHolder> ProductHolder;  // for the moment in which it serves a customer

    std::vector<int> Ingredients() const override;
    bool Serve() override;
    bool OnSingleTapped() override;

    void SetAdditionalIngredients(std::vector<int> ids);  // until the next tap that serves

private:
    std::vector<int> _additionalIngredients;

    CLASS(IngredientContainer, IngredientSource, _target, EmptyContainerFirst, OnlyFristPos, NeedExteraIngredients,
          ContainerIndex, LinkID, ClickEventAfterServe)
};

// Serves one of several targets, by chance.
class IngredientContainerRandomTarget : public IngredientSource {
public:
    std::vector<Handle<IServeTarget>> _targets;
    std::vector<float> _weights;  // one for each target; else all are equal
    int GuideId = -1;             // until that guide is complete, always the first target
    // Who throws the food: "throw1" to the first target, "throw2" to the second, "shrug" when it takes nothing.
    Handle<SkeletalAnimation> Thrower;
    SoundEffect ThrowSound = SoundEffect::None;
    float ThrowPitch = 1;

    Handle<IServeTarget> Target() const;  // another choice each time
    bool Serve() override;

protected:
    Vec3 WhereFoodComesFrom() const override;

private:
    CLASS(IngredientContainerRandomTarget, IngredientSource, _targets, _weights, GuideId, Thrower, ThrowSound, ThrowPitch)
};

}  // namespace Game
