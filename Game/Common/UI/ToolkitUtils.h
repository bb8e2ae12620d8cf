// What many windows and the window system need of the UI toolkit: packages by way of the asset manager, scene objects
// and effects inside of windows, and the feel of a touch.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Engine.h"

namespace Engine {
class SceneObject;
class UIButton;
class UIGraph;
class UIHolder;
class UIImage;
class UILoader;
class UIProgressBar;
}  // namespace Engine

namespace Game {

struct UIPackageEntry;

class ToolkitUtils {
public:
    // Packages, loaders and holders take everything they show from the asset manager, and buttons sound.
    static void InstallSources();

    // None, and logged, when there is no such package. One that is there already loads nothing.
    static Task<Handle<UIPackage>> AddPackage(const UIPackageEntry& packageEntry);
    static Task<Handle<UIPackage>> AddPackage(std::string packagePath, std::string packageName);
    static void RemovePackage(const std::string& packageName);
    static void UnloadAssets(const std::string& packageName);
    static void ReloadAssets(const std::string& packageName);

    // Puts a new object of a template into a window, instead of what was there. Its origin lies at the graph's, with y
    // up, and a scale of 1 makes a unit of the object one design unit. None, and logged, when there is no such
    // template; none when the window was closed meanwhile. With a material of its own, an effect on its skeleton leaves
    // others of its kind alone.
    static Task<Handle<SceneObject>> CreateObjectToGGraph(std::string path, Handle<UIGraph> gGraph, Vec3 scale,
                                                          bool isReplacementMaterial = false);
    static Task<Handle<SceneObject>> CreateObjectToGGraph(std::string path, Handle<UIGraph> gGraph, float scale,
                                                          bool isReplacementMaterial = false) {
        return CreateObjectToGGraph(std::move(path), gGraph, Vec3{scale, scale, scale}, isReplacementMaterial);
    }
    static Task<Handle<SceneObject>> CreateObjectToGoWrapper(std::string path, Handle<UIHolder> goWrapper, Vec3 scale,
                                                             bool isReplacementMaterial = false);
    static Task<Handle<SceneObject>> CreateObjectToGoWrapper(std::string path, Handle<UIHolder> goWrapper, float scale,
                                                             bool isReplacementMaterial = false) {
        return CreateObjectToGoWrapper(std::move(path), goWrapper, Vec3{scale, scale, scale}, isReplacementMaterial);
    }
    static void ReplacementMaterial(Handle<SceneObject> obj);
    // Shows a text template; the holder's data is the key of the text.
    static void LoadTextComponentToGGraph(std::string componentAsset, Handle<UIGraph> holder);

    // A shine that runs over the picture again and again.
    static void SetFlowLightMaterial(Handle<UIImage> image);
    static void SetFlowLightMaterial(Handle<UILoader> loader);
    static void SetMaskFlowLightMaterial(Handle<UILoader> loader);  // for loaders inside of masks

    // A finger on it makes it smaller. Both calls take away every other listener of the target's touch begin and end.
    static void AddClickEffect(Handle<UIObject> target, bool state = true, float scale = 0.8f);
    static void ResetClickEffect(Handle<UIObject> target);
    static void SetCloseBtnSoundEffect(Handle<UIButton> target);
    // Whether the touch that is handled now, or was last, began on the target or inside of it.
    static bool CheckTouchTarget(Handle<UIObject> target);
    static Vec3 GetWorldPos(Handle<UIObject> target);  // where it lies in the scene, for the main camera

    // A punch that ends at scale 1.
    static void DOShakeScale(Handle<UIObject> target, float scale, float time, Callback cb = {});
    // Lets a bar grow while stars fly from its end, where it needs a holder named grip. Ends when it is there.
    static Task<> GrowBar(Handle<UIProgressBar> bar, double value, float seconds);
    // To a share of the scrollable width: 0 is the left end, 1 the right one.
    static Tween ScrollViewTo(Handle<UIComponent> targetPanel, float targetPosX, float duration, Ease ease);
    static Handle<UIObject> AddItemFromPoolWithIndex(Handle<UIList> target, const std::string& url, int index) {
        return target->InsertItem(index, url);
    }
};

}  // namespace Game
