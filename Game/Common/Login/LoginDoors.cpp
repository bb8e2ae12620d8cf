// Where a player meets his account while he plays.
#include "Game/Common/Login/ProgressReplaceWindow.h"
#include "Game/Common/Login/SaveFileSynchronizer.h"
#include "Game/MainTown/TownPopups.h"

namespace Game {

// Another device has played on since this one was in the start screen, which asks by itself.
REGISTER(TownPopup::When<ProgressReplaceWindow>(
             [] {
                 SaveFileSynchronizer& saves = SaveFileSynchronizer::Instance();
                 return saves.NeedToShowProgressWindow && !saves.CheckImmediateUseServerData();
             },
             2)
             .Owed());

}  // namespace Game
