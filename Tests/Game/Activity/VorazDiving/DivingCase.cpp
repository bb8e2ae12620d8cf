// The picnic is on while its windows are looked at.
#include "Tests/Game/Activity/VorazDiving/DivingEvents.h"
#include "Tests/Game/RunningGame.h"
#include "Tests/Game/WindowCase.h"

namespace Game {

static std::shared_ptr<void> Announced() {
    AnnounceDiving(DeliveredDiving(RunningGame::BuiltContent()));
    return nullptr;
}
REGISTER(WindowCase{"VorazDivingWindow", {}, Place::Town, Announced});
REGISTER(WindowCase{"VorazDivingPreviewWindow", {}, Place::Town, Announced});

}  // namespace Game
