// The scripted player's eyes and finger on a real page: he sees the running game, and what he wants to touch is kept for a
// real finger. His own header of this name plays in a world of its own.
#pragma once

#include <optional>

#include "Engine/Core/Frame.h"
#include "Engine/Stage/Camera.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {

class GameWindows {
public:
    static constexpr double Step = 1.0 / 30;
    std::optional<Vec2> Finger;

    static Handle<LevelManager> Level() { return LevelManager::Instance(); }
    void Pass(double) {}
    void Tap(const SceneObject& object) {
        Vec3 place = object.Position();
        Finger = Camera::Main()->ToScreen({place.X, place.Y});
    }
    void Tap(const Handle<UIObject>& object) {
        Finger = UIRoot::Get().RootToScreen(object->ToRoot(object->Size() / 2));
    }
};

}  // namespace Game
