/*
 * Makes the flower event known to the activities, the server's events, the guide and the town's
 * popups, by registrations that hand over functions to be asked later.
 */
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Activity/RizavEvir/RizavEvirMainWindow.h"
#include "Game/Activity/RizavEvir/RizavEvirProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/GuideRules.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/Server/EventKind.h"

namespace Game {

REGISTER(GameActivity{[] { return Profile<RizavEvirProfile>(); }});
REGISTER(EventKind::Of<RizavEvirProfile, RizavEvirConfig>());
REGISTER(EventWindow::Of<RizavEvirProfile>(OpenWindow<RizavEvirMainWindow>));
REGISTER(EventWindow::Of<RizavEvirProfile>(OpenWindow<RizavEvirPreviewWindow>, EventWindow::Preview));

// Whoever can soon join in is shown the way first.
REGISTER(GuideCondition{{Lessons::FlowerEntry}, [] { return Profile<RizavEvirProfile>()->LeftLevel() <= 1; }});

static bool Opens(StreakProfile::Opens window) {
    Handle<RizavEvirProfile> event = Profile<RizavEvirProfile>();
    // Neither window comes up by itself until the player has opened one before or finished the
    // lesson, so a popup can't get ahead of the guide. After that the profile names the one window
    // that is due, and the other stays away.
    const bool isKnown = event->HadOpenedActivityWindow || Guides().CheckGuideComplete(Lessons::FlowerEntry);
    return isKnown && event->CheckAutoOpenWindow() == window;
}
REGISTER(TownPopup::When<RizavEvirMainWindow>([] { return Opens(StreakProfile::Opens::Main); }).Owed());
REGISTER(TownPopup::When<RizavEvirPreviewWindow>([] { return Opens(StreakProfile::Opens::Preview); }));

}  // namespace Game
