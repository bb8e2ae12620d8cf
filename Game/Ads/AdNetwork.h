// The network that brings adverts, as little of it as the game needs. Platforms bring one; TestAdverts stands in for
// it.
#pragma once

#include <functional>

#include "Engine/Core/Task.h"
#include "Game/Ads/AdPlacement.h"
#include "Game/Engine.h"

namespace Game {

struct AdImpression;

enum class AdOutcome {
    Watched,  // long enough for a reward
    Skipped,
    Failed  // the player saw nothing
};

class AdNetwork {
public:
    virtual ~AdNetwork() = default;
    std::function<void(const AdImpression&)> Paid;  // called whenever an advert that was seen earns something
    virtual Task<bool> Load(AdType type) = 0;       // false: there is none to be had
    virtual Task<AdOutcome> Show(AdType type,
                                 AdPlacement placement) = 0;  // the one that was loaded; ends when it is over
};

}  // namespace Game
