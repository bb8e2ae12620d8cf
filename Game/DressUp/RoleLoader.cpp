/*
 * Shows a player's heroine or pet inside a loader prefab, with a silhouette in its stead when the
 * figure can't be loaded. The helpers place the prefab and call Init; LoadRud or LoadPet then
 * settles the look, checks that its art exists and builds the figure far below the view through a
 * dress-up controller. Show starts the animation and moves the figure to the origin, and Finish
 * hides the loading mark and runs the callback. For the player's own id, the saved look replaces
 * the one passed in.
 */
#include "Game/DressUp/RoleLoader.h"

#include <algorithm>

#include "Engine/Motion/Tween.h"
#include "Engine/Stage/Layers.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/DressUpShared.h"
#include "Game/DressUp/Model/CharacterDressUpProfile.h"
#include "Game/DressUp/Model/PetDressUpProfile.h"
#include "Game/DressUp/PetDressUpController.h"
#include "Game/DressUp/SkinResourceHelper.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

REGISTER_CLASS(RoleLoader);

// Where a figure waits while it is dressed; Show brings it to the loader's origin.
static constexpr Vec3 OutOfSight{0, -1000, 0};

static bool IsSelf(const RoleLoaderDataBase& data) {
    return data.UserId == LoginUtils::GetBackendId();
}

template <class Item>
static std::vector<int> IdsOf(const std::vector<Item>& items) {
    std::vector<int> ids;
    for (const Item& item : items) ids.push_back(item.Id);
    return ids;
}

// What a new player wears stands in for others whose look is unknown.
template <class T>
static const T* UsualLook() {
    // Null when there is no default record or it has another type, so callers test it before they
    // use it.
    return dynamic_cast<const T*>(
        PersistentObjectLocator::Get<GameSave>().GetDefaultByKey(T::DescribeRecord().Name).Get());
}

void RoleLoader::Init(const RoleLoaderDataBase& data) {
    SetRudSilhouetteAcitve(false);
    SetPetSilhouetteAcitve(false);
    HideLoadingAnimation();
    _characterDressUpController = nullptr;
    _petDressUpController = nullptr;
    _skeletalAnimation = nullptr;
    // Only the silhouettes are mirrored here, in place and in shape: an X of 2 becomes -2. The
    // figure itself is flipped in Show through its skeleton. This negates what it finds, so it
    // belongs to a newly made loader.
    if (!data.IsFlipX) return;
    for (const auto& silhouette : {Rud_Silhouette, Pet_Silhouette}) {
        if (!silhouette) continue;
        Vec3 at = silhouette->LocalPosition(), scale = silhouette->LocalScale();
        silhouette->SetLocalPosition({-at.X, at.Y, at.Z});
        silhouette->SetLocalScale(Vec3{-scale.X, scale.Y, scale.Z});
    }
}

Task<> RoleLoader::LoadRud(RudRoleLoaderData data) {
    if (IsSelf(data)) {
        data.UseClothingItems = Profile<CharacterDressUpProfile>()->InUseItems;
        data.UseCustomizationItems = Profile<CharacterCustomizationProfile>()->InUseItems;
    }
    // Clothes are replaced as a whole, and only when there are none at all. Customizations are
    // filled up one category at a time below.
    if (const auto* usual = UsualLook<CharacterDressUpProfile>(); usual && data.UseClothingItems.empty())
        data.UseClothingItems = usual->InUseItems;
    // If the usual look has categories A and B and the player's has only A, just B is added. An
    // unknown piece has no category and so can't hold a place: this runs before such pieces are
    // dropped, and the usual one still gets in.
    if (const auto* usual = UsualLook<CharacterCustomizationProfile>())
        for (const CustomizationItem& item : usual->InUseItems)  // nobody goes without a mouth
            if (std::ranges::none_of(data.UseCustomizationItems, [&](const CustomizationItem& own) {
                    return own.QueryCategory() == item.QueryCategory();
                }))
                data.UseCustomizationItems.push_back(item);

    // A piece that this game doesn't know yet is left out; one whose art is missing makes her a silhouette.
    std::erase_if(data.UseClothingItems, [](const ClothingItem& item) { return !item.QueryEntry(); });
    std::erase_if(data.UseCustomizationItems, [](const CustomizationItem& item) { return !item.QueryEntry(); });
    std::vector<int> ids = IdsOf(data.UseClothingItems), looks = IdsOf(data.UseCustomizationItems);
    ids.insert(ids.end(), looks.begin(), looks.end());
    Handle<SceneObject> heroine;
    if (SkinResourceHelper::Instance().CheckAssetExist(ids))
        heroine = co_await AssetsManager::Instance().LoadAndInstanceAsync(DressUpShared::RudPrefabPath, Owner());
    if (heroine) {
        heroine->SetLocalPosition(OutOfSight);
        _characterDressUpController =
            std::make_shared<CharacterDressUpController>(heroine, data.AtlasSize, data.AutoUnload);
        co_await _characterDressUpController->BuildCharacter(data.UseClothingItems, data.UseCustomizationItems);
        _skeletalAnimation = _characterDressUpController->SkeletalAnimation();
        co_await Show(heroine, data, SoundEffect::None);
    } else {
        SetRudSilhouetteAcitve(true);
    }
    Finish(data);
}

