#include "Game/Guild/Event/GuildEventController.h"

#include <algorithm>

#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/NotBuilt.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"

namespace Game {

Task<int> GuildEventController::InitEventData() {
    NotBuilt("GuildEventController::InitEventData");
    co_return 0;
}

void GuildEventController::UploadScore(LevelGoal, const LevelStatistics&) {
    NotBuilt("GuildEventController::UploadScore");
}

bool GuildEventController::CanClaimStageRewards(int stage) const {
    const std::vector<int>& claimed = Profile<GuildTournamentProfile>()->ClaimedStages;
    return std::find(claimed.begin(), claimed.end(), stage) == claimed.end();
}

int GuildEventController::TeamScore() const {
    NotBuilt("GuildEventController::TeamScore");
    return 0;
}

std::string GuildEventController::GetLeagueName(int league, bool hasSuffix) {
    static constexpr const char* Keys[] = {"GUILD_GRADE_WOODEN", "GUILD_GRADE_IRON",    "GUILD_GRADE_BRONZE",
                                           "GUILD_GRADE_SILVER", "GUILD_GRADE_GOLD",    "GUILD_GRADE_CRYSTAL",
                                           "GUILD_GRADE_CHAMPION"};
    if (league < 0 || league >= static_cast<int>(std::size(Keys))) return "";
    return StringUtils::GetLocalizedText(std::string(Keys[league]) + (hasSuffix ? "_LEAGUE" : ""));
}

}  // namespace Game
