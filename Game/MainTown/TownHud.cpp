#include "Game/MainTown/TownHud.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/MainTown/RestaurantDoors.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {

UI_CLASS(RestaurantSign);
UI_CLASS(TownHud);

void RestaurantSign::Constructed() {
    OnClick.Add(this, &RestaurantSign::Enter);
}

void RestaurantSign::Show(const RestaurantDataEntry& restaurant) {
    _restaurantId = restaurant.Id;
    _region = restaurant.Region;
    const auto& restaurants = Config<RestaurantConfig>();
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    Need("Food")->SetIcon("ui://MainTownPackage/Food_" + std::to_string(_region));
    Need("TextName")->SetText(restaurants.GetNameByRegionId(_region));
    Need("TextStars")
        ->SetText(
            Format("{0}/{1}", progress->GetRestaurantsSumScore(_region), restaurants.GetMaxScoreByRegionId(_region)));
    Need("TextKeys")
        ->SetText(Format("{0}/{1}", progress->QueryKeyCountByCityId(restaurant.CityId), restaurant.UnLockKey));
    SelectPage("State", RestaurantDoors::IsOpen(_restaurantId)       ? "Open"
                        : RestaurantDoors::HasKitchen(_restaurantId) ? "Locked"
                                                                     : "Soon");
}

void RestaurantSign::Enter() {
    if (!RestaurantDoors::IsOpen(_restaurantId))
        return UIWindowHelper::ShowTips(RestaurantDoors::WhatIsMissing(_restaurantId));
    Windows().Open<LevelScoreWindow>(LevelScoreWindowData{_region}).Detach();
}

void RestaurantSign::Swing() {
    Transition("Swing").Play();
}

void TownHud::Constructed() {
    _signs = Need<UIList>("Signs");
    auto money = Need<CommonCurrencyHudComponent>("CurrencyHud");
    float right = money->X() + money->Width();
    int city = Profile<RestaurantProfile>()->CurCityId();
    money->SetData(std::vector{CurrencyConfig::Gem, Config<CityConfig>().GetCoinIdByCityId(city)});
    money->SetX(right - money->Width());
    Refresh();
}

void TownHud::Refresh() {
    _signs->ReturnAll();
    int city = Profile<RestaurantProfile>()->CurCityId();
    for (const RestaurantDataEntry* restaurant : Config<RestaurantConfig>().GetRestaurantsByCityId(city))
        _signs->AddItem().As<RestaurantSign>()->Show(*restaurant);
}

void TownHud::PointTo(int restaurantId) {
    int index = 0;
    int city = Profile<RestaurantProfile>()->CurCityId();
    for (const RestaurantDataEntry* restaurant : Config<RestaurantConfig>().GetRestaurantsByCityId(city)) {
        if (restaurant->Id == restaurantId) _signs->ItemAt(index).As<RestaurantSign>()->Swing();
        ++index;
    }
}

}  // namespace Game
