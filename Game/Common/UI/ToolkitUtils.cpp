/*
 * Connects the UI toolkit to the game's asset manager and adds helpers for packages, scene
 * objects, shines, touches and tweens. InstallSources hands the toolkit the functions from the
 * unnamed namespace, and its packages, loaders, holders and button sounds then call back into
 * them, so it has to run before the first package is added. Work that waits for assets runs as a
 * task, and some calls detach theirs and return before the result can be seen. Since a window may
 * close during a wait, handles are checked again afterwards. The listeners and tweens made here
 * are tied to the life of their target.
 */
#include "Game/Common/UI/ToolkitUtils.h"

#include "Engine/Animation/Skeleton.h"
#include "Engine/Assets/AssetPackage.h"
#include "Engine/Canvas/CanvasText.h"
#include "Engine/Core/Log.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/LoaderPictures.h"
#include "Game/Common/UI/UIData.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {
namespace {

constexpr std::string_view SpriteAtlasPrefix = "atlas://", TexturePrefix = "tex://";

Task<std::string> ReadBytes(std::string address) {
    auto asset = co_await AssetsManager::Instance().LoadAssetAsync<BytesAsset>(address);
    // A missing asset reads as no bytes, so whoever asked gets an empty string and no null
    // pointer.
    co_return asset ? asset->Bytes : "";
}

Task<std::shared_ptr<Texture>> ReadPicture(std::string address) {
    return AssetsManager::Instance().LoadAssetAsync<Texture>(address);
}

// "atlas://" names a sprite, "tex://" a whole texture, both by their address.
Task<std::shared_ptr<Sprite>> FindLoaderPicture(std::string url) {
    if (url.starts_with(SpriteAtlasPrefix))
        co_return co_await AssetsManager::Instance().LoadAssetAsync<Sprite>(url.substr(SpriteAtlasPrefix.size()));
    if (url.starts_with(TexturePrefix)) {
        auto texture = co_await AssetsManager::Instance().LoadAssetAsync<Texture>(url.substr(TexturePrefix.size()));
        co_return texture ? Sprite::Whole(texture) : nullptr;
    }
    // Other schemes are registered by prefix, and the first one that matches answers, even if it
    // finds nothing. The two prefixes above are tested before, so none of these can take them
    // over.
    for (const LoaderPictures& pictures : Registered<LoaderPictures>::All())
        if (url.starts_with(pictures.Prefix)) co_return co_await pictures.Find(url);
    co_return nullptr;
}

void PlayButtonSound(const std::string& name) {
    auto sound = EnumValue<SoundEffect>(name);
    // Buttons carry data of other kinds too; a number is no name.
    PlaySound(sound && EnumName(*sound) == name ? *sound : SoundEffect::ClickButton);
}

Task<Handle<SceneObject>> PutInto(Handle<UIObject> place, std::string path, Vec3 scale, bool isReplacementMaterial) {
    auto materials = isReplacementMaterial ? UIHolder::Materials::Private : UIHolder::Materials::Shared;
    // The window may be gone when this wait ends, so place must not be touched before object has
    // been checked.
    Handle<SceneObject> object = co_await UIHolder::Put(path, place, scale, materials);
    if (!object) co_return nullptr;
    auto graph = place.As<UIGraph>();
    (graph ? graph->Content() : place).As<UIHolder>()->SetUnits({1, 1});
    co_return object;
}

Task<> ShowText(std::string componentAsset, Handle<UIGraph> holder) {
    Handle<SceneObject> object = co_await ToolkitUtils::CreateObjectToGGraph(std::move(componentAsset), holder, 1);
    auto text = object ? object->GetInChildren<CanvasText>(true) : nullptr;
    if (text) text->Text = StringUtils::GetLocalizedString(holder->Data.Or(holder->DataText));
}

// Where the picture lies in its atlas belongs to the shine, so each one has a material of its own.
template <class Picture>
Task<> Shine(Handle<Picture> picture, std::string address) {
    auto look = co_await AssetsManager::Instance().LoadAssetAsync<Material>(std::move(address));
    if (!picture) co_return;
    if (look) look = look->Copy();
    // The region is written once, for the sprite the picture has at this moment. Without a sprite
    // the copy keeps the values of its file, so a loader should have its picture before a shine is
    // asked for.
    if (look && picture->GetSprite()) {
        Rect part = picture->GetSprite()->Uv();
        look->Values["Region"] = {part.X, part.Y, part.Width, part.Height};
    }
    picture->SetMaterial(look);
}

// Scaling looks right around the middle only; a pivot that the layout has set stays.
void ScaleAroundMiddle(UIObject& target) {
    if (target.Pivot() == Vec2{} && !target.IsPivotAnchor()) target.SetPivot({0.5f, 0.5f});
}

}  // namespace

