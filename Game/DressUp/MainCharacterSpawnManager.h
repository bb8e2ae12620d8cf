// The one heroine whom all scenes and windows borrow from here.
#pragma once

#include <memory>

#include "Engine/Core/Task.h"
#include "Engine/Stage/SceneObject.h"
#include "Game/Common/Utilities/MonoSingleton.h"

namespace Game {

class CharacterDressUpController;

class MainCharacterSpawnManager : public MonoSingleton<MainCharacterSpawnManager> {
public:
    Task<> Initialize();  // dresses her as the save says
    // Lends her to whoever asks, idle and undressed of effects; none when she can't be made. She looks to the left when
    // flipped.
    Task<Handle<SceneObject>> Spawn(bool isFlipX = false);
    Task<> RecycleSpawn(bool isUnloadUnusedAssets);  // takes her back from whoever has her
    std::shared_ptr<CharacterDressUpController> GetCharacterDressUpController() const;  // null until she was made

    CLASS(MainCharacterSpawnManager, Component)
};

}  // namespace Game
