/*
 * Makes the shared heroine, lends her out and takes her back. Make loads the prefab, dresses her
 * from the profile and sends her home; whoever asks meanwhile waits for the same _creation task.
 * Spawn marks her as lent, and RecycleSpawn undoes what the borrower changed and restores her
 * clothes if they were marked dirty. Nearly every step can wait, so _heroine is checked again
 * after waits in which she may have gone.
 */
#include "Game/DressUp/MainCharacterSpawnManager.h"

#include <filesystem>

#include "Engine/Core/Guard.h"
#include "Engine/Stage/StageRenderer.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Avatar/AvatarHelper.h"
#include "Game/Common/Avatar/CaptureAvatarController.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/SceneManagement/SceneChange.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/DressUpShared.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/SkinAssembleController.h"

namespace Game {

REGISTER_CLASS(MainCharacterController);
REGISTER_CLASS(MainCharacterSpawnManager);

Task<> MainCharacterController::Initialize() {
    _dressUpController = std::make_shared<CharacterDressUpController>(Owner());
    return _dressUpController->BuildCharacterByProfile();
}

// The mark is cleared before the reset starts, so a second call in the meantime has nothing to do.
Task<> MainCharacterController::ResetUseSkin() {
    if (!std::exchange(_isDirtySkin, false)) return {};
    return _dressUpController->ResetInUseClothing();
}

// No camera looks there, so she isn't seen in the moment in which a window gives her back either.
void MainCharacterSpawnManager::Init() {
    GetObject().SetPosition({0, 100, 0});
}

// With no creation under way this replaces a heroine who already exists. Callers who want to keep
// her look at MainCharacterObj first, as CloneInto does, or use Spawn.
Task<> MainCharacterSpawnManager::Initialize() {
    return IsCreatingSpawn() ? _creation : ResetSpawn();
}

Task<> MainCharacterSpawnManager::ResetSpawn() {
    // A creation that still runs would set _heroine after the old one was destroyed, so its end is
    // awaited first.
    co_await _creation;
    if (_heroine) _heroine->Destroy();
    _heroine = nullptr;
    co_await CreateSpawn();
}

Task<> MainCharacterSpawnManager::CreateSpawn() {
    if (!IsCreatingSpawn()) _creation = Make();
    return _creation;
}

// _heroine is set only once she is dressed, so nobody borrows her half finished. If loading fails
// it stays null, and the next Spawn tries again.
Task<> MainCharacterSpawnManager::Make() {
    Handle<SceneObject> heroine =
        co_await AssetsManager::Instance().LoadAndInstanceAsync(DressUpShared::RudPrefabPath, Owner());
    if (!heroine) co_return;
    heroine->SetName("MainCharacter");
    co_await heroine->GetOrAdd<MainCharacterController>()->Initialize();
    if (!heroine) co_return;
    _heroine = heroine;
    GoHome();
    if (std::filesystem::exists(AvatarHelper::AvatarPath(AvatarHelper::SelfCustomAvatarSuffix))) co_return;
    // The player has a picture before he has ever been in the wardrobe.
    co_await NextFrame();
    // _heroine is already set during that frame, so a Spawn may have taken her without waiting.
    // Then she no longer stands in the pose for the picture, and none is taken.
    if (heroine && !_isLent) Guarded("taking her first picture", [&] { CaptureAvatarController::Capture(heroine); });
}

// There is no refusal when she is lent already: a second caller gets the same object. Borrowers
// have to settle among themselves who keeps her, as LentHeroine does.
Task<Handle<SceneObject>> MainCharacterSpawnManager::Spawn(bool isFlipX) {
    if (!_heroine) co_await CreateSpawn();
    if (!_heroine) co_return nullptr;
    _isLent = true;
    _heroine->SetActive(true);
    if (auto dressing = GetCharacterDressUpController()) {
        if (auto skeleton = dressing->SkeletalAnimation()) {
            skeleton->ClearTracks();
            skeleton->SetFlipX(isFlipX);
        }
        dressing->PlayIdleAnimation();
    }
    co_return _heroine;
}

// Needs _heroine. Parent, scale, place, sorting and direction are all reset, because a borrower
// may have changed any of them, and she ends in the pose in which her picture is taken.
void MainCharacterSpawnManager::GoHome() {
    _isLent = false;
    _heroine->SetParent(Owner(), KeepPlace::Local);
    _heroine->SetLocalScale(1);
    _heroine->SetLocalPosition({});
    SetSortingLayer(*_heroine, {});
    SetSortingOrder(*_heroine, 0);
    if (auto dressing = GetCharacterDressUpController()) {
        if (auto skeleton = dressing->SkeletalAnimation()) skeleton->SetFlipX(false);
        dressing->PlayCaptureAvatarAnimation();
    }
}

// Does nothing while she is at home, so giving her back twice does no harm; but then no assets are
// unloaded either, even if that was asked for.
Task<> MainCharacterSpawnManager::RecycleSpawn(bool isUnloadUnusedAssets) {
    if (!_heroine || !_isLent) co_return;
    GoHome();
    auto controller = _heroine->Get<MainCharacterController>();
    co_await controller->ResetUseSkin();
    if (!_heroine || !isUnloadUnusedAssets) co_return;
    if (auto skin = _heroine->Get<SkinAssembleController>()) co_await skin->CheckUnloadUnusedAssets(true);
}

// Copies just the Skeleton child, so the clone comes without the MainCharacterController of her
// root object. Null until she was made.
Handle<SceneObject> MainCharacterSpawnManager::CloneSkeleton(bool isFlipX, bool playDefaultAnimation) const {
    Handle<SceneObject> figure = _heroine ? _heroine->Find("Skeleton") : nullptr;
    if (!figure) return nullptr;
    Handle<SceneObject> clone = figure->Clone();
    clone->SetName("MainCharacterClone");
    clone->SetActive(true);
    // A skin of its own: what she puts on later doesn't reach the clone.
    auto skeleton = clone->Get<Skeleton>();
    if (skeleton->OwnSkin) skeleton->Wear(skeleton->OwnSkin->Clone("MainCharacterClone"));
    auto animation = clone->GetOrAdd<SkeletalAnimation>();
    animation->SetFlipX(isFlipX);
    if (playDefaultAnimation) animation->TryPlaySkeletonAnim(GetIdleAkimboAnimationName(), true);
    return clone;
}

Task<> MainCharacterSpawnManager::ImmediateUseSkin(int skinId, bool takeOffHat) {
    std::shared_ptr<CharacterDressUpController> dressing = GetCharacterDressUpController();
    if (!dressing) co_return;
    const ClothingItem* hat = dressing->DressUpData().InUseClothingItems.Get("hat");
    if (takeOffHat && hat) co_await dressing->TakeOffClothing(*hat->QueryEntry(), false);
    const auto* skin = PersistentObjectLocator::Get<GameConfig>().QueryById<SkinEntry>(skinId);
    if (const ClothingEntry* clothing = skin ? skin->AsClothingEntry() : nullptr) {
        co_await dressing->PutOnClothing(*clothing);
        co_await dressing->SaveData();
    } else if (const CustomizationEntry* look = skin ? skin->AsCustomizationEntry() : nullptr) {
        const CustomizationItem* worn = dressing->DressUpData().InUseCustomizationItems.Get(look->Category);
        // A look keeps the colour index of what she wears in the same category; -1 is passed when
        // nothing is worn there.
        co_await dressing->PutOnCustomization(*look, worn ? worn->ColorIndex : -1);
        co_await dressing->SaveData();
    }
    dressing->PlayCaptureAvatarAnimation();  // her portrait wears it, too
    // The pose for the picture needs a frame to take effect; the idle animation may start only
    // after the capture. An upload follows only a successful capture.
    co_await NextFrame();
    Guarded("taking her picture", [&] {
        if (CaptureAvatarController::Capture(_heroine)) AvatarHelper::UploadAvatar().Detach();
    });
    dressing->PlayIdleAnimation();
}

std::shared_ptr<CharacterDressUpController> MainCharacterSpawnManager::GetCharacterDressUpController() const {
    auto controller = _heroine ? _heroine->Get<MainCharacterController>() : nullptr;
    return controller ? controller->DressUpController() : nullptr;
}
std::string MainCharacterSpawnManager::GetAnimationSuffix() const {
    auto dressing = GetCharacterDressUpController();
    return dressing ? dressing->GetAnimationSuffix() : "";
}
std::string MainCharacterSpawnManager::GetIdleAkimboAnimationName() const {
    auto dressing = GetCharacterDressUpController();
    return dressing ? dressing->GetIdleAkimboAnimationName() : "";
}

static Task<> PutHeroineAway() {
    if (auto heroine = MainCharacterSpawnManager::Instance()) co_await heroine->RecycleSpawn(true);
}
REGISTER(SceneChange{SceneChange::Leaving, PutHeroineAway});

}  // namespace Game
