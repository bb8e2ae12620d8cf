#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/RedPoint/RedPointEventUtil.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/DressUp/DressUpRedPointDataCtrl.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUp/Shop/DressUpShopController.h"
#include "Game/DressUp/Shop/DressUpShopWindow.h"
#include "Game/MainTown/BuildingProfile.h"

namespace Game {

void GoToManager::GotoClothShop() {
    constexpr int Shop = 401010;
    if (Profile<BuildingProfile>()->FindOrCreateFileById(Shop)->Unlocked) return GoToClothingStore();
    Config<SystemUnlockConfig>().TellWhenItOpens(Shop);
}
void GoToManager::GotoChangeDressing() {
    constexpr int Wardrobe = 401023;
    const auto& systems = Config<SystemUnlockConfig>();
    systems.CheckUnlock(Wardrobe) ? GoToScene(SharedConsts::SceneNameDressUp) : systems.TellWhenItOpens(Wardrobe);
}
void GoToManager::GoToClothingStore() {
    Windows().Open<DressUpShopWindow>().Detach();
}

bool RedPointEventUtil::CheckDressUpCanShowRedPoint(RedPointEventType type) {
    return DressUpRedPointDataCtrl().QueryRedPointStatusByRedPointEventType(type);
}
bool RedPointEventUtil::CheckDressUpCustomization() {
    return Profile<ClosetProfile>()->HaveNewCustomizationSkin;
}
bool RedPointEventUtil::CheckDressUpShop() {
    return DressUpShopController().CheckDisplayRedPoint();
}
REGISTER(Badge{RedPointEventType::DressUpCustomization, {}, RedPointEventUtil::CheckDressUpCustomization});
REGISTER(Badge{RedPointEventType::DressUpShop, {}, RedPointEventUtil::CheckDressUpShop});

static Badge NewInCloset(RedPointEventType type) {
    return {type, {SubjectType::ENET_DressUp_NewSkin}, [](RedPointEventType group, const Value&) {
                return RedPointEventUtil::CheckDressUpCanShowRedPoint(group);
            }};
}
REGISTER(NewInCloset(RedPointEventType::Home_DressUpBtn));
REGISTER(NewInCloset(RedPointEventType::Main_HeadIcon));
static const bool g_groupsHaveBadges = [] {
    auto last = static_cast<int>(RedPointEventType::DressUpPetClothingGroup_1);
    for (auto group = static_cast<int>(RedPointEventType::DressUpClothingGroup_1); group <= last; ++group)
        Registered<Badge>(NewInCloset(static_cast<RedPointEventType>(group)));
    return true;
}();

}  // namespace Game
