/*
 * Registers the activity pass with the shared systems: its server event and config, its profile,
 * the window that opens for it, and a town popup that asks CanAutoOpenWindow first.
 */
#include "Game/ActivePack/ActivityPassProfile.h"
#include "Game/ActivePack/ActivityPassWindow.h"
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/Server/EventKind.h"

namespace Game {

REGISTER(EventKind::Of<ActivityPassProfile, ActivityPassConfig>());
REGISTER(GameActivity{[] { return Profile<ActivityPassProfile>(); }});
REGISTER(EventWindow::Of<ActivityPassProfile>(OpenWindow<ActivityPassWindow>));
REGISTER(TownPopup::When<ActivityPassWindow>([] { return Profile<ActivityPassProfile>()->CanAutoOpenWindow(); }, 8));

}  // namespace Game
