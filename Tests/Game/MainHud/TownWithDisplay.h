// The town with what lies over it.
#pragma once

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/MainHud/MainMapWindow.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {

class TownWithDisplay : public GameWindows {
public:
    Handle<MainMapWindow> Display;

    // Until the player may touch something.
    void Come() {
        Windows().DestroyAllWindows();
        Scene::Load("MainTown", false);
        Pass(2);
        Display = Open<MainMapWindow>();
        for (int i = 0; i < 300 && !UITouchController::IsEnabled(); ++i) Frame::Step(Step);
        constexpr int Calm = 5;  // half seconds; a house that opens takes the eyes along for shorter
        for (int i = 0, calm = 0; i < 60 && calm < Calm; ++i) {  // praise comes first
            Pass(0.5);
            const bool isFree = Windows().GetTopWindow() == Display && UITouchController::IsEnabled();
            calm = isFree ? calm + 1 : 0;
            if (!isFree) PressBack();
        }
    }
    template <class T = UIComponent>
    Handle<T> Part(std::string_view path) {
        return Display->Content()->Need<T>(path);
    }
    // All levels up to this one, each with so many stars.
    static void Win(int lastLevel, int stars = 3) {
        for (const LevelEntry& level : Config<LevelConfig>().AllEntries())
            if (level.Id <= lastLevel) Profile<RestaurantProfile>()->UpdatePassedLevel(level.Id, stars, 100, 0);
        constexpr int ClothingShop = 401010, Album = 401017, PetHome = 401004;
        for (int house : {ClothingShop, PetHome})  // else their opening is celebrated first
            Profile<BuildingProfile>()->DebugUnlock(house);
        for (int system : {ClothingShop, Album}) Profile<SystemProfile>()->Unlock(system);
    }
};

}  // namespace Game
