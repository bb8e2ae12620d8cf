/*
 * Makes the welcome pack known as an activity, as an event window that opens through
 * OpenWindowOnline, and as a town popup that asks CanAutoOpenWindow whether it may appear.
 */
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Activity/WelcomePack/WelcomePackProfile.h"
#include "Game/Activity/WelcomePack/WelcomePackWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/MainTown/TownPopups.h"

namespace Game {

REGISTER(GameActivity{[] { return Profile<WelcomePackProfile>(); }});
REGISTER(EventWindow::Of<WelcomePackProfile>(OpenWindowOnline<WelcomePackWindow>));
REGISTER(TownPopup::When<WelcomePackWindow>([] { return Profile<WelcomePackProfile>()->CanAutoOpenWindow(); }, 15));

}  // namespace Game
