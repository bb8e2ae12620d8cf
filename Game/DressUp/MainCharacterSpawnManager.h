// The one dressed heroine whom all scenes and windows borrow from here. Building her takes a while, so nobody makes one
// of their own: they lend her, show her, and give her back. They never destroy her.
//
//     Handle<SceneObject> heroine = co_await MainCharacterSpawnManager::Instance()->Spawn(true);
//     …
//     MainCharacterSpawnManager::Instance()->RecycleSpawn(false).Detach();
#pragma once

#include <memory>
#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Stage/SceneObject.h"
#include "Game/Common/Utilities/MonoSingleton.h"

namespace Game {

class CharacterDressUpController;

// Stands on her object: who dresses her, and whether somebody has changed her clothes without saving them.
class MainCharacterController : public Component {
public:
    Task<> Initialize();    // dresses her as the save says
    Task<> ResetUseSkin();  // back to the saved clothes, if they were changed
    void SetIsDirtySkin() { _isDirtySkin = true; }
    const std::shared_ptr<CharacterDressUpController>& DressUpController() const { return _dressUpController; }

private:
    std::shared_ptr<CharacterDressUpController> _dressUpController;
    bool _isDirtySkin = false;

    CLASS(MainCharacterController, Component)
};

class MainCharacterSpawnManager : public MonoSingleton<MainCharacterSpawnManager> {
public:
    Task<> Initialize();  // makes her, unless somebody does so already
    // Lends her to whoever asks, idle; none when she can't be made. She looks to the left when flipped.
    Task<Handle<SceneObject>> Spawn(bool isFlipX = false);
    Task<> RecycleSpawn(bool isUnloadUnusedAssets);  // takes her back from whoever has her
    Task<> ResetSpawn();                             // a new one, after the save was replaced

    // Another one that looks as she does now, and is the caller's.
    Handle<SceneObject> CloneSkeleton(bool isFlipX, bool playDefaultAnimation) const;

    // Puts something on her at once, and saves it.
    Task<> ImmediateUseSkin(int skinId, bool takeOffHat);

    bool IsCreatingSpawn() const { return !_creation.IsDone(); }
    const Handle<SceneObject>& MainCharacterObj() const { return _heroine; }
    std::shared_ptr<CharacterDressUpController> GetCharacterDressUpController() const;  // null until she was made
    std::string GetAnimationSuffix() const;  // of her pose; empty without her
    std::string GetIdleAkimboAnimationName() const;

protected:
    void Init() override;

private:
    Task<> CreateSpawn();  // one at a time: all who need her wait for the same
    Task<> Make();
    void GoHome();

    Handle<SceneObject> _heroine;
    bool _isLent = false;
    Task<> _creation;

    CLASS(MainCharacterSpawnManager, Component)
};

}  // namespace Game
