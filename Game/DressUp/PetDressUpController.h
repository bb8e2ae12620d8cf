// A pet's figure: what it wears, what it does, and the sound that belongs to it. The sound comes with the animation's
// "sound" events, each time that the pet barks.
//
//     _pet = co_await PetDressUpController::Create(petId, Content()->Need<UIGraph>("PetPlace"), 125);
//     if (_pet) _pet->PlayFeedAnimation(true);
#pragma once

#include <functional>
#include <memory>

#include "Engine/Core/Task.h"
#include "Engine/Stage/SceneObject.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Game/Engine.h"

namespace Game {

class SkeletalAnimation;

class PetDressUpController {
public:
    using SoundCallback = std::function<void(int petId)>;

    // Builds a dressed pet into a window, without its shadow. Null, and logged, when the pet can't be built; null when
    // its place went away meanwhile.
    static Task<std::shared_ptr<PetDressUpController>> Create(int petId, Handle<UIGraph> place, float scale,
                                                              Vec2 position = {});

    PetDressUpController(int petId, Handle<SceneObject> pet);
    Task<> BuildCharacterByProfile();  // as the player has dressed it

    const Handle<SceneObject>& Pet() const { return _pet; }
    void PlayIdleAnimation();
    void PlayInteractAnimation(SoundCallback sound = {});  // once, then idle
    void PlayFeedAnimation(bool isLoop, SoundCallback sound = {}, Callback complete = {});
    void PlayDepressedAnimation(bool isLoop, SoundCallback sound = {}, Callback complete = {});
    void SetColor(float grey);  // 0 to 1; how visible it is stays

private:
    void Play(const char* animation, bool isLoop, SoundCallback sound, Callback complete);
    int _petId;
    Handle<SceneObject> _pet;
    Handle<SkeletalAnimation> _skeleton;
    std::shared_ptr<SoundCallback> _sound = std::make_shared<SoundCallback>();
};

}  // namespace Game
