// The card of the restaurant duel.
#pragma once

#include "Game/Activity/AmusementPark/CompActivityBase.h"

namespace Game {

class RedPointNodeBase;

class CompRestaurantPKItem : public CompActivityBase {
public:
    void Initialize();
    void CheckGuide() override;
    void RefreshUI() override;

private:
    void OnPlayButtonClick();

    Handle<RedPointNodeBase> _redPoint;
};

}  // namespace Game
