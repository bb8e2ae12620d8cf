#include "Game/Activity/ReturnPack/ReturnPackProfile.h"

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/SceneManagement/SceneMessages.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/DateTimeUtils.h"

namespace Game {

REGISTER_CLASS(ReturnPackProfile);
REGISTER_CLASS(ReturnPackConfig);

const ReturnPackEntry* ReturnPackConfig::GetStageEntry(int daysAway) const {
    const ReturnPackEntry* found = nullptr;
    for (const ReturnPackEntry& row : Entries)
        if (row.Requirement <= daysAway && (!found || row.Id > found->Id)) found = &row;
    return found;
}

void ReturnPackProfile::CheckActive(const std::string& scene) {
    if (std::optional<int> daysAway = _absence.DaysOnEntering(scene)) CheckReturnPack(*daysAway);
}

// It takes the place of one that he never opened.
void ReturnPackProfile::CheckReturnPack(int daysAway) {
    const ReturnPackEntry* row = Config<ReturnPackConfig>().GetStageEntry(daysAway);
    if (!row) return;
    ClaimedReward = false;
    DaysOfLeft = daysAway;
    Stage = row->Id;
    ActivityDateTime = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc());
    SaveToCache();
}

std::vector<Reward> ReturnPackProfile::GetPackRewards() const {
    const ReturnPackEntry* row = Config<ReturnPackConfig>().QueryById(Stage);
    return row ? row->Rewards : std::vector<Reward>();
}

std::vector<Reward> ReturnPackProfile::ClaimPack() {
    std::vector<Reward> rewards = GetPackRewards();
    ClaimedReward = true;
    Stage = -1;
    SaveToCache();
    return rewards;
}

bool ReturnPackProfile::CheckIsDuringReturned() const {
    constexpr double Week = 7 * 24 * 60 * 60;
    const std::optional<DateTime> back = DateTime::Read(ActivityDateTime);
    return back && *back - TimeKit::GetServerTimeUtc() >= -Week;
}

ActivityStatus ReturnPackProfile::GetStatus() const {
    return Stage < 1 || ClaimedReward ? ActivityStatus::Unavailable : ActivityStatus::IsActive;
}

void ReturnPackProfile::RegisterMessages() {
    Messages().RegisterMessage(MessageKey::SceneController_SceneEntered, this, &ReturnPackProfile::CheckActive);
}
void ReturnPackProfile::RemoveMessages() {
    Messages().RemoveMessage(this);
}

}  // namespace Game
