// What the device's back key does: it closes the window on top, pauses a level, leads home to the town, and asks before
// the game ends. One stands in every scene.
#pragma once

#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

class AndroidBackButtonResponder : public Component {
protected:
    void OnUpdate() override;

private:
    static void GoBack();
    static Task<> ShowQuitDialog();
    static void Quit();

    CLASS(AndroidBackButtonResponder, Component)
};

}  // namespace Game
