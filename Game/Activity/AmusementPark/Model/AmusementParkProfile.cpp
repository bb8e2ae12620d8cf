#include "Game/Activity/AmusementPark/Model/AmusementParkProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(AmusementParkProfile);

bool AmusementParkEventEntry::CheckNeedShowRedPoint() const {
    NotBuilt("AmusementParkEventEntry::CheckNeedShowRedPoint");
    return false;
}

void AmusementParkProfile::CheckEvent() {
    NotBuilt("AmusementParkProfile::CheckEvent");
}

std::shared_ptr<AmusementParkEventEntry> AmusementParkProfile::QueryByEventId(int eventId) {
    for (const auto& event : Events)
        if (event->Id == eventId) return event;
    Events.push_back(std::make_shared<AmusementParkEventEntry>());
    Events.back()->Id = eventId;
    SaveToCache();
    return Events.back();
}

}  // namespace Game
