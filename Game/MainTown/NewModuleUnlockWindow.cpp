/*
 * Fills the unlock window with a title, a row each for keys and levels, and a picture. A tap on a
 * row's button comes back to GoButtonOnClick, which closes the window and tells whoever opened it;
 * after that the row itself takes the player on.
 */
#include "Game/MainTown/NewModuleUnlockWindow.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/MainTown/NewModuleUnlockEntity.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {

UI_CLASS(NewModuleUnlockWindow);

Task<> NewModuleUnlockWindow::Initialize(NewModuleUnlockWindowData data) {
    // Kept for as long as the window lives, since the callback in it is needed only at a tap.
    _data = std::move(data);
    bool isCity = _data.NewModuleType == NewModuleType::City;
    const auto& restaurants = Config<RestaurantConfig>();
    std::string name =
        isCity ? Config<CityConfig>().GetCityNameById(_data.Id) : restaurants.GetNameByRegionId(_data.Id);
    Content()
        ->Need("Root/TextTitle")
        ->SetText(StringUtils::GetLocalizedString("STAR_RATING_UNLOCK_NEW_RESTAURANT_2", name));
    CloseWith(Content()->Need<UIButton>("Root/BtnClose"));
    for (auto [row, condition] :
         {std::pair{"Root/UnlockKey", UnlockConditionType::Key}, {"Root/UnlockLevel", UnlockConditionType::Level}})
        Content()
            ->Need<NewModuleUnlockEntity>(row)
            ->Initialize(_data.NewModuleType, condition, _data.Id, [this] { GoButtonOnClick(); });
    // Detached, so that the picture needn't wait for the effect to load.
    UIHolder::Put("Assets/Game/Effects/Effect_UI_tongyongguangxiao1.prefab", Content()->Need("Root/EffectNode"),
                  {3, 3, 3})
        .Detach();
    // A city's icon bears the city's own id, so city 3 shows icon_3 from CityRes_3Package. A
    // restaurant's bears the restaurant id, which has to be looked up from the region.
    if (isCity) return ShowIcon(_data.Id, _data.Id);
    return ShowIcon(restaurants.GetCityIdByRegionId(_data.Id), restaurants.GetIdByRegionId(_data.Id));
}

// Each city brings the pictures of its own.
Task<> NewModuleUnlockWindow::ShowIcon(int cityId, int iconId) {
    std::string package = Format("CityRes_{0}Package", cityId);
    // The package must be there before the icon's address, which names it, can be resolved.
    co_await ToolkitUtils::AddPackage("UI/", package);
    Content()->Need("Root/Icon")->SetIcon(Format("ui://{0}/icon_{1}", package, iconId));
}

void NewModuleUnlockWindow::GoButtonOnClick() {
    // Copied before Close, because _data belongs to the window that is about to go.
    Callback goOn = _data.GoButtonOnClickCallback;
    Close();
    if (goOn) goOn();
}

}  // namespace Game
