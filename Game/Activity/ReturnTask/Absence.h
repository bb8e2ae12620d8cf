// How long the player was away before this run of the game. What greets him has one, hears of each scene, and gets the
// answer once, when he first comes to the town:
//
//     if (std::optional<int> days = _absence.DaysOnEntering(scene)) Welcome(*days);
//
// Nothing for whoever was never here before, or can't be greeted yet.
#pragma once

#include <optional>
#include <string>

#include "Engine/Data/DateTime.h"
#include "Game/Engine.h"

namespace Game {

class Absence {
public:
    static constexpr int SystemId = 402011;  // that opens everything of this kind
    std::optional<int> DaysOnEntering(const std::string& scene);
    static int WholeDaysSince(DateTime moment);

private:
    std::optional<DateTime> _lastLogin;  // before the start window's Play button writes another
    bool _isAnswered = false;
};

}  // namespace Game