void ToolkitUtils::InstallSources() {
    UIPackage::SetSource({ReadBytes, ReadPicture});
    UILoader::SetSource(FindLoaderPicture);
    UIHolder::SetSource(
        [](std::string path) { return AssetsManager::Instance().LoadAndInstanceAsync(std::move(path)); });
    UIRoot::OnButtonSound = PlayButtonSound;
}

// Packages

Task<Handle<UIPackage>> ToolkitUtils::AddPackage(const UIPackageEntry& packageEntry) {
    return AddPackage(packageEntry.Path, packageEntry.Name);
}

Task<Handle<UIPackage>> ToolkitUtils::AddPackage(std::string packagePath, std::string packageName) {
    Handle<UIPackage> package = co_await UIPackage::Add(packagePath, packageName);
    if (!package) Log::Error("无法加载" + packageName + "包，请检查在" + packagePath + "目录下是否存在" + packageName);
    co_return package;
}

void ToolkitUtils::RemovePackage(const std::string& packageName) {
    UIPackage::Remove(packageName);
}

void ToolkitUtils::UnloadAssets(const std::string& packageName) {
    if (Handle<UIPackage> package = UIPackage::Find(packageName))
        package->UnloadAssets();
    else
        Log::Error("There is no UI package " + packageName + " whose assets could be unloaded");
}

void ToolkitUtils::ReloadAssets(const std::string& packageName) {
    // The reload runs on by itself, so the assets may not be back yet when this returns.
    if (Handle<UIPackage> package = UIPackage::Find(packageName))
        package->ReloadAssets().Detach();
    else
        Log::Error("资源卸载错误，请检查是否在调用了DestroyAllWindow方法后又调用了OpenWindow方法:" + packageName);
}

// Scene objects

Task<Handle<SceneObject>> ToolkitUtils::CreateObjectToGGraph(std::string path, Handle<UIGraph> gGraph, Vec3 scale,
                                                             bool isReplacementMaterial) {
    return PutInto(gGraph, std::move(path), scale, isReplacementMaterial);
}

Task<Handle<SceneObject>> ToolkitUtils::CreateObjectToGoWrapper(std::string path, Handle<UIHolder> goWrapper,
                                                                Vec3 scale, bool isReplacementMaterial) {
    return PutInto(goWrapper, std::move(path), scale, isReplacementMaterial);
}

void ToolkitUtils::ReplacementMaterial(Handle<SceneObject> obj) {
    auto skeleton = obj ? obj->GetInChildren<Skeleton>(true) : nullptr;
    if (!skeleton) return;
    // Each material of the one skeleton that was found becomes its own, so that changing it leaves
    // other objects alone. An object without a skeleton stays as it is.
    for (const auto& material : skeleton->Player().Materials()) skeleton->OwnMaterial(material);
}

void ToolkitUtils::LoadTextComponentToGGraph(std::string componentAsset, Handle<UIGraph> holder) {
    ShowText(std::move(componentAsset), holder).Detach();
}

void ToolkitUtils::SetFlowLightMaterial(Handle<UIImage> image) {
    Shine(image, "Assets/Game/Materials/ui_liuguang.mat").Detach();
}
void ToolkitUtils::SetFlowLightMaterial(Handle<UILoader> loader) {
    Shine(loader, "Assets/Game/Materials/ui_liuguang.mat").Detach();
}
void ToolkitUtils::SetMaskFlowLightMaterial(Handle<UILoader> loader) {
    Shine(loader, "Assets/Game/Materials/ui_liuguang2.mat").Detach();
}

// Touches

