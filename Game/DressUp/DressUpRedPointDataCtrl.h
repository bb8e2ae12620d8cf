// Which wearable things are new to the player: one of them, a group of them, or whatever a badge stands for.
#pragma once

#include "Game/DressUp/DressUpTargetType.h"

namespace Game {

enum class RedPointEventType : int;

class DressUpRedPointDataCtrl {
public:
    bool QueryRedPointStatusById(int id) const;
    bool QueryRedPointStatusByTypeAndGroup(DressUpTargetType type, int group) const;  // None: anything new
    bool QueryRedPointStatusByRedPointEventType(RedPointEventType eventType) const;
    // The badge of a group's tab; None for the groups that have none.
    RedPointEventType QueryRedPointEventType(DressUpTargetType type, int group) const;
};

}  // namespace Game
