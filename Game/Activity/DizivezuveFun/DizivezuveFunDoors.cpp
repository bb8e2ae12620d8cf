/*
 * Makes the cake event known to the rest of the game: its profile as an activity, its server data,
 * its main and preview windows, its lesson and its popups in town. The popups share Opens, which
 * asks the profile anew at each check.
 */
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Activity/DizivezuveFun/DizivezuveFunMainWindow.h"
#include "Game/Activity/DizivezuveFun/DizivezuveFunProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/GuideRules.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/Server/EventKind.h"

namespace Game {

REGISTER(GameActivity{[] { return Profile<DizivezuveFunProfile>(); }});
REGISTER(EventKind::Of<DizivezuveFunProfile, DizivezuveFunConfig>());
REGISTER(EventWindow::Of<DizivezuveFunProfile>(OpenWindow<DizivezuveFunMainWindow>));
REGISTER(EventWindow::Of<DizivezuveFunProfile>(OpenWindow<DizivezuveFunPreviewWindow>, EventWindow::Preview));

// Whoever can soon join in is shown the way first.
REGISTER(GuideCondition{{Lessons::CakeEntry}, [] { return Profile<DizivezuveFunProfile>()->LeftLevel() <= 1; }});

// Neither window pops up until the player has opened the event before or has finished its lesson.
// CheckAutoOpenWindow names one window at a time, so the main and the preview popup can't both
// pass on the same answer.
static bool Opens(StreakProfile::Opens window) {
    Handle<DizivezuveFunProfile> event = Profile<DizivezuveFunProfile>();
    const bool isKnown = event->HadOpenedActivityWindow || Guides().CheckGuideComplete(Lessons::CakeEntry);
    return isKnown && event->CheckAutoOpenWindow() == window;
}
REGISTER(TownPopup::When<DizivezuveFunMainWindow>([] { return Opens(StreakProfile::Opens::Main); }).Owed());
REGISTER(TownPopup::When<DizivezuveFunPreviewWindow>([] { return Opens(StreakProfile::Opens::Preview); }));

}  // namespace Game
