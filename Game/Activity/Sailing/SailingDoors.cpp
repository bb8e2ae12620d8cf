#include "Game/Activity/EventWindow.h"
#include "Game/Activity/Sailing/SailingPreviewWindow.h"
#include "Game/Activity/Sailing/SailingProfile.h"
#include "Game/Activity/Sailing/SailingWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Server/DataModels/MiniGames.h"
#include "Game/Server/EventKind.h"

namespace Game {

static void OpenRace() {
    bool hasData = IsServerInReach() && Profile<SailingProfile>()->EventConfig;
    OpenUnlessOffline(hasData, OpenWindow<SailingWindow>);
}
REGISTER(EventKind::Of<SailingProfile, SailConfig>());
REGISTER(EventWindow::Of<SailingProfile>(OpenRace));
REGISTER(EventWindow::Of<SailingProfile>(OpenWindow<SailingPreviewWindow>, EventWindow::Preview));

}  // namespace Game
