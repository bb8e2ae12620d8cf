// The days in which a player who has come back gets more than others.
#pragma once

#include "Game/Activity/BaseActivity.h"

namespace Game {

class ReturnPackProfile : public BaseActivity {
public:
    bool CheckIsDuringReturned() const;
    CLASS(ReturnPackProfile, BaseActivity)
};

}  // namespace Game