Task<> RoleLoader::LoadPet(PetRoleLoaderData data) {
    if (IsSelf(data)) {
        // The id has to be settled first, because the clothes are looked up by it.
        if (data.IsHomePet) data.PetId = Profile<PlayerProfile>()->HomePetId;
        data.UseClothingItems = Profile<PetDressUpProfile>()->QueryUseItemsByPetId(data.PetId);
    }
    std::erase_if(data.UseClothingItems, [](const PetClothingItem& item) { return !item.QueryEntry(); });
    std::vector<int> ids = IdsOf(data.UseClothingItems);
    // The pet's own id is checked along with its clothes, so missing art of either kind leads to
    // the silhouette, as does a pet without a row.
    ids.insert(ids.begin(), data.PetId);
    const PetEntry* row = Config<PetConfig>().QueryById(data.PetId);
    Handle<SceneObject> pet;
    if (row && SkinResourceHelper::Instance().CheckAssetExist(ids))
        pet = co_await AssetsManager::Instance().LoadAndInstanceAsync(row->QueryAssetPath(), Owner());
    if (pet) {
        pet->SetLocalPosition(OutOfSight);
        _petDressUpController =
            std::make_shared<PetDressUpController>(data.PetId, pet, data.AtlasSize, data.AutoUnload);
        co_await _petDressUpController->BuildCharacter(data.UseClothingItems);
        _skeletalAnimation = _petDressUpController->SkeletalAnimation();
        co_await Show(pet, data, data.SoundEffect);
    } else {
        SetPetSilhouetteAcitve(true);
    }
    Finish(data);
}

// The figure is a child of this loader, so it goes with it while it is still being built.
Task<> RoleLoader::Show(Handle<SceneObject> figure, const RoleLoaderDataBase& data, Game::SoundEffect sound) {
    // The callers await this, which keeps their data alive behind the reference.
    figure->SetLocalScale(1);
    SetLayerWithChildren(figure, Layers::Number(data.LayerName));
    if (_skeletalAnimation) _skeletalAnimation->SetFlipX(data.IsFlipX);
    PlayAnimation(data.AnimationName, data.AnimationIsLoop, sound);
    // The animation has already started, so the figure has two frames to take its pose before it
    // comes into view. It may be gone after them, hence the test.
    co_await Frames(2);
    if (figure) figure->SetLocalPosition({});
}

void RoleLoader::Finish(const RoleLoaderDataBase& data) {
    // Reached with a figure as well as with a silhouette, so the callback tells that loading has
    // ended, not that it succeeded.
    HideLoadingAnimation();
    if (data.CompleteCallback) data.CompleteCallback();
}

void RoleLoader::PlayAnimation(const std::string& animName, bool isLoop, Game::SoundEffect petSoundEffect) {
    // Does nothing until a load has made a controller. The sound goes to the pet alone and plays
    // at each of its animation's sound events.
    if (_characterDressUpController) _characterDressUpController->PlayAnimation(animName, isLoop);
    if (!_petDressUpController) return;
    _petDressUpController->PlayAnimation(animName, isLoop, [petSoundEffect](int) {
        if (petSoundEffect != SoundEffect::None) PlaySound(petSoundEffect);
    });
}

