#include "Game/Activity/ReturnTask/Absence.h"

#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/TimeCore/TimeKit.h"

namespace Game {

int Absence::WholeDaysSince(DateTime moment) {
    constexpr double Day = 24 * 60 * 60;
    return static_cast<int>((TimeKit::GetServerTimeUtc() - moment) / Day);
}

std::optional<int> Absence::DaysOnEntering(const std::string& scene) {
    if (scene == "GameStart") {
        DateTime last;
        const bool isKnown = Profile<PlayerBehaviorProfile>()->TryGetLastLoginDateTime(last);
        _lastLogin = isKnown ? std::optional(last) : std::nullopt;
    }
    if (scene.find("MainTown") == std::string::npos || std::exchange(_isAnswered, true)) return std::nullopt;
    if (!_lastLogin || !Config<SystemUnlockConfig>().CheckUnlock(SystemId)) return std::nullopt;
    return WholeDaysSince(*_lastLogin);
}

}  // namespace Game
