// An advert network that does what the test says.
#pragma once

#include "Game/Ads/AdNetwork.h"

namespace Game {

struct ScriptedNetwork : AdNetwork {
    bool HasAdverts = true;
    AdOutcome Outcome = AdOutcome::Watched;
    int Loads = 0;
    Task<bool> Load(AdType type) override {
        Loads += type == AdType::RewardedVideo;
        co_return HasAdverts;
    }
    Task<AdOutcome> Show(AdType, AdPlacement) override {
        co_await UnscaledSeconds(1);
        co_return Outcome;
    }
};

}  // namespace Game
