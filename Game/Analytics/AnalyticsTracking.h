// Tells the analytics services what happens in the game.
#pragma once

#include <string>

#include "Game/Common/Utilities/Singleton.h"

namespace Game {

class AnalyticsTracking : public Singleton<AnalyticsTracking> {
public:
    void Initialize(const std::string& userId, const std::string& countryCode);  // once, after the login
};

}  // namespace Game
