// The names that everything about dressing shares: animations, poses, categories.
#pragma once

#include <string>

#include "Engine/Core/Handle.h"
#include "Game/Engine.h"

namespace Engine {
class SceneObject;
}

namespace Game::DressUpShared {

inline constexpr const char* Body = "body";
inline constexpr const char* Hair = "hair";
inline constexpr const char* HandBag = "handbag";

inline constexpr const char* Idle = "idle";
inline constexpr const char* DressUp = "dressup";
inline constexpr const char* PhotoIdle = "photoidle";
inline constexpr const char* AvatarIdle = "avataridle";
inline constexpr const char* Interact = "interact";
inline constexpr const char* Depressed = "depressed";
inline constexpr const char* Food = "food";
inline constexpr const char* ShowSmiling = "Show_smiling";
inline constexpr const char* Applause = "Applause";
inline constexpr const char* CustomizationAnimationPrefix = "nielian";

// The heroine has her animations in three poses.
inline constexpr const char* AnimationSuffixAkimbo = "_chayao";
inline constexpr const char* AnimationSuffixStand = "_zhanli";
inline constexpr const char* AnimationSuffixHandBag = "_nabaochayao";

inline constexpr const char* RudPrefabPath = "Assets/Game/DressUp/Role/Prefabs/MainCharacter.prefab";

// Its own effects, by their names.
std::string EffectPath(const std::string& name);

// Seconds until the cloud of a change of clothes hides the old ones.
inline constexpr float CloudCovers = 0.08f;

// A sparkle where an ornament of that category is worn.
void PlayOrnamentsEffect(Handle<SceneObject> ornamentsEffect, const std::string& category, bool isHaveHandBag,
                         bool isHaveLongSleeved);

}  // namespace Game::DressUpShared
