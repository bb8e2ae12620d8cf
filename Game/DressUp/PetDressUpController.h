// A pet's figure: what it wears, what it does, and the sound that belongs to it. The sound comes with the animation's
// "sound" events, each time that the pet barks.
//
//     _pet = co_await PetDressUpController::Create(petId, Content()->Need<UIGraph>("PetPlace"), 125);
//     if (_pet) _pet->PlayFeedAnimation(true);
//
// What another piece pushes out is remembered and comes back when its place is free again.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Stage/SceneObject.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Game/DressUp/Model/DressUpData.h"
#include "Game/Engine.h"

namespace Game {

class SkeletalAnimation;
class SkinAssembleController;
struct PetClothingEntry;
struct SkinEntry;

class PetDressUpController : public Object {
public:
    using SoundCallback = std::function<void(int petId)>;
    using Items = std::vector<PetClothingItem>;
    using Entries = std::vector<const PetClothingEntry*>;

    // Builds a dressed pet into a window, without its shadow. Null, and logged, when the pet can't be built; null when
    // its place went away meanwhile.
    static Task<std::shared_ptr<PetDressUpController>> Create(int petId, Handle<UIGraph> place, float scale,
                                                              Vec2 position = {});

    PetDressUpController(int petId, Handle<SceneObject> pet, int atlasSize = 2048, bool autoUnload = true);
    Task<> BuildCharacterByProfile();  // as the player has dressed it
    Task<> BuildCharacter(Items inUse, Items staged = {});

    int PetId() const { return _petId; }
    const Handle<SceneObject>& Pet() const { return _pet; }
    const Handle<Game::SkeletalAnimation>& SkeletalAnimation() const { return _skeleton; }
    const Items& InUsePetClothingItems() const { return _worn.Items(); }

    Task<> PutOnPetClothing(Entries entries);
    Task<> TakeOffPetClothing(Entries entries);
    Task<> TakeOffPetClothingNotOwned();
    Task<> ChangeSkinByDressUp(const SkinEntry& skin, bool isPutOn);  // a tap in the wardrobe
    Task<> ResetDressUp(bool resetAnim = true);                       // takes off what isn't the player's
    Task<> SaveData();

    void PlayIdleAnimation();
    void PlayDressUpAnimation();
    void PlayInteractAnimation(SoundCallback sound = {});  // once, then idle
    void PlayFeedAnimation(bool isLoop = false, SoundCallback sound = {}, Callback complete = {});
    void PlayDepressedAnimation(bool isLoop, SoundCallback sound = {}, Callback complete = {});
    void PlayPhotoAnimation();
    void PlayCaptureAvatarAnimation();
    // Once without a completion ends in idle. An unknown one is idle at once.
    void PlayAnimation(const std::string& animName, bool loop, SoundCallback sound = {}, Callback complete = {});
    float GetAnimationTime(const std::string& animClipName) const;
    float GetInteractAnimationTime() const;
    float GetDepressedAnimationTime() const;
    void SetColor(float grey);  // 0 to 1; how visible it is stays

private:
    bool CanUsePetClothingItem(const PetClothingEntry& entry) const;
    void TakeOut(const std::string& category, bool addStaged, std::vector<const SkinEntry*>& removed);
    Task<> Apply(std::vector<const SkinEntry*> removed);  // and what it remembers and fits again

    int _petId;
    Handle<SceneObject> _pet;
    Handle<Game::SkinAssembleController> _skin;
    Handle<Game::SkeletalAnimation> _skeleton;
    WornList<PetClothingItem> _worn, _staged;
    SoundCallback _sound;
};

}  // namespace Game
