// Which wearable things are new to the player.
#pragma once

#include "Game/Engine.h"

namespace Game {

enum class RedPointEventType : int;

class DressUpRedPointDataCtrl {
public:
    // Of the group that the badge is for, or any.
    bool QueryRedPointStatusByRedPointEventType(RedPointEventType eventType) const;
};

}  // namespace Game
