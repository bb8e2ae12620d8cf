// Please wait: a small car drives until the code that ends the wait sends BusynessWindow_CloseWindow, whoever opened
// the window. The player can't close it.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class SceneObject;
}

namespace Game {

class BusynessWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override {}

private:
    Task<> ShowAnimation();
    Task<Handle<SceneObject>> Load(std::string address, const char* holder, float scale);
    WINDOW(BusynessWindow)
};

}  // namespace Game
