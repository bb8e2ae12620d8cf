// What lessons about clothes need, in the shop and in the wardrobe.
#include <algorithm>

#include "Engine/Toolkit/UIList.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/DressUp/Model/CharacterDressUpProfile.h"
#include "Game/DressUp/Model/Garments.h"
#include "Game/DressUp/Shop/DressUpShopWindow.h"
#include "Game/DressUp/Wardrobe/DressUpSkinList.h"
#include "Game/DressUp/Wardrobe/DressUpWindow.h"
#include "Game/Guide/GuideConfig.h"
#include "Game/Guide/GuideRules.h"
#include "Game/Guide/Lessons.h"
#include "Game/MainTown/BuildingProfile.h"

namespace Game {

REGISTER(GuideListItem{{Lessons::ClothingShop, Lessons::NewDress},
                       [](const Handle<UIComponent>& tabs, int group) -> Handle<UIObject> {
                           for (const auto& tab : tabs->ChildrenOf<DressUpGroupItem>())
                               if (tab->Group() == group) return tab;
                           return nullptr;
                       }});

static Task<> WaitForClothes(const GuideEntry&) {
    co_await While([] {
        auto shop = Windows().FindUIView<DressUpShopWindow>();
        return shop && shop->IsLoadingSkinGList();
    });
}
REGISTER(GuidePreparation{{Lessons::TryingOn}, WaitForClothes});

static bool IsShowingClothes() {
    auto wardrobe = Windows().FindUIView<DressUpWindow>();
    return !wardrobe || !wardrobe->IsLoadingSkinGList();
}
REGISTER(GuidePreparation{{Lessons::Wardrobe, Lessons::NewDressOn},
                          [](const GuideEntry&) -> Task<> { co_await Until(IsShowingClothes); }});

REGISTER(GuideCondition{{Lessons::ClothingShopDoor},
                        [] { return Profile<BuildingProfile>()->QueryIsUnlockById(Systems::ClothingShop); }});
// Who has it on already needs no help.
REGISTER(GuideCondition{{Lessons::NewDress}, [] {
                            const auto& worn = Profile<CharacterDressUpProfile>()->InUseItems;
                            return !std::ranges::count(worn, Garments::LessonDress, &ClothingItem::Id);
                        }});

}  // namespace Game
