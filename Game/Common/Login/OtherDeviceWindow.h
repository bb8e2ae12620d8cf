// Takes the player's kitchen along to another device: one shows a code, the other one gets it typed in. Which of the two
// progresses counts he chooses there.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIInput;
}

namespace Game {

class OtherDeviceWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    WINDOW(OtherDeviceWindow)

private:
    Task<> ShowCode();
    void OnTyped();
    void Enter();

    Handle<UIComponent> _panel;
    Handle<UIInput> _typed;
};

}  // namespace Game
