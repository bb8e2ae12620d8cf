// The restaurant duel against another player.
#pragma once

#include <memory>

#include "Game/Common/Utilities/Singleton.h"

namespace Game {

struct LevelEntry;

class RestaurantPKManager : public Singleton<RestaurantPKManager> {
public:
    std::shared_ptr<LevelEntry> GetLevelEntryDeepCopy() const;  // of the running duel; null while there is none
};

}  // namespace Game
