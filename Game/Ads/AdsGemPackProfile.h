// A pack of gems for watching adverts.
#pragma once

#include "Game/Activity/BaseActivity.h"

namespace Game {

class AdsGemPackProfile : public BaseActivity {
public:
    void WatchAds();

    CLASS(AdsGemPackProfile, BaseActivity)
};

}  // namespace Game
