// The road is open while its windows are looked at.
#include "Game/Activity/ChristmasMap/ChristmasMapProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Tests/Game/Activity/ChristmasMap/RoadEvents.h"
#include "Tests/Game/RunningGame.h"
#include "Tests/Game/WindowCase.h"

namespace Game {

// The event is local and lives just for the call. The null result means that there is nothing for
// the caller to hold.
static std::shared_ptr<void> Announced() {
    InGameEvent road = RoadEvent(DeliveredRoad(RunningGame::BuiltContent()));
    Profile<ChristmasMapProfile>()->OnServerDataFetched(&road);
    return nullptr;
}
// The function is handed over without being called, so registering a case does not touch the
// profile yet.
REGISTER(WindowCase{"ChristmasMapWindow", {}, Place::HolidayMap, Announced});
REGISTER(WindowCase{"ChristmasMapPreviewWindow", {}, Place::Town, Announced});

}  // namespace Game
