// The one heroine whom all scenes and windows borrow from here.
#pragma once

#include "Engine/Core/Task.h"
#include "Game/Common/Utilities/MonoSingleton.h"

namespace Game {

class MainCharacterSpawnManager : public MonoSingleton<MainCharacterSpawnManager> {
public:
    Task<> Initialize();                             // dresses her as the save says
    Task<> RecycleSpawn(bool isUnloadUnusedAssets);  // takes her back from whoever has her

    CLASS(MainCharacterSpawnManager, Component)
};

}  // namespace Game
