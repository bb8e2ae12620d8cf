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
    bool IsReadyToServe() const override {  // a tap doesn't serve what is half full, or still being pressed
        return ProductContainer::IsReadyToServe() && _isFull;
    }

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    Task<> Charging();
    void BeginAnew();
    Task<> WorkThroughFeed();
    void SetPace(float speed, const std::string& work, const std::string& end);
    Task<> Play(std::string animation);
    int CookingNum() const;  // feeds for one product

    static inline Handle<EnergyStorageContainer> _working;  // the one that works through a feed
    int _customerCookNum = 0;
    bool _isFull = false;
    float _pace = 1;  // of its animations

    CLASS(EnergyStorageContainer, ProductContainer, CookAnimation, AcceptIngredientId, MultistageCookerTimer)
};

}  // namespace Game
