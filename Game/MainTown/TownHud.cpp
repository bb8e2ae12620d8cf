#include "Game/MainTown/TownHud.h"

#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRelations.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SceneManagement/SceneMessages.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {

UI_CLASS(TownHud);

Task<Handle<ITownDisplay>> TownHud::Open() {
    static Handle<TownHud> shown;
    if (shown) shown->Dispose();
    for (auto [folder, name] :
         {std::pair{"UI/Common/", "CommonHUDPackage"}, {"UI/", "MainTownPackage"}, {"UI/", "GameLevelPackage"}}) {
        Handle<UIPackage> package = co_await ToolkitUtils::AddPackage(folder, name);
        if (package) co_await package->ReloadAssets();  // an earlier change of the scene took its pictures away
    }
    shown = UIPackage::Create<TownHud>("ui://MainTownPackage/TownHud");
    if (!shown) co_return nullptr;
    UIRoot::Get().Insert(shown, 0);  // below all windows
    shown->MakeFullScreen();
    shown->Relations().Add(&UIRoot::Get(), UIRelation::Size);
    // It would lie over the loading picture.
    Messages().RegisterMessage(MessageKey::SceneController_JumpScene, shown.Life(), [] { shown->Dispose(); });
    co_return shown;
}

void TownHud::Constructed() {
    auto money = Need<CommonCurrencyHudComponent>("CurrencyHud");
    float right = money->X() + money->Width();
    int city = Profile<RestaurantProfile>()->CurCityId();
    money->SetData(std::vector{CurrencyConfig::Gem, Config<CityConfig>().GetCoinIdByCityId(city)});
    money->SetX(right - money->Width());
}

}  // namespace Game
