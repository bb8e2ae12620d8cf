// Whose fonts and libraries the game carries along; a touched name opens its licence in a second window.
#pragma once

#include <string>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

struct LicencesWindowData {
    std::string Name;  // whose licence; empty: all names
};

class LicencesWindow : public Window<LicencesWindowData>, public IClosableWindow {
public:
    Task<> Initialize(LicencesWindowData data) override;
    void CloseWindow() override { Close(); }
    WINDOW(LicencesWindow)
};

}  // namespace Game
