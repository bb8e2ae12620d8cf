// The hour in which the coins of the last city can still be exchanged.
#pragma once

#include "Game/Activity/BaseActivity.h"

namespace Game {

class CityCoinsExchangeProfile : public BaseActivity {
public:
    bool CheckIsTimeOut();           // forgets an exchange that is over
    void UnlockNewCity(int cityId);  // begins anew, with the coins of the city before it

    CLASS(CityCoinsExchangeProfile, BaseActivity)
};

}  // namespace Game
