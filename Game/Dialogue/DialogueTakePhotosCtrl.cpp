/*
 * Stages a photo inside the dialogue window and clears it away again. TakePhotos builds the
 * heroine and, if a story animation is visible, a second copy of it; both are scene objects drawn
 * into textures that images in the window show. The photo window then reports through messages,
 * one for each picture to capture and one for leaving. Whatever was built ends in DestroyObj,
 * which also runs when the component is disposed.
 */
#include "Game/Dialogue/DialogueTakePhotosCtrl.h"

#include "Engine/Core/Log.h"
#include "Engine/Toolkit/UICapture.h"
#include "Engine/Toolkit/UIImage.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Animation/SkeletonRenderTextureDrawer.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialoguePhotoMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Dialogue/DialogueMotion.h"
#include "Game/Dialogue/DialogueSceneLayers.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/DressUpShared.h"
#include "Game/DressUp/MainCharacterSpawnManager.h"
#include "Game/PhotoSharing/PhotoSharingHelper.h"
#include "Game/PhotoSharing/PhotoSharingWindow.h"

namespace Game {

UI_CLASS(DialogueTakePhotosCtrl);

// Half as wide as high, like the 6.6 by 13.2 canvas and the 512 by 1024 texture in BuildRud.
// Change them together, or the figure is stretched.
static constexpr Vec2 RoleImageSize{950, 1900};
static constexpr float PhotoWidth = PhotoSharingHelper::ComponentCaptureWidth;
static constexpr Vec3 OutOfSight{0, 100, 0};  // in the scene
static constexpr float Sunk = 520;
static constexpr float Away = 10000;          // in the window

void DialogueTakePhotosCtrl::Constructed() {
    _graphRole = Need<UIGraph>("GraphRole");
    _graphBg = Need<UIGraph>("GraphBg");
}

Task<> DialogueTakePhotosCtrl::TakePhotos() {
    SetVisible(true);
    TaskSource<> left;
    // Registered before the window opens, so that no message from it is missed.
    Object scene;  // the listeners end with it
    Messages().RegisterMessage(MessageKey::DialoguePhotoSharing_OnPhotoButtonClick, scene, [this] { CapturePhoto(); });
    Messages().RegisterMessage(MessageKey::DialoguePhotoSharing_OnClose, scene, [left] { left.Set(); });
    try {
        co_await BuildRud();
        co_await CheckBuildAnimationBg();
        // When the window doesn't open there is nobody to wait for, and the scene is put away at
        // once.
        if (co_await Windows().Open<DialoguePhotoSharingWindow>()) {
            Transition("PhotoStart").Play([this] {
                if (_dialogueAnimationCtrl) _dialogueAnimationCtrl->PlayAnimation("photo", false);
            });
            // No image exists when the heroine could not be built; the photo then goes on without
            // her.
            if (_mainImage) FadeTo(_mainImage, 1, 0.3f).SetEase(Ease::QuadIn);
            co_await std::move(left).GetTask();
            if (_dialogueAnimationCtrl) _dialogueAnimationCtrl->PlayAnimation("idle", true);
            if (_mainImage) FadeTo(_mainImage, 0, 0.3f).SetEase(Ease::Linear);
            // Awaited, because DestroyObj takes away the pictures that are still fading.
            co_await Transition("PhotoEnd").PlayToEnd();
        }
    } catch (const std::exception& error) {
        Log::Error(std::string("A story goes on without its photo: ") + error.what(), "Story");
    }
    DestroyObj();
    SetVisible(false);
}

Handle<UIImage> DialogueTakePhotosCtrl::Show(const Handle<UIGraph>& graph, std::shared_ptr<Texture> picture,
                                             Vec2 size) {
    Handle<UIImage> image = new UIImage;
    image->SetTexture(std::move(picture));
    image->SetSize(size);
    // Centres the image also when it is larger than the graph: 950 in a width of 750 starts at
    // -100 and sticks out equally on both sides.
    image->SetPosition((graph->Size() - size) / 2);
    graph->SetContent(image);
    return image;
}

// Makes the heroine in one of two ways: dressed anew from a prefab while clothes are being tried
// on, or else as a clone of the main character. Both lead to a figure whose skeleton is drawn into
// a texture. Without a figure it returns early and leaves _mainImage null.
Task<> DialogueTakePhotosCtrl::BuildRud() {
    auto heroine = MainCharacterSpawnManager::Instance();
    Handle<SceneObject> figure;
    if (auto tryingOn = DialogueManager::Instance()->TryItDressUpData()) {
        _characterGO = co_await AssetsManager::Instance().LoadAndInstanceAsync(DressUpShared::RudPrefabPath);
        if (!_characterGO) co_return;
        _characterGO->SetLocalPosition(OutOfSight);
        _dressing = std::make_shared<CharacterDressUpController>(_characterGO);
        co_await _dressing->BuildCharacter(tryingOn->InUseClothingItems.Items());
        _dressing->PlayPhotoAnimation();
        // Only the child is drawn, but _characterGO keeps the whole object, which is what has to
        // be destroyed.
        figure = _characterGO->Find("Skeleton");
    } else {
        co_await NextFrame();
        if (!heroine->MainCharacterObj()) co_await heroine->Initialize();
        figure = _characterGO = heroine->CloneSkeleton(false, false);
        if (figure)
            figure->Get<SkeletalAnimation>()->TryPlaySkeletonAnim("photoidle" + heroine->GetAnimationSuffix(), true);
    }
    if (!figure) co_return;
    auto canvas = figure->GetOrAdd<RenderCanvas>();
    canvas->Size = {6.6f, 13.2f};  // with room for a hat
    canvas->Offset = {0, 6.4f};
    auto drawer = figure->GetOrAdd<SkeletonRenderTextureDrawer>();
    // Has to precede the reading of RenderTexture for the image below.
    drawer->SetRenderTexture(Texture::Target(512, 1024));
    _mainImage = Show(_graphRole, drawer->RenderTexture, RoleImageSize);
    // On a picture with friends all are seen from the hips up.
    Handle<UIObject> room = Parent()->Find("CompBackground/LoaderBackground");
    if (room && room->Icon().find("Photo_") != std::string::npos) _mainImage->SetY(_mainImage->Y() + Sunk);
    // Stays unseen until TakePhotos fades it in over the opened window.
    _mainImage->SetAlpha(0);
}

// The same animation once more, a little larger, for the photo alone.
Task<> DialogueTakePhotosCtrl::CheckBuildAnimationBg() {
    if (!_dialogueAnimationCtrl || !_dialogueAnimationCtrl->IsVisible()) co_return;
    std::string path = _dialogueAnimationCtrl->GetPath();
    if (path.empty()) co_return;
    _bgObj = co_await AssetsManager::Instance().LoadAndInstanceAsync(std::move(path));
    if (!_bgObj) co_return;
    _bgObj->SetLocalScale(1.1f);
    _bgObj->SetPosition(OutOfSight);
    auto animation = _bgObj->GetInChildren<SkeletalAnimation>(true);
    if (!animation) co_return;
    animation->TryPlaySkeletonAnim("photo", false);
    animation->GetObject().GetOrAdd<RenderCanvas>()->Size = {PhotoWidth / 100, PhotoWidth / 100};
    auto drawer = animation->GetObject().GetOrAdd<SkeletonRenderTextureDrawer>();
    drawer->SetRenderTexture(Texture::Target(1024, 1024));
    // Show centres it, then only Y is replaced. It waits far below the window until CapturePhoto
    // fetches it.
    Show(_graphBg, drawer->RenderTexture, {PhotoWidth, PhotoWidth})->SetY(Away);
}

// Can run several times while the photo window is open, so it leaves everything as it was. The
// window takes the photo's width and the enlarged background its centre for just this capture.
// Nothing is awaited in between, so no other step of the story sees the changed layout.
void DialogueTakePhotosCtrl::CapturePhoto() {
    Handle<UIComponent> window = Parent();
    const float width = window->Width();
    Handle<UIObject> background = _graphBg->Content();
    if (background) background->SetY((_graphBg->Height() - background->Height()) / 2);
    window->SetWidth(PhotoWidth);
    Image photo = CaptureImage(*window);
    window->SetWidth(width);
    if (background) background->SetY(Away);
    PhotoSharingHelper::CreateSharePhoto(photo);
}

void DialogueTakePhotosCtrl::DestroyObj() {
    // Let go before the character that it was made for is destroyed.
    _dressing = nullptr;
    // Each handle is emptied before its object is destroyed, so a second call finds nothing to do.
    for (Handle<SceneObject>* object : {&_characterGO, &_bgObj})
        if (Handle<SceneObject> old = std::exchange(*object, nullptr)) old->Destroy();
    _graphRole->SetContent(nullptr);
    _graphBg->SetContent(nullptr);
    _mainImage = nullptr;
}

void DialogueTakePhotosCtrl::OnDispose() {
    // Needed when the component goes while TakePhotos is still waiting.
    DestroyObj();
    UIComponent::OnDispose();
}

}  // namespace Game
