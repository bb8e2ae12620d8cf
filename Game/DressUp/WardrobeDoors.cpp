#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/RedPoint/RedPointEventUtil.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/DressUp/DressUpRedPointDataCtrl.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUp/Shop/DressUpShopController.h"
#include "Game/DressUp/Shop/DressUpShopWindow.h"
#include "Game/MainTown/BuildingProfile.h"

namespace Game {

static constexpr int ClothingShopBuilding = 401010;

static bool IsClothingShopOpen() {
    return Profile<BuildingProfile>()->FindOrCreateFileById(ClothingShopBuilding)->Unlocked;
}

void GoToManager::GotoClothShop() {
    if (IsClothingShopOpen()) GoToClothingStore();
}
void GoToManager::GotoChangeDressing() {
    if (IsClothingShopOpen()) GoToScene(SharedConsts::SceneNameDressUp);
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
