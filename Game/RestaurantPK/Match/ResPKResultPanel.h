// The word for how a duel has ended, with the light behind it.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class ResPKResultPanel : public UIComponent {
public:
    Task<> InitializeUI(Handle<UIComponent> light);
    Task<> PlayAnimation();  // ends before the reveal does
    void SetSkip();

private:
    Task<> InitializeResult();
    Task<> RevealShine();
    void CheckShowFlowLight();

    Handle<UIComponent> _compResultLight;
    int _lead = 0;  // of the player; the scores decide, whatever was stored
};

}  // namespace Game
