/*
 * Registers the ways to the Christmas road: its entry, its preview, the popup in town, the count
 * of won levels and the guide's touch on a lantern. Most of them meet in the shared
 * ChristmasMapProfile. Its IsAutoShowPreviewWindow flag ties entry and popup together, since going
 * to the map sets it as well and so ends the invitation.
 */
#include "Game/Activity/ActivityEntryMessages.h"
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/ChristmasMap/ChristmasMapLevelController.h"
#include "Game/Activity/ChristmasMap/ChristmasMapPreviewWindow.h"
#include "Game/Activity/ChristmasMap/ChristmasMapProfile.h"
#include "Game/Activity/ChristmasMap/RoadIsClosed.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Guide/GuideConfig.h"
#include "Game/Guide/GuideRules.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/LevelRules.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/DataModels/SeasonalEvents.h"
#include "Game/Server/EventKind.h"

namespace Game {

static void SetInvited() {
    Handle<ChristmasMapProfile> road = Profile<ChristmasMapProfile>();
    road->IsAutoShowPreviewWindow = true;
    road->SaveToCache();
}

static void GoToHolidayMap() {
    Handle<ChristmasMapProfile> road = Profile<ChristmasMapProfile>();
    if (road->GetStatus() == ActivityStatus::Unavailable) {
        // The entry is closed from the callback, which may run later, so the handle is tested
        // again before it is used.
        return TellThatRoadIsClosed([road] {
            if (road) CloseEntry(*road);
        });
    }
    // Noted before the scene changes, while the current city is still the one the player leaves.
    road->FromCityId = Profile<RestaurantProfile>()->CurCityId();
    SetInvited();  // whoever was there needs no invitation
    GoToScene(SharedConsts::SceneNameChristmasMap);
}
REGISTER(GameActivity{[] { return Profile<ChristmasMapProfile>(); }});
REGISTER(EventKind::Of<ChristmasMapProfile, ChristmasMapConfig>());
REGISTER(EventWindow::Of<ChristmasMapProfile>(GoToHolidayMap));
REGISTER(EventWindow::Of<ChristmasMapProfile>(OpenWindow<ChristmasMapPreviewWindow>, EventWindow::Preview));

static void LightLantern(Deed deed, const DeedDetails&) {
    if (deed != Deed::WonLevel) return;
    const LevelInfo& level = *Level()->LevelInfo();
    // Both must hold: the level lies on an event map and is of the Christmas kind. Other wins
    // leave the road as it is.
    if (level.Rules().LiesOnEventMap && level.ActivityLevelType() == ActivityLevelType::Christmas)
        Profile<ChristmasMapProfile>()->SetLevelPassed(level.LevelId());
}
REGISTER(DeedCounter{5, LightLantern});

static bool IsInviting() {
    Handle<ChristmasMapProfile> road = Profile<ChristmasMapProfile>();
    // All three must hold, and the flag is asked first, so an invited player is turned down
    // without looking at the assets.
    return !road->IsAutoShowPreviewWindow && road->CanAutoOpenWindow() && road->IsAssetExists();
}
REGISTER(TownPopup::When<ChristmasMapPreviewWindow>(IsInviting, TownPopup::AfterLessons, SetInvited));

REGISTER(GuideTouch{GUIType::ChristmasMapLevelButton, [](const Handle<SceneObject>& target, const GuideEntry&) {
                        // The touched object may be a part of the lantern, so its parents are
                        // searched too. OnClick itself ignores a lantern that isn't next.
                        if (auto lantern = target->GetInParents<ChristmasMapLevelItem>()) lantern->OnClick();
                    }});

}  // namespace Game
