#include "Game/Activity/AmusementPark/Model/AmusementParkProfile.h"

#include <algorithm>

#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(AmusementParkProfile);

bool AmusementParkEventEntry::CheckNeedShowRedPoint() const {
    NotBuilt("AmusementParkEventEntry::CheckNeedShowRedPoint");
    return false;
}

DateTime AmusementParkEventEntry::GetStartDateTime() const {
    NotBuilt("AmusementParkEventEntry::GetStartDateTime");
    return {};
}

std::vector<std::shared_ptr<AmusementParkEventEntry>> AmusementParkProfile::GetInactiveEvents() const {
    NotBuilt("AmusementParkProfile::GetInactiveEvents");
    return {};
}

void AmusementParkProfile::CheckEvent() {
    NotBuilt("AmusementParkProfile::CheckEvent");
}

std::shared_ptr<AmusementParkEventEntry> AmusementParkProfile::QueryByEventId(int eventId) {
    if (auto event = FindById(Events, eventId)) return event;
    Events.push_back(std::make_shared<AmusementParkEventEntry>());
    Events.back()->Id = eventId;
    SaveToCache();
    return Events.back();
}

int AmusementParkProfile::GetChallengeRestaurantIdByLevelType(LevelType type) {
    int event = AmusementParkConfig::GetEventIdByLevelType(type);
    return event == -1 ? -1 : QueryByEventId(event)->RestaurantId;
}

void AmusementParkProfile::SetChallengeRestaurantIdByLevelType(LevelType type, int restaurantId) {
    int event = AmusementParkConfig::GetEventIdByLevelType(type);
    if (event != -1) QueryByEventId(event)->RestaurantId = restaurantId;
}

void AmusementParkProfile::UpgradeHistoryByLevelType(LevelType type, int wave) {
    int event = AmusementParkConfig::GetEventIdByLevelType(type);
    if (event == -1) return;
    int& best = QueryByEventId(event)->HistoryMaxWave;
    best = std::max(best, wave);
    SaveToCache();
}

void AmusementParkProfile::CostLeftTimeByEventId(int eventId) {
    int& left = QueryByEventId(eventId)->LeftTimes;
    left = std::max(0, left - 1);
    CheckExchangeShopGuide = true;
    SaveToCache();
}

DateTime AmusementParkProfile::GetCurActivityDateTime() {
    NotBuilt("AmusementParkProfile::GetCurActivityDateTime");
    return {};
}

}  // namespace Game
