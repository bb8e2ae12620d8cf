// Rewards for a number of watched adverts.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class AdsTimesRewardWindow : public UnbuiltWindow<> {
    WINDOW(AdsTimesRewardWindow)
};

}  // namespace Game
