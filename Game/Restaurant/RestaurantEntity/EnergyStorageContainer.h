// Wants to be fed several times before it serves one product. While one such device works through a feed, all of them
// refuse.
#pragma once

#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Restaurant/RestaurantEntity/Base/ProductContainer.h"
#include "Game/Restaurant/RestaurantEntity/Model/CookerTimer.h"

namespace Game {

class EnergyStorageContainer : public ProductContainer {
public:
    Handle<SkeletalAnimation> CookAnimation;  // idle, work1, done1 … and work6 for the last one
    std::vector<int> AcceptIngredientId;      // none: any
    Handle<Game::MultistageCookerTimer> MultistageCookerTimer;

    bool OnServed(Handle<IServeSource> source, bool serveAll) override;
    void OnEnterCooking() override {}

protected:
    void OnStart() override;
    void OnEnable() override;
    void OnDestroy() override;  // a feed that was on its way no longer blocks the others

private:
    Task<> Charging();
    int CookingNum() const;  // feeds for one product
    int _customerCookNum = 0;

    CLASS(EnergyStorageContainer, ProductContainer, CookAnimation, AcceptIngredientId, MultistageCookerTimer)
};

}  // namespace Game
