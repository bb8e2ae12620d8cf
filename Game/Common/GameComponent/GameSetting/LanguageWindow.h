// The languages that the game speaks. A choice shows the scene again in it.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class LanguageWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    WINDOW(LanguageWindow)

private:
    void InitList();
};

}  // namespace Game
