// What a kind of level has in its scene instead of the usual manager and display:
//
//     REGISTER(LevelStage::Of<AmusementParkManager>(LevelType::HungerChallenge, "…/ChallengeTargetHud"));
#pragma once

#include "Engine/Stage/SceneObject.h"
#include "Game/Common/Utilities/Registered.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelType.h"

namespace Game {

struct LevelStage {
    LevelType Kind;
    const char* Display;  // its template, which has a GameTargetHud
    Handle<LevelManager> (*AddManager)(SceneObject& scene);

    template <std::derived_from<LevelManager> Manager>
    static LevelStage Of(LevelType kind, const char* display) {
        return {kind, display, [](SceneObject& scene) -> Handle<LevelManager> { return scene.Add<Manager>(); }};
    }
};

}  // namespace Game
