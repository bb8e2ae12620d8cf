// The sign at the clothing shop that says how long the fashion sale goes on. Without a sale it isn't there.
#pragma once

#include "Engine/Canvas/CanvasText.h"
#include "Game/Engine.h"

namespace Game {

class FashionSaletUI : public Component {
public:
    Handle<CanvasText> TimeText;

protected:
    void OnCreate() override;

private:
    void ShowTime();
    CLASS(FashionSaletUI, Component, TimeText)
};

}  // namespace Game
