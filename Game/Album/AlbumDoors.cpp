/*
 * Ties the album to the rest of the game by registration: its button on the main screen, the
 * badges, the collecting of items and the condition for the lesson on recaps. Nothing here is
 * called directly except WatchAlbum; the registered functions run when their systems ask for them.
 */
#include "Game/Album/AlbumWindow.h"
#include "Game/Common/Album/AlbumProfile.h"
#include "Game/Common/Album/AlbumRedPointDataCtrl.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Guide/GuideRules.h"
#include "Game/Guide/Lessons.h"
#include "Game/MainHud/HudFeature.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

void GoToManager::WatchAlbum() {
    Windows().Open<AlbumWindow>().Detach();
}

REGISTER(HudFeature{"BtnAlbum", Systems::Album, GoToManager::WatchAlbum, RedPointEventType::Main_AlbumBtn});

// Ties one badge to one book and names the subject it depends on. The state is worked out anew at
// each check, so nothing has to be kept in step.
static Badge NewInAlbum(RedPointEventType badge, AlbumType type) {
    return {badge, {SubjectType::ENET_Album_HasNew}, [type] {
                return AlbumRedPointDataCtrl().CheckAlbumCanShowRedPoint(type);
            }};
}
// None stands for the album as a whole. The town's bottom menu below uses the same check, so both
// badges agree.
REGISTER(NewInAlbum(RedPointEventType::Main_AlbumBtn, AlbumType::None));
REGISTER(NewInAlbum(RedPointEventType::AlbumTabPicture, AlbumType::Picture));
REGISTER(NewInAlbum(RedPointEventType::AlbumTabCollection, AlbumType::Collection));
REGISTER(NewInAlbum(RedPointEventType::AlbumTabRole, AlbumType::Role));
REGISTER(NewInAlbum(RedPointEventType::MainTownBottomMenu, AlbumType::None));

// What guests leave behind comes with the levels.
static void CollectFromLevels(Deed deed, const DeedDetails&) {
    // Other deeds are ignored. The album's constructor makes the same call, so items also arrive
    // when the album is opened.
    if (deed == Deed::ClearedLevel) Profile<AlbumProfile>()->AddEarned();
}
REGISTER(DeedCounter{20, CollectFromLevels});

// The album has just been shown; its stories wait until the second restaurant is under way.
REGISTER(GuideCondition{{Lessons::Recaps},
                        [] { return Profile<RestaurantProfile>()->LevelId >= Levels::Numbered(2, 1); }});

}  // namespace Game
