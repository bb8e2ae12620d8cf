// The player's settings, opened from the town: sound and picture, language, account, and the ways to reach the makers.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class SettingWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    WINDOW(SettingWindow)

private:
    void InitEntries();
    void InitToggles();
    void Refresh();

    Handle<UIComponent> _panel;
};

}  // namespace Game
