#include "Game/Activity/EventWindow.h"
#include "Game/Activity/Puzzle/PuzzleActivityMainWindow.h"
#include "Game/Activity/Puzzle/PuzzleActivityProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Server/DataModels/SeasonalEvents.h"
#include "Game/Server/EventKind.h"

namespace Game {

static void OpenPuzzle() {
    bool hasData = IsServerInReach() && Profile<PuzzleActivityProfile>()->EventConfig;
    OpenUnlessOffline(hasData, OpenWindow<PuzzleActivityMainWindow>);
}
REGISTER(EventKind::Of<PuzzleActivityProfile, PuzzleConfig>());
REGISTER(EventWindow::Of<PuzzleActivityProfile>(OpenPuzzle));

}  // namespace Game
