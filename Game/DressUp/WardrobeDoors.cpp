/*
 * Holds the ways into the wardrobe and the clothing shop, and registers the shop's button and the
 * badges that announce new things in either. The two Goto functions check whether the place is
 * open and otherwise tell the player when it will be; GoToClothingStore opens the shop without
 * asking. The registrations run during static initialization, while their conditions are evaluated
 * later, when a badge is queried.
 */
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/DressUp/DressUpRedPointDataCtrl.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUp/Shop/DressUpShopController.h"
#include "Game/DressUp/Shop/DressUpShopWindow.h"
#include "Game/MainHud/HudFeature.h"
#include "Game/MainTown/BuildingProfile.h"

namespace Game {

void GoToManager::GotoClothShop() {
    // The shop goes by its building's own record, not by the unlock conditions the wardrobe uses
    // below.
    if (Profile<BuildingProfile>()->FindOrCreateFileById(Systems::ClothingShop)->Unlocked) return GoToClothingStore();
    Config<SystemUnlockConfig>().TellWhenItOpens(Systems::ClothingShop);
}
void GoToManager::GotoChangeDressing() {
    const auto& systems = Config<SystemUnlockConfig>();
    systems.CheckUnlock(Systems::Wardrobe) ? GoToScene(SharedConsts::SceneNameDressUp)
                                           : systems.TellWhenItOpens(Systems::Wardrobe);
}
void GoToManager::GoToClothingStore() {
    Windows().Open<DressUpShopWindow>().Detach();
}

REGISTER(HudFeature{"BtnClothingStore", Systems::ClothingShop, GoToManager::GoToClothingStore,
                    RedPointEventType::DressUpShop});

REGISTER(Badge{
    RedPointEventType::DressUpCustomization, {}, [] { return Profile<ClosetProfile>()->HaveNewCustomizationSkin; }});
REGISTER(Badge{RedPointEventType::DressUpShop, {}, [] { return DressUpShopController().CheckDisplayRedPoint(); }});

// Makes a badge that depends on new skins and passes its own type on, so one function answers for
// them all.
static Badge NewInCloset(RedPointEventType type) {
    return {type, {SubjectType::ENET_DressUp_NewSkin}, [](RedPointEventType group, const Value&) {
                return DressUpRedPointDataCtrl().QueryRedPointStatusByRedPointEventType(group);
            }};
}
REGISTER(NewInCloset(RedPointEventType::Home_DressUpBtn));
REGISTER(NewInCloset(RedPointEventType::Main_HeadIcon));
// The flag only gives the loop a place to run at start-up. Both ends are included, so the group
// types must stay contiguous in the enum.
static const bool g_groupsHaveBadges = [] {
    auto last = static_cast<int>(RedPointEventType::DressUpPetClothingGroup_1);
    for (auto group = static_cast<int>(RedPointEventType::DressUpClothingGroup_1); group <= last; ++group)
        Registered<Badge>(NewInCloset(static_cast<RedPointEventType>(group)));
    return true;
}();

}  // namespace Game
