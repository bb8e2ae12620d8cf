/*
 * Plays the panel's Show transition and ties closing to it: a touch is ignored while it runs,
 * CloseWindow isn't.
 */
#include "Game/RestaurantPK/Lobby/RestaurantPKHelpWindow.h"

#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/UI/ToolkitUtils.h"

namespace Game {

UI_CLASS(RestaurantPKHelpWindow);

Task<> RestaurantPKHelpWindow::Initialize() {
    Content()->Need("TouchPad")->OnClick.Set(*this, [this](UIEvent&) {
        if (!Content()->Need<UIComponent>("CompPanel")->Transition("Show").IsPlaying()) CloseWindow();
    });
    return {};
}

void RestaurantPKHelpWindow::DoShowAnimation() {
    Content()->Need<UIComponent>("CompPanel")->Transition("Show").Play();
    // Called without waiting for the transition, which is why the touch handler asks IsPlaying
    // itself.
    OnShown();
}

void RestaurantPKHelpWindow::CloseWindow() {
    Content()->Need<UIComponent>("CompPanel")->Transition("Show").Stop();
    Close();
}

}  // namespace Game
