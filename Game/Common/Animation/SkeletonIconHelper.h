// Items that are shown as a small living skeleton: boosters, special rewards. The icon of item 12010011 is the skeleton
// Assets/Game/Common/Skeleton/Icon/icon_12010011/icon_12010011_SkeletonData with an animation "idle".
#pragma once

#include <string>
#include <string_view>

#include "Engine/Core/Task.h"
#include "Engine/Stage/SceneObject.h"
#include "Engine/Toolkit/UIObject.h"
#include "Game/Engine.h"

// All of them answer the new object, or none when the item has no such icon or its place has gone meanwhile; then
// nothing has changed. With replaced materials an effect on this icon leaves others of its kind alone.
namespace Game::SkeletonIconHelper {

std::string GetSkeletonDataAssetPath(std::string_view iconName);

// Into the middle of a graph or holder of a window, instead of what it showed.
Task<Handle<SceneObject>> SetSkeletonIcon(Handle<UIObject> place, std::string propId,
                                          bool isReplacementMaterial = false, float scaleOffset = 0.6f);
Task<Handle<SceneObject>> SetSkeletonIcon(Handle<UIObject> place, int propId, bool isReplacementMaterial = false,
                                          float scaleOffset = 0.6f);
// Below an object of the scene.
Task<Handle<SceneObject>> SetSkeletonIcon(Handle<SceneObject> parent, int propId, bool isReplacementMaterial = false,
                                          float scaleOffset = 0.6f);
// Below a part of a canvas.
Task<Handle<SceneObject>> SetUISkeletonIcon(Handle<SceneObject> parent, int propId, float scaleOffset = 0.6f);

}  // namespace Game::SkeletonIconHelper
