#include "Game/DressUp/PetDressUpController.h"

#include "Engine/Toolkit/UIHolder.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/NotBuilt.h"
#include "Game/PetHome/PetConfig.h"

namespace Game {

Task<std::shared_ptr<PetDressUpController>> PetDressUpController::Create(int petId, Handle<UIGraph> place, float scale,
                                                                         Vec2 position) {
    const PetEntry* row = Config<PetConfig>().QueryById(petId);
    Handle<SceneObject> pet =
        row ? co_await AssetsManager::Instance().LoadAndInstanceAsync(row->QueryAssetPath()) : nullptr;
    if (!pet) {
        Logger::Error("没有宠物资源");
        co_return nullptr;
    }
    TrySetActive(pet->Find("Shadow"), false);
    pet->SetLocalPosition({0, -1000, 0});  // out of sight until it is dressed
    auto controller = std::make_shared<PetDressUpController>(petId, pet);
    co_await controller->BuildCharacterByProfile();
    if (!place || !pet) {
        if (pet) pet->Destroy();
        co_return nullptr;
    }
    pet->SetLocalPosition({position.X / scale, position.Y / scale, 0});
    Handle<UIHolder> holder = new UIHolder(pet);
    holder->SetUnits({scale, scale});
    place->SetContent(holder);
    controller->PlayIdleAnimation();
    co_return controller;
}

PetDressUpController::PetDressUpController(int petId, Handle<SceneObject> pet)
    : _petId(petId), _pet(pet), _skeleton(pet->GetInChildren<SkeletalAnimation>()) {
    if (!_skeleton) return;
    _skeleton->SetEvent({_skeleton.Life(), [petId, sound = _sound](const SkeletonEvent& event) {
                             if (event.Name == "sound" && *sound) (*sound)(petId);
                         }});
}

Task<> PetDressUpController::BuildCharacterByProfile() {
    NotBuilt("PetDressUpController::BuildCharacterByProfile");
    return {};
}

void PetDressUpController::PlayIdleAnimation() {
    Play("idle", true, {}, {});
}
void PetDressUpController::PlayInteractAnimation(SoundCallback sound) {
    Play("interact", false, std::move(sound), {});
}
void PetDressUpController::PlayFeedAnimation(bool isLoop, SoundCallback sound, Callback complete) {
    Play("food", isLoop, std::move(sound), std::move(complete));
}
void PetDressUpController::PlayDepressedAnimation(bool isLoop, SoundCallback sound, Callback complete) {
    Play("depressed", isLoop, std::move(sound), std::move(complete));
}

void PetDressUpController::Play(const char* animation, bool isLoop, SoundCallback sound, Callback complete) {
    if (!_skeleton) return;
    *_sound = std::move(sound);
    if (isLoop) {
        _skeleton->PlaySkeletonAnim(animation, true, std::move(complete));
    } else {
        _skeleton->PlaySkeletonAnim(animation, false, "idle", true, std::move(complete));
    }
}

void PetDressUpController::SetColor(float grey) {
    if (_skeleton) _skeleton->SetColorWithSourceAlpha(grey);
}

}  // namespace Game
