#include "Game/MiniMapActivity/MiniMapProfile.h"
#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(MiniMapProfile);

bool MiniMapProfile::CheckIsActive() const {
    ActivityStatus status = GetStatus();
    return EventConfig &&
           (status == ActivityStatus::IsActive || status == ActivityStatus::SettledAndWaitReceiveRewards);
}

bool MiniMapProfile::CheckIsNeedShowDecoration() const {
    NotBuilt("MiniMapProfile::CheckIsNeedShowDecoration");
    return false;
}

void MiniMapProfile::SetRestaurantKayByRestaurantIndex(int) {
    NotBuilt("MiniMapProfile::SetRestaurantKayByRestaurantIndex");
}

std::vector<int> MiniMapProfile::GetFestivalRestaurants() const {
    NotBuilt("MiniMapProfile::GetFestivalRestaurants");
    return {};
}

void MiniMapProfile::SetPassedLevel(int) {
    NotBuilt("MiniMapProfile::SetPassedLevel");
}

void MiniMapProfile::AddProgress(int) {
    NotBuilt("MiniMapProfile::AddProgress");
}

}  // namespace Game
