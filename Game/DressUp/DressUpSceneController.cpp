/*
 * Sets up the dressing scene, then lets messages drive it. BuildScene prepares the interface, the
 * first icons, the heroine and the pet, which waits far below the stage. When loading is over,
 * OpenDressUpWindow lets the dialogues finish, moves the figures into place and opens the
 * wardrobe. From then on the handlers in RegisterMessages zoom, slide, pose, cover and photograph
 * them, show effects and leave the scene. The heroine, the pet and the window can each be absent,
 * because loading may fail or still be going on.
 */
#include "Game/DressUp/DressUpSceneController.h"

#include <algorithm>

#include "Engine/Animation/ParticleSystem.h"
#include "Engine/Core/Answered.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Stage/Camera.h"
#include "Engine/Stage/Layers.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Common/BasicInformation/PlayerInformationMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueWindowMessages.h"
#include "Game/Common/IconLoad/IconLoadHelper.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/PhotoSharing/PhotoSharingMessages.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/DressUpMessages.h"
#include "Game/DressUp/DressUpShared.h"
#include "Game/DressUp/MainCharacterSpawnManager.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUp/Model/Garments.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/PetDressUpController.h"
#include "Game/DressUp/Wardrobe/DressUpWindow.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/PetHome/PetMessages.h"
#include "Game/PhotoSharing/PhotoSharingHelper.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

SCENE_CONTROLLER(DressUpSceneController, "DressUp");

static constexpr const char* Figures = "Charater";  // the layer of all that is dressed here

void DressUpSceneController::RegisterMessages() {
    SceneController::RegisterMessages();
    using namespace MessageKey;
    const LifeId self(this);
    // Both scales come with the message; the two differ in where the figures end, at (4, -4) or
    // back at the origin.
    Messages().RegisterMessage(DressUp_EnlargeCharacter, self, [this](float scale) { Zoom(scale, {4, -4}); });
    Messages().RegisterMessage(DressUp_NarrowCharacter, self, [this](float scale) { Zoom(scale, {}); });
    Messages().RegisterMessage(DressUp_ShowPutOnEffect, self, [this](const SkinEntry* entry) {
        if (entry) ShowDressUpEffect(*entry).Detach();
    });
    Messages().RegisterMessage(DressUpShop_OnShow, self, [this] { Cover(true); });
    Messages().RegisterMessage(DressUpShop_OnClose, self, [this] {
        // The shop may have changed what she owns and wears.
        if (_window) _window->UpdateCharacterController(_character, true);
        Cover(false);
    });
    Messages().RegisterMessage(PetHome_OnShow, self, [this] { Cover(true); });
    Messages().RegisterMessage(PetHome_OnClose, self, [this] { PetHomeOnClose().Detach(); });
    Messages().RegisterMessage(BasicInformation_OnOpen, self, [this] {
        constexpr float Clear = 2.2f;  // of the card's edge, with her hair
        const Vec2 screen = UIRoot::Get().ScreenSize();
        // The narrower the screen, the further she moves. A ratio of 2.165 gives 5 + 2.2 = 7.2,
        // and 16:9 gives about 7.3 + 2.2 = 9.5. The clamp keeps the result between 2.2 and 12.2.
        CharacterMoveToPosX(std::clamp((2.165f - screen.X / screen.Y) / 0.832f * 5 + 5, 0.0f, 10.0f) + Clear);
    });
    Messages().RegisterMessage(BasicInformation_OnClose, self, [this] { CharacterMoveToPosX(0); });
    Messages().RegisterMessage(PhotoSharing_OnOpen, self, [this] { Pose(true); });
    Messages().RegisterMessage(PhotoSharing_OnClose, self, [this] { Pose(false); });
    Messages().RegisterMessage(PhotoSharing_OnPhotoButtonClick, self, [this] { CapturePhoto(); });
    Messages().RegisterMessage(Dialogue_ExitDressUpScene, self,
                               [this](const std::string& scene) { ExitDressUpScene(scene).Detach(); });
}

Task<> DressUpSceneController::BuildScene() {
    co_await UISystem().Initialize();
    DispatchBuildProgress(0.3f);
    co_await PreLoadDressUpIconPackage();
    DispatchBuildProgress(0.6f);
    co_await BuildCharacter();
    // False keeps the pet out of sight until OpenDressUpWindow brings it up.
    co_await BuildPet(false);
    DispatchBuildProgress(1);
    DispatchSceneEntered();
}

