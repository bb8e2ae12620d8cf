/*
 * Signs the race up with the game's activities, event windows, town visits and town popups. The
 * functions registered here are called back later and look the profile up each time, so none of
 * them holds on to it.
 */
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Activity/Sailing/SailingMessages.h"
#include "Game/Activity/Sailing/SailingPreviewWindow.h"
#include "Game/Activity/Sailing/SailingProfile.h"
#include "Game/Activity/Sailing/SailingWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/MainTown/TownVisit.h"
#include "Game/Server/EventKind.h"

namespace Game {

static void OpenRace() {
    bool hasData = IsServerInReach() && Profile<SailingProfile>()->EventConfig;
    OpenUnlessOffline(hasData, OpenWindow<SailingWindow>);
}
REGISTER(GameActivity{[] { return Profile<SailingProfile>(); }});
REGISTER(EventKind::Of<SailingProfile, SailConfig>());
REGISTER(EventWindow::Of<SailingProfile>(OpenRace));
REGISTER(EventWindow::Of<SailingProfile>(OpenWindow<SailingPreviewWindow>, EventWindow::Preview));

// The other pans have sailed on while the player was away.
static Task<> RefreshRivals() {
    // SailingProfile has a handler for this that moves the rivals at once, so there is nothing to
    // await.
    Messages().DispatchMessage(MessageKey::Sailing_RefershBotScore);
    return {};
}
REGISTER(TownVisit{TownVisit::Arrived, RefreshRivals});
// SetShown spends the automatic opening, but a prize still to be claimed keeps IsAutoShow true.
REGISTER(TownPopup::When<SailingWindow>([] { return Profile<SailingProfile>()->IsAutoShow(); }, TownPopup::Events,
                                        [] { Profile<SailingProfile>()->SetShown(); })
             .Owed());
// No callback marks this one as shown, since the preview window does so itself when it
// initializes.
REGISTER(TownPopup::When<SailingPreviewWindow>([] { return Profile<SailingProfile>()->IsInviting(); }));

}  // namespace Game