void RoleLoader::ShowLoadingAnimation(bool isPet) {
    if (!Loading) return;
    // The mark sits at a height of 3 for a pet and 6 for the heroine.
    Loading->SetLocalPosition({0, isPet ? 3.0f : 6.0f, 0});
    Loading->SetLocalRotation({});
    Loading->SetActive(true);
    // One turn takes 1.2 seconds, which is 300 degrees a second, and linear easing keeps it from
    // slowing where one turn meets the next. It is tied to the mark's life, by which
    // HideLoadingAnimation finds it again.
    Tween::FromTo<float>(Loading.Life(), 0, 360, 1.2f,
                         [mark = Loading](float turn) { mark->SetLocalRotation({0, 0, turn}); })
        .SetEase(Ease::Linear)
        .SetLoops(-1);
}

void RoleLoader::HideLoadingAnimation() {
    if (!Loading) return;
    // The tween ends first, or it would go on turning the mark after the reset.
    Tween::KillAllOf(Loading.Life());
    Loading->SetActive(false);
    Loading->SetLocalRotation({});
}

void RoleLoader::SetRudSilhouetteAcitve(bool isActive) {
    TrySetActive(Rud_Silhouette, isActive);
}
void RoleLoader::SetPetSilhouetteAcitve(bool isActive) {
    TrySetActive(Pet_Silhouette, isActive);
}

static Task<Handle<RoleLoader>> Place(RoleLoaderDataBase data) {
    constexpr const char* Template = "Assets/Game/DressUp/Role/Prefabs/RoleLoader.prefab";
    // Tells a loader that never had a parent from one whose parent went away during the load.
    // Without a parent both tests give false and it goes on; with one that has closed, true meets
    // false, the object is destroyed and null comes back.
    const bool hasPlace = static_cast<bool>(data.Parent);
    Handle<SceneObject> object = co_await AssetsManager::Instance().LoadAndInstanceAsync(Template);
    if (object && hasPlace && !data.Parent) object->Destroy();  // its window has closed meanwhile
    if (!object || hasPlace != static_cast<bool>(data.Parent)) co_return nullptr;
    Handle<RoleLoader> loader = object->Get<RoleLoader>();
    loader->Init(data);
    if (data.Parent) {
        data.Parent->SetTarget(object);
        data.Parent->SetUnits({1, 1});
    }
    object->SetLocalPosition(data.Position);
    object->SetLocalScale(data.Scale);
    co_return loader;
}

Task<Handle<RoleLoader>> RoleLoaderHelper::CreateRoleLoader(RoleLoaderDataBase data) {
    Handle<RoleLoader> loader = co_await Place(data);
    // No figure is loaded here, so the callback comes as soon as placing has ended, also when the
    // loader is null.
    if (data.CompleteCallback) data.CompleteCallback();
    co_return loader;
}

template <class Data>
static Task<Handle<RoleLoader>> PlaceAndLoad(Data data, Task<> (RoleLoader::*load)(Data), bool isPet) {
    Handle<RoleLoader> loader = co_await Place(data);
    if (!loader) co_return nullptr;
    // The mark has to turn before the load begins. A load that finds art missing can reach Finish
    // without any wait, and a mark shown after that would never be hidden.
    if (data.ShowLoadingSprite) loader->ShowLoadingAnimation(isPet);
    Task<> loading = ((*loader).*load)(data);
    if (data.IsWaitRoleCreateFinish) co_await loading;
    co_return loader;
}
Task<Handle<RoleLoader>> RoleLoaderHelper::CreateRoleLoaderAndAutoCreateRud(RudRoleLoaderData data) {
    return PlaceAndLoad(std::move(data), &RoleLoader::LoadRud, false);
}
Task<Handle<RoleLoader>> RoleLoaderHelper::CreateRoleLoaderAndAutoCreatePet(PetRoleLoaderData data) {
    return PlaceAndLoad(std::move(data), &RoleLoader::LoadPet, true);
}

Task<Handle<RoleLoader>> RoleLoaderHelper::CreateSelfRud(RudRoleLoaderData data) {
    // The id makes IsSelf true in LoadRud, so clothes set in data give way to the saved ones.
    data.UserId = LoginUtils::GetBackendId();
    return CreateRoleLoaderAndAutoCreateRud(std::move(data));
}
Task<Handle<RoleLoader>> RoleLoaderHelper::CreateSelfPet(PetRoleLoaderData data) {
    // The clothes come from the save here too, but the pet stays the one in data unless IsHomePet
    // is set.
    data.UserId = LoginUtils::GetBackendId();
    return CreateRoleLoaderAndAutoCreatePet(std::move(data));
}

}  // namespace Game
