#include "Game/Album/AlbumRedPointDataCtrl.h"
#include "Game/Album/AlbumWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/RedPoint/RedPointEventUtil.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/UI/UISystem.h"

namespace Game {

void GoToManager::WatchAlbum() {
    Windows().Open<AlbumWindow>().Detach();
}

bool RedPointEventUtil::CheckAlbumCanShowRedPoint(AlbumType type) {
    return Profile<SystemProfile>()->QuerySystemIsUnlockById(SystemUnlockConfig::AlbumId) &&
           AlbumRedPointDataCtrl().CheckAlbumCanShowRedPoint(type);
}

static Badge NewInAlbum(RedPointEventType badge, AlbumType type) {
    return {
        badge, {SubjectType::ENET_Album_HasNew}, [type] { return RedPointEventUtil::CheckAlbumCanShowRedPoint(type); }};
}
REGISTER(NewInAlbum(RedPointEventType::Main_AlbumBtn, AlbumType::None));
REGISTER(NewInAlbum(RedPointEventType::AlbumTabPicture, AlbumType::Picture));
REGISTER(NewInAlbum(RedPointEventType::AlbumTabCollection, AlbumType::Collection));
REGISTER(NewInAlbum(RedPointEventType::AlbumTabRole, AlbumType::Role));
REGISTER(NewInAlbum(RedPointEventType::MainTownBottomMenu, AlbumType::None));

}  // namespace Game