// Only what she sees first.
Task<> DressUpSceneController::PreLoadDressUpIconPackage() {
    // Without a wish the wardrobe starts at clothing, group 0, for which the owned outfits of
    // group 1 are loaded. For pet clothing the list stays empty, so no ids are asked for.
    const auto& wish = DressUpWindow::InitShowData;
    auto closet = Profile<ClosetProfile>();
    const DressUpTargetType type = wish ? wish->Type() : DressUpTargetType::Clothing;
    int group = wish ? wish->Group() : 0;
    std::vector<const SkinEntry*> first;
    if (type == DressUpTargetType::Clothing && group == 0) {
        for (const ClothingEntry* outfit : Config<ClothingConfig>().QueryClothingByGroup(1))
            if (outfit->CheckIsOwned()) first.push_back(outfit);
    } else if (type == DressUpTargetType::Clothing) {
        first = closet->ClothingDictionaryByGroup()[group];
    } else if (type == DressUpTargetType::Customization) {
        first = closet->CustomizationDictionaryByGroup()[group];
    }
    std::vector<int> ids;
    for (const SkinEntry* skin : first) ids.push_back(skin->Id);
    return IconLoadHelper::LoadPackage(ids);
}

Task<> DressUpSceneController::BuildCharacter() {
    _heroine = co_await MainCharacterSpawnManager::Instance()->Spawn(true);
    // Without her _character stays empty, and the scene goes on with the pet alone.
    if (!_heroine) co_return;
    _heroine->SetLayer(Layers::Number(Figures));
    auto controller = _heroine->Get<MainCharacterController>();
    _character = controller->DressUpController();
    // She keeps her world place under the new parent; OpenDressUpWindow is what later moves her to
    // its origin.
    _heroine->SetParent(CharaterPlace, KeepPlace::World);
    _heroine->SetLocalScale(1);
    // The first lesson is about her face, so she gets something to wear meanwhile.
    if (GuideManager::Instance().CheckForceGuideFinishedById(Lessons::FirstName)) co_return;
    co_await _character->PutOnClothing(
        CharacterDressUpController::ClothingItems{{Garments::FirstDress}, {Garments::FirstShoes}});
    controller->SetIsDirtySkin();
}

Task<> DressUpSceneController::BuildPet(bool isShowPet) {
    const PetEntry* row = Config<PetConfig>().QueryById(Profile<PlayerProfile>()->HomePetId);
    if (!row) co_return;
    _petObject = co_await AssetsManager::Instance().LoadAndInstanceAsync(row->QueryAssetPath());
    if (!_petObject) co_return;
    _petObject->SetLayer(Layers::Number(Figures));
    // The pet is dressed far below the stage, so it is not seen half finished. SetParent keeps the
    // world place, so it stays down there until its local position is set to zero, here or in
    // OpenDressUpWindow.
    _petObject->SetLocalPosition({0, -1000, 0});
    _pet = std::make_shared<PetDressUpController>(row->Id, _petObject);
    co_await _pet->BuildCharacterByProfile();
    // The object is tested again because it can be destroyed during the wait, as PetHomeOnClose
    // does.
    if (!_petObject) co_return;
    _petObject->SetParent(PetPlace, KeepPlace::World);
    _petObject->SetLocalScale(1);
    if (isShowPet) _petObject->SetLocalPosition({});
}

void DressUpSceneController::OnLoadingCompleted() {
    // The city's id is used directly as the number of its music, so the two numberings must match.
    BGMSwitcher::FadeIn(static_cast<Bgm>(Profile<RestaurantProfile>()->CurCityId()));
    OpenDressUpWindow().Detach();
}

Task<> DressUpSceneController::OpenDressUpWindow() {
    // The flag stays set, so a second call returns at once and only one window is opened.
    if (std::exchange(_isOpening, true)) co_return;
    auto stories = DialogueManager::Instance();
    auto isForced = [] { return DressUpWindow::InitShowData && DressUpWindow::InitShowData->ForceShowDressUpWindow; };
    // The wish is read anew at each check, so a wish to force the window also ends a wait that has
    // already begun.
    co_await While([stories, isForced] { return stories->InDialogue() && !isForced(); });
    // Entering may start a dialogue of its own; the window waits until the trigger calls back.
    co_await Answered([&](TaskSource<> isOver) {
        stories->CheckDialogueTrigger<TriggerDialogueType::EnterDressUpScene>({}, [isOver] { isOver.Set(); });
    });

    const bool isInStory = DressUpWindow::InitShowData && DressUpWindow::InitShowData->DialogueActiveContinueButton;
    if (_heroine) _heroine->SetLocalPosition({});
    // In a story the pet stays below the stage, though it is built and passed to the window.
    if (_petObject && !isInStory) _petObject->SetLocalPosition({});
    if (_character) _character->PlayIdleAnimation();
    if (_pet) _pet->PlayIdleAnimation();
    _window = co_await UISystem().Open<DressUpWindow>({.CharacterController = _character, .PetController = _pet});
}

// Where they stand

