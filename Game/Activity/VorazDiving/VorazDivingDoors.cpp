/*
 * Ties the diving event into the game: its profile as an activity and as the receiver of the
 * server's event, its two windows, and the popup in town. The popup comes up by itself only while
 * the event waits to be joined, may still open on its own and has its assets.
 */
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Activity/VorazDiving/VorazDivingPreviewWindow.h"
#include "Game/Activity/VorazDiving/VorazDivingProfile.h"
#include "Game/Activity/VorazDiving/VorazDivingWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/Server/EventKind.h"

namespace Game {

REGISTER(GameActivity{[] { return Profile<VorazDivingProfile>(); }});
REGISTER(EventKind::Of<VorazDivingProfile, VorazDiving>());
REGISTER(EventWindow::Of<VorazDivingProfile>(OpenWindow<VorazDivingWindow>));
REGISTER(EventWindow::Of<VorazDivingProfile>(OpenWindow<VorazDivingPreviewWindow>, EventWindow::Preview));

REGISTER(TownPopup::When<VorazDivingPreviewWindow>([] {
    Handle<VorazDivingProfile> diving = Profile<VorazDivingProfile>();
    return diving->GetStatus() == ActivityStatus::IsWaitJoin && diving->CanAutoOpenWindow() && diving->IsAssetExists();
}));

}  // namespace Game
