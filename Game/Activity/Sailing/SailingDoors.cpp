#include "Game/Activity/EventWindow.h"
#include "Game/Activity/Sailing/SailingPreviewWindow.h"
#include "Game/Activity/Sailing/SailingProfile.h"
#include "Game/Activity/Sailing/SailingWindow.h"
#include "Game/Common/Persistence/GameSave.h"

namespace Game {

static void OpenRace() {
    bool hasData = IsServerInReach() && Profile<SailingProfile>()->EventConfig;
    OpenUnlessOffline(hasData, OpenWindow<SailingWindow>);
}
REGISTER(EventWindow::Of<SailingProfile>(OpenRace));
REGISTER(EventWindow::Of<SailingProfile>(OpenWindow<SailingPreviewWindow>, EventWindow::Preview));

}  // namespace Game
