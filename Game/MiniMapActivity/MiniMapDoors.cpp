/*
 * Connects the feast map to the rest of the game by registrations, so that no other code has to
 * call these functions by name. A won level moves the region's progress on, and the next arrival
 * in the town may lead back to the ladder or put the map into the queue of windows. The guide gets
 * its texts and the clothes to point at from here too. All of it asks the profile at the moment of
 * the call and keeps no state.
 */
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideRules.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/MainTown/TownVisit.h"
#include "Game/MiniMapActivity/FeastLessons.h"
#include "Game/MiniMapActivity/FeastLook.h"
#include "Game/MiniMapActivity/LadderNodes.h"
#include "Game/MiniMapActivity/MiniMapMainWindow.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/LevelRules.h"
#include "Game/Server/EventKind.h"

namespace Game {

static void OpenEventRestaurants() {
    // Without a configuration for the event the story is left out, and the window opens by way of
    // the offline check.
    if (!Profile<MiniMapProfile>()->EventConfig) return OpenUnlessOffline(false, OpenWindow<MiniMapMainWindow>);
    OpenAfterStory("ClickMiniMapButton", OpenWindow<MiniMapMainWindow>);
}
REGISTER(GameActivity{[] { return Profile<MiniMapProfile>(); }});
REGISTER(EventKind::Of<MiniMapProfile, MiniMapConfig>());
REGISTER(EventWindow::Of<MiniMapProfile>(OpenEventRestaurants));

// The level after the last one won counts; one that belongs to an earlier feast or was won before doesn't.
static void WalkOnWithWins(Deed deed, const DeedDetails&) {
    // The deed is asked first, so other deeds end here before the level is looked at.
    if (deed != Deed::WonLevel || !Level()->Rules().LiesOnEventMap || !Level()->LevelInfo()->CheckIsMiniMap()) return;
    Handle<MiniMapProfile> map = Profile<MiniMapProfile>();
    const int region = Level()->LevelInfo()->Region();
    // The order matters: the level's state is asked for only when the running event has this
    // region. Only the current level counts, so playing a passed one again adds nothing.
    if (map->GetStatus() != ActivityStatus::Unavailable && map->FindRegion(region) &&
        map->GetLevelState(region, Level()->LevelInfo()->RegionLvl()) == LevelState::Current)
        map->AddProgress(region);
}
REGISTER(DeedCounter{5, WalkOnWithWins});

// From a level back to its ladder; the town waits until the player has seen enough.
static Task<> ComeBackToMap() {
    if (!Profile<MiniMapProfile>()->CanAutoOpenMainWindowByResBack()) co_return;
    auto map = co_await Windows().Open<MiniMapMainWindow>();
    // Ends at once if the window didn't open.
    co_await While([map] { return map && !map->IsClosing(); });  // other windows may cover it
}
REGISTER(TownVisit{TownVisit::Arrived, ComeBackToMap});
// This and the next one name the same window. The queue takes a class only once, so when both are
// due the map doesn't wait there twice.
REGISTER(TownPopup::When<MiniMapMainWindow>([] { return Profile<MiniMapProfile>()->CanAutoOpenWindow(); }).Owed());
REGISTER(TownPopup::When<MiniMapMainWindow>([] {
    return Profile<MiniMapProfile>()->CheckIsActive() && Profile<MiniMapProfile>()->CanAutoOpenWelcomeWindow();
}));

REGISTER(GuideText{{Lessons::FeastEntry}, [](int, const std::string& key) {
                       return StringUtils::GetLocalizedString(key, FeastLook::Title());
                   }});
REGISTER(GuideText{{Lessons::FeastMap}, [](int, const std::string& key) {
                       return StringUtils::GetLocalizedString(key, Profile<MiniMapProfile>()->KeyCount());
                   }});

// The finest clothes of the ladder.
static Handle<UIObject> FindClothes(const Handle<UIComponent>& ladder, int) {
    Handle<CompRestaurantRewardLevel> finest;
    // Steps without clothes give -1 and can't win. Of equals the first one stays: rarities 2, 3, 3
    // give the second step. A ladder without clothes gives an empty handle.
    for (const auto& step : ladder->ChildrenOf<CompRestaurantRewardLevel>())
        if (step->GetClothingRarity() > (finest ? finest->GetClothingRarity() : -1)) finest = step;
    return finest;
}
REGISTER(GuideListItem{{Lessons::FeastClothesShown}, FindClothes});

}  // namespace Game
