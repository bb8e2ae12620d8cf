// What the lesson in the clothing shop needs.
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/DressUp/Shop/DressUpShopWindow.h"
#include "Game/DressUp/Wardrobe/DressUpSkinList.h"
#include "Game/Guide/GuideConfig.h"
#include "Game/Guide/GuideRules.h"

namespace Game {

REGISTER(GuideListItem{{3220242}, [](const Handle<UIComponent>& tabs, int group) -> Handle<UIObject> {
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
REGISTER(GuidePreparation{{3220243}, WaitForClothes});

}  // namespace Game