void DressUpSceneController::Zoom(float scale, Vec2 offset) {
    // Starting from the present values lets a zoom take over from an unfinished one without a
    // jump: broken off at scale 1.5, the next starts at 1.5.
    const Vec2 from = DOScaleTrans->LocalPosition().XY();
    const float before = DOScaleTrans->LocalScale().X;
    _zoom.Kill();
    // A single share drives position and scale, so they arrive together. Halfway in share from
    // scale 1 to 2 the scale is 1.5.
    _zoom = Tween::FromTo<float>(DOScaleTrans.Life(), 0, 1, 0.25f, [=, place = DOScaleTrans](float share) {
                place->SetLocalPosition(Vec3(Lerp(from, offset, share)));
                place->SetLocalScale(Lerp(before, scale, share));
            }).SetEase(Ease::QuadOut);
}

void DressUpSceneController::CharacterMoveToPosX(float targetX) {
    // The former slide is ended first, otherwise two tweens would write the same position. The new
    // one starts from where she is now.
    _slide.Kill();
    _slide = Tween::FromTo<float>(DOMoveTrans.Life(), DOMoveTrans->LocalPosition().X, targetX, 0.233f,
                                  [place = DOMoveTrans](float x) {
                                      place->SetLocalPosition({x, 0, 0});
                                  })
                 .SetEase(Ease::Linear);
}

void DressUpSceneController::Pose(bool isForPhoto) {
    constexpr float MiddleOfThePhoto = 4;
    CharacterMoveToPosX(isForPhoto ? MiddleOfThePhoto : 0);
    if (_character) isForPhoto ? _character->PlayPhotoAnimation() : _character->PlayIdleAnimation();
    if (_pet) isForPhoto ? _pet->PlayPhotoAnimation() : _pet->PlayIdleAnimation();
}

void DressUpSceneController::CapturePhoto() {
    // The photo is rendered by its own camera into a target of fixed size, so its measures do not
    // depend on the screen.
    const auto photo = Texture::Target(PhotoSharingHelper::PhotoWidth, PhotoSharingHelper::PhotoHeight);
    const auto camera = PhotoCamera->Get<Camera>();
    camera->RenderInto(*photo, camera->Background);
    PhotoSharingHelper::CreateSharePhoto(photo->Read());
}

void DressUpSceneController::Cover(bool isCovered) {
    DOMoveTrans->SetActive(!isCovered);
    // The clothing effect is switched off on covering and on uncovering alike, so it is not left
    // showing when she comes back; ShowDressUpEffect turns it on again.
    if (_clothingEffect) _clothingEffect->SetActive(false);
}

// The pet is built anew because BuildPet reads HomePetId again, and another pet may live there
// now. _pet is emptied first, so that no message poses the old one during loading. True puts the
// new pet straight into place, since OpenDressUpWindow has its one run at the start. If no pet can
// be built, the window is handed an empty controller.
Task<> DressUpSceneController::PetHomeOnClose() {
    if (_petObject) _petObject->Destroy();
    _pet = nullptr;
    Cover(false);
    co_await BuildPet(true);
    if (_window) _window->UpdatePetController(_pet, true);
}

// Effects

Task<Handle<SceneObject>> DressUpSceneController::LoadEffect(const char* name) {
    auto effect =
        co_await AssetsManager::Instance().LoadAndInstanceAsync(DressUpShared::EffectPath(name), CharaterPlace);
    // The callers store the empty handle, so a failed effect is loaded again the next time it is
    // wanted.
    if (!effect) co_return nullptr;
    effect->SetLayer(Layers::Number(Figures));
    effect->SetLocalPosition({});
    effect->SetLocalScale(1);
    co_return effect;
}

// The entry is a reference used again after a wait, so the row must outlive this detached task.
// Each effect is loaded when first needed and then kept.
Task<> DressUpSceneController::ShowDressUpEffect(const SkinEntry& entry) {
    if (!entry.IsClothing()) co_return;
    if (entry.Group == static_cast<int>(ClothingSkinGroup::Ornaments)) {
        if (!_ornamentsEffect) _ornamentsEffect = co_await LoadEffect("Effect_OrnamentsEffect");
        // A failed load needs no test here, as PlayOrnamentsEffect returns on an empty handle.
        DressUpShared::PlayOrnamentsEffect(_ornamentsEffect, entry.Category, _character->CheckIsHaveHandBag(),
                                           _character->CheckIsHaveLongSleeved());
        co_return;
    }
    if (!_clothingEffect) _clothingEffect = co_await LoadEffect("Effect_ClothingEffect");
    if (!_clothingEffect) co_return;
    _clothingEffect->SetActive(false);  // and on again: from its beginning
    _clothingEffect->SetActive(true);
}

// The scene's name is taken by value because the task outlives the message that brought it. Saving
// is awaited before GoToScene, so the scene is not left with the data half written. With a window
// open, it does the saving and also captures the avatar; otherwise the two controllers save
// themselves.
Task<> DressUpSceneController::ExitDressUpScene(std::string targetScene) {
    if (_window) {
        co_await _window->SaveDressUpDataAndCaptureAvatar();
    } else {
        if (_character) co_await _character->SaveData();
        if (_pet) co_await _pet->SaveData();
    }
    GoToScene(targetScene);
}

}  // namespace Game
