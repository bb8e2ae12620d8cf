// The start screen's button for players who have played elsewhere. It comes with the play button, for as long as no other
// service knows the player.
#pragma once

#include "Engine/Canvas/CanvasButton.h"
#include "Game/Engine.h"

namespace Game {

class StartSignIn : public Component {
public:
    Handle<CanvasButton> PlayButton, Button;
    CLASS(StartSignIn, Component, PlayButton, Button)

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    static void SignIn();
};

}  // namespace Game
