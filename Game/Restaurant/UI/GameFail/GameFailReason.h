// Shows where a level went wrong before any window opens. It stands on the canvas of the restaurant's scene.
#pragma once

#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

enum class LevelResult : int;

class GameFailReason : public Component {
protected:
    void OnCreate() override;

private:
    void ShowGameFailReason(LevelResult result, const Callback& callback);  // calls back once it was seen

    CLASS(GameFailReason, Component)
};

}  // namespace Game
