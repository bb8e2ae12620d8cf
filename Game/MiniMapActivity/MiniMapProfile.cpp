#include "Game/MiniMapActivity/MiniMapProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"
#include "Game/Server/DataModels/InGameEvent.h"

namespace Game {

REGISTER_CLASS(MiniMapProfile);

bool MiniMapProfile::CheckIsActive() const {
    ActivityStatus status = GetStatus();
    return EventConfig &&
           (status == ActivityStatus::IsActive || status == ActivityStatus::SettledAndWaitReceiveRewards);
}

bool MiniMapProfile::CheckIsNeedShowDecoration() const {
    return EventName == "Halloween";
}

void MiniMapProfile::UpdateLocalData(const InGameEvent& event) {
    auto config = std::make_shared<MiniMapConfig>(event.ConvertConfig<MiniMapConfig>());
    ServerActivity::UpdateLocalData(event);
    EventConfig = config;
    EventName = event.EventName;
    RequirementToJoin = config->Requirement;
    SaveToCache();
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
