// Shows somebody's heroine or pet in a window: another player's, or the own one when the user id is the player's. A
// mark turns while she is dressed; where her art is not on the device yet, a grey figure stands for her.
//
//     RudRoleLoaderData data;
//     data.UserId = member.UserId;
//     data.UseClothingItems = member.DressUps;
//     data.UseCustomizationItems = member.MakeUps;
//     data.Parent = holder;
//     co_await RoleLoaderHelper::CreateRoleLoaderAndAutoCreateRud(data);
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Stage/Component.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Game/Audio/SoundEffect.h"
#include "Game/DressUp/Model/WornItems.h"
#include "Game/Engine.h"

namespace Game {

class CharacterDressUpController;
class PetDressUpController;
class SkeletalAnimation;

struct RoleLoaderDataBase {
    std::string UserId;
    float Scale = 100;  // of the figure, in design units to its own unit
    std::string LayerName = "UI";
    Callback CompleteCallback;  // when the build has ended, with or without a figure
    Handle<UIHolder> Parent;
    Vec3 Position;
    std::string AnimationName = "idle";
    bool AnimationIsLoop = true;
    bool ShowLoadingSprite = true;
    bool IsFlipX = false;
    bool IsWaitRoleCreateFinish = false;
    int AtlasSize = 2048;
    bool AutoUnload = true;
};

struct RudRoleLoaderData : RoleLoaderDataBase {
    std::vector<ClothingItem> UseClothingItems;
    std::vector<CustomizationItem> UseCustomizationItems;
};

struct PetRoleLoaderData : RoleLoaderDataBase {
    int PetId = 0;
    std::vector<PetClothingItem> UseClothingItems;
    Game::SoundEffect SoundEffect = Game::SoundEffect::None;  // each time that the pet barks
    bool IsHomePet = true;                                    // of the player: the one that lives at home
};

class RoleLoader : public Component {
public:
    Handle<SceneObject> Loading, Rud_Silhouette, Pet_Silhouette;

    void Init(const RoleLoaderDataBase& data);
    Task<> LoadRud(RudRoleLoaderData data);
    Task<> LoadPet(PetRoleLoaderData data);
    void PlayAnimation(const std::string& animName, bool isLoop,
                       Game::SoundEffect petSoundEffect = Game::SoundEffect::None);
    void ShowLoadingAnimation(bool isPet);
    void HideLoadingAnimation();
    void SetRudSilhouetteAcitve(bool isActive);
    void SetPetSilhouetteAcitve(bool isActive);
    const Handle<Game::SkeletalAnimation>& SkeletalAnimation() const { return _skeletalAnimation; }

private:
    Task<> Show(Handle<SceneObject> figure, const RoleLoaderDataBase& data, Game::SoundEffect sound);
    void Finish(const RoleLoaderDataBase& data);

    Handle<Game::SkeletalAnimation> _skeletalAnimation;
    std::shared_ptr<CharacterDressUpController> _characterDressUpController;
    std::shared_ptr<PetDressUpController> _petDressUpController;

    CLASS(RoleLoader, Component, Loading, Rud_Silhouette, Pet_Silhouette)
};

namespace RoleLoaderHelper {

Task<Handle<RoleLoader>> CreateRoleLoader(RoleLoaderDataBase data);  // an empty one, in its place
Task<Handle<RoleLoader>> CreateRoleLoaderAndAutoCreateRud(RudRoleLoaderData data);
Task<Handle<RoleLoader>> CreateRoleLoaderAndAutoCreatePet(PetRoleLoaderData data);
Task<Handle<RoleLoader>> CreateSelfRud(RudRoleLoaderData data);
Task<Handle<RoleLoader>> CreateSelfPet(PetRoleLoaderData data);

}  // namespace RoleLoaderHelper
}  // namespace Game
