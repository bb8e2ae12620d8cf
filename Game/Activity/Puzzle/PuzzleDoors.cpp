#include "Game/Activity/EventWindow.h"
#include "Game/Activity/Puzzle/PuzzleActivityMainWindow.h"
#include "Game/Activity/Puzzle/PuzzleActivityProfile.h"
#include "Game/Common/Persistence/GameSave.h"

namespace Game {

static void OpenPuzzle() {
    bool hasData = IsServerInReach() && Profile<PuzzleActivityProfile>()->EventConfig;
    OpenUnlessOffline(hasData, OpenWindow<PuzzleActivityMainWindow>);
}
REGISTER(EventWindow::Of<PuzzleActivityProfile>(OpenPuzzle));

}  // namespace Game
