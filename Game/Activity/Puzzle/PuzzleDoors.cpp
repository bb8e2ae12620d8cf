/*
 * Connects the jigsaw event with the rest of the game by registering its profile, its config, its
 * window and its popup. Arriving in town counts the login, and the popup opens the window when
 * there is something to see.
 */
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Activity/Puzzle/PuzzleActivityMainWindow.h"
#include "Game/Activity/Puzzle/PuzzleActivityProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Guide/GuideManager.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/MainTown/TownVisit.h"
#include "Game/Server/EventKind.h"

namespace Game {

static void OpenPuzzle() {
    // The config is missing until the server has sent the event, so being in reach alone isn't
    // enough to open the window.
    bool hasData = IsServerInReach() && Profile<PuzzleActivityProfile>()->EventConfig;
    OpenUnlessOffline(hasData, OpenWindow<PuzzleActivityMainWindow>);
}
REGISTER(GameActivity{[] { return Profile<PuzzleActivityProfile>(); }});
REGISTER(EventKind::Of<PuzzleActivityProfile, PuzzleConfig>());
REGISTER(EventWindow::Of<PuzzleActivityProfile>(OpenPuzzle));

static Task<> CountLogin() {
    // May run at every arrival, since a day that was counted already is passed over.
    Profile<PuzzleActivityProfile>()->CheckLastLoginTime();
    return {};
}
REGISTER(TownVisit{TownVisit::Arrived, CountLogin});
REGISTER(TownPopup::When<PuzzleActivityMainWindow>([] {
             Handle<PuzzleActivityProfile> puzzle = Profile<PuzzleActivityProfile>();
             return puzzle->GetStatus() == ActivityStatus::IsActive && puzzle->IsAssetExists() &&
                    Guides().CheckGuideComplete(PuzzleActivityProfile::Introduction) && puzzle->CanAutoOpenWindow();
         }).Owed());

}  // namespace Game