void ToolkitUtils::AddClickEffect(Handle<UIObject> target, bool state, float scale) {
    // Clearing first keeps a second call from stacking listeners, and is all that happens when
    // state is false.
    ResetClickEffect(target);
    if (!state) return;
    ScaleAroundMiddle(*target);
    // Remembered now and restored at each release, so call this while the target is at rest. With
    // a scale of 1 and the default 0.8, a press gives 0.8 and a release 1. A press multiplies rest
    // and not the current scale, so two presses in a row don't shrink it twice.
    float rest = target->Scale().X;
    target->OnTouchBegin.Add(target.Life(), [target, rest, scale](UIEvent& event) {
        event.Capture();  // the end comes wherever the finger goes
        target->SetScale(rest * scale);
    });
    target->OnTouchEnd.Add(target.Life(), [target, rest] { target->SetScale(rest); });
}

void ToolkitUtils::ResetClickEffect(Handle<UIObject> target) {
    target->OnTouchBegin.Clear();
    target->OnTouchEnd.Clear();
}

void ToolkitUtils::SetCloseBtnSoundEffect(Handle<UIButton> target) {
    // PlayButtonSound reads this as the name of a SoundEffect.
    target->Data = "ClickButton2";
}

bool ToolkitUtils::CheckTouchTarget(Handle<UIObject> target) {
    constexpr int DeepestLevel = 100;
    Handle<UIObject> touched = UIRoot::Get().TouchTarget();
    // Climbs from the object that was touched through its hosts: a touch on an icon directly
    // inside a button finds the button at the second step. The limit ends the climb even if the
    // hosts should form a ring.
    for (int level = 0; touched && level < DeepestLevel; ++level, touched = touched->Host())
        if (touched == target) return true;
    return false;
}

Vec3 ToolkitUtils::GetWorldPos(Handle<UIObject> target) {
    return UIRoot::Get().ToScene(target->ToRoot(Vec2{}));
}

// Motion

void ToolkitUtils::DOShakeScale(Handle<UIObject> target, float scale, float time, Callback cb) {
    // Whatever else moves the target goes on; two punches at once would fight.
    std::string id = "ShakeScale" + std::to_string(target.Life().Number());
    // The id holds the number of the target's life, so only an earlier punch of the same target is
    // ended.
    Tween::KillById(id);
    ScaleAroundMiddle(*target);
    auto to = [target](float to, float seconds, Ease ease) {
        return Tween::To<Vec2>(
                   target.Life(), [target] { return target->Scale(); }, [target](Vec2 now) { target->SetScale(now); },
                   Vec2{to, to}, seconds)
            .SetEase(ease);
    };
    Sequence punch(target.Life());
    // The four shares add up to the whole time. With scale 1.2 and one second it swells to 1.2 in
    // 0.5 s, falls to 1 in 0.3 s, bounces to 1.06 in 0.13 s and settles at 1 in 0.07 s. The end is
    // 1 whatever scale the target had before.
    punch.Append(to(scale, 0.5f * time, Ease::QuartOut))
        .Append(to(1, 0.3f * time, Ease::QuadIn))
        .Append(to(1 + (scale - 1) * 0.3f, 0.13f * time, Ease::QuadOut))
        .Append(to(1, 0.07f * time, Ease::QuadIn));
    if (cb) punch.Call(std::move(cb));
    punch.Start().SetId(id);
}

Task<> ToolkitUtils::GrowBar(Handle<UIProgressBar> bar, double value, float seconds) {
    Handle<SceneObject> glow =
        co_await UIHolder::Put("Assets/Game/Effects/Effect_UI_zhuangxiuliwujindutiao.prefab", bar->Need("grip"));
    if (!bar) co_return;
    // Without a glow the bar still grows. After this wait only the glow is touched, as the bar may
    // be gone.
    co_await bar->TweenTo(value, seconds).WaitForEnd();
    if (glow) glow->DestroyAfter(0.3f);  // its last stars still fall
}

Tween ToolkitUtils::ScrollViewTo(Handle<UIComponent> targetPanel, float targetPosX, float duration, Ease ease) {
    return Tween::To<float>(
               targetPanel.Life(), [targetPanel] { return targetPanel->Scroll()->Share().X; },
               [targetPanel](float share) {
                   // The vertical share is read anew at each step, so scrolling up or down
                   // meanwhile is kept. The panel must have a scroll pane.
                   UIScrollPane& pane = *targetPanel->Scroll();
                   pane.SetShare({share, pane.Share().Y});
               },
               targetPosX, duration)
        .SetEase(ease);
}

}  // namespace Game
