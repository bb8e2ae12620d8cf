/*
 * Loads the skeleton of an item, builds an object that plays its "idle" in a loop and puts it into
 * a window or below a scene object. Loading takes time, so each variant looks at its place only
 * afterwards and creates nothing when the data or the place is missing. Icons below scene objects
 * also follow the level's pause, while those in a window's holder go on moving. The variants
 * differ mainly in how they turn the data's own scale into the size shown.
 */
#include "Game/Common/Animation/SkeletonIconHelper.h"

#include "Engine/Toolkit/UIHolder.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Message/LevelPause.h"
#include "Game/Common/Resource/AssetsManager.h"

namespace Game {
namespace {

Task<std::shared_ptr<SkeletonData>> LoadIcon(std::string propId) {
    return AssetsManager::Instance().LoadAssetAsync<SkeletonData>(
        SkeletonIconHelper::GetSkeletonDataAssetPath("icon_" + propId));
}

// The object is named after the last part of the address up to its first dot:
// "Icon/icon_7/icon_7_SkeletonData.asset" gives "icon_7_SkeletonData". The name is read before
// data is moved into the skeleton, and the materials are replaced after SetData, which brings
// them. Without an "idle" a warning is logged and the icon is still returned.
Handle<SceneObject> CreateIcon(std::shared_ptr<SkeletonData> data, Handle<SceneObject> parent, bool hasOwnMaterials) {
    std::string name = data->Address.substr(data->Address.rfind('/') + 1);
    Handle<SceneObject> icon = SceneObject::Create(name.substr(0, name.find('.')), parent);
    Handle<Skeleton> skeleton = icon->Add<Skeleton>();
    skeleton->SetData(std::move(data));
    if (hasOwnMaterials)
        for (const auto& material : skeleton->Player().Materials()) skeleton->OwnMaterial(material);
    icon->Add<SkeletalAnimation>()->PlaySkeletonAnim("idle", true);
    return icon;
}

// Those of a level's display rest with it, or a paused level would be painted all the time.
Handle<SceneObject> CreateIconInLevel(std::shared_ptr<SkeletonData> data, Handle<SceneObject> parent, bool hasOwnMaterials) {
    Handle<SceneObject> icon = CreateIcon(std::move(data), std::move(parent), hasOwnMaterials);
    Handle<SkeletalAnimation> animation = icon->Get<SkeletalAnimation>();
    // SetTimeScale is used rather than PauseAnimation because it also stores the 0: a clip started
    // by name during the pause stands still too. When the level goes on, the speed becomes 1,
    // whatever it was before.
    OnLevelPause(animation.Life(), [animation](bool stands) { animation->SetTimeScale(stands ? 0 : 1); });
    return icon;
}

// What shows the place's scene object; a graph gets one when it has none.
Handle<UIHolder> HolderIn(const Handle<UIObject>& place) {
    if (auto holder = place.As<UIHolder>()) return holder;
    auto graph = place.As<UIGraph>();
    if (!graph) return nullptr;
    // Content of another kind is replaced by a new holder; a holder from an earlier icon is used
    // again. A place that is neither holder nor graph gets none.
    if (!graph->Content().As<UIHolder>()) graph->SetContent(new UIHolder);
    return graph->Content().As<UIHolder>();
}

}  // namespace

std::string SkeletonIconHelper::GetSkeletonDataAssetPath(std::string_view iconName) {
    std::string name(iconName);
    return "Assets/Game/Common/Skeleton/Icon/" + name + "/" + name + "_SkeletonData";
}

Task<Handle<SceneObject>> SkeletonIconHelper::SetSkeletonIcon(Handle<UIObject> place, std::string propId,
                                                              bool isReplacementMaterial, float scaleOffset) {
    std::shared_ptr<SkeletonData> data = co_await LoadIcon(std::move(propId));
    Handle<UIHolder> holder = data ? HolderIn(place) : nullptr;
    if (!holder) co_return nullptr;
    // A place of 200 by 100 has its middle at (100, -50), as heights count downwards from the top
    // left corner. With 100 units on both axes the icon stands at (1, -0.5).
    Vec2 units = holder->Units(), middle = Vec2{place->Width(), -place->Height()} / 2;
    // Dividing by the data's scale cancels it. With scaleOffset 0.6, Scale 0.01 and units of 100
    // this is 60, and the local scale becomes 60 / 100 = 0.6.
    float scale = scaleOffset / data->Scale;
    Handle<SceneObject> icon = CreateIcon(data, nullptr, isReplacementMaterial);
    icon->SetLocalScale(Vec3{scale / units.X, scale / units.Y, 1});
    icon->SetLocalPosition(Vec2{middle.X / units.X, middle.Y / units.Y});
    holder->SetTarget(icon);
    co_return icon;
}

Task<Handle<SceneObject>> SkeletonIconHelper::SetSkeletonIcon(Handle<UIObject> place, int propId,
                                                              bool isReplacementMaterial, float scaleOffset) {
    return SetSkeletonIcon(place, std::to_string(propId), isReplacementMaterial, scaleOffset);
}

Task<Handle<SceneObject>> SkeletonIconHelper::SetSkeletonIcon(Handle<SceneObject> parent, int propId,
                                                              bool isReplacementMaterial, float scaleOffset) {
    std::shared_ptr<SkeletonData> data = co_await LoadIcon(std::to_string(propId));
    // The parent is tested after the load, since it can go while the load runs. The data's scale
    // isn't cancelled here: the icon is measured in scene units.
    if (!data || !parent) co_return nullptr;
    Handle<SceneObject> icon = CreateIconInLevel(std::move(data), parent, isReplacementMaterial);
    icon->SetLocalScale(scaleOffset);
    co_return icon;
}

// A canvas counts in pixels, as the skeleton's data does before its own scale.
Task<Handle<SceneObject>> SkeletonIconHelper::SetUISkeletonIcon(Handle<SceneObject> parent, int propId,
                                                                float scaleOffset) {
    std::shared_ptr<SkeletonData> data = co_await LoadIcon(std::to_string(propId));
    if (!data || !parent) co_return nullptr;
    // Read before data is moved away in the next line. An offset of 0.6 and a Scale of 0.01 give
    // 60.
    float scale = scaleOffset / data->Scale;
    Handle<SceneObject> icon = CreateIconInLevel(std::move(data), parent, false);
    icon->SetLocalScale(scale);
    co_return icon;
}

}  // namespace Game
