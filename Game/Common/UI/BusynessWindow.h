// Please wait: a small car drives until the code that ends the wait sends BusynessWindow_CloseWindow, whoever opened
// the window. The player can close it only where whoever opened it says so, and after some seconds.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class SceneObject;
}

namespace Game {

struct BusynessWindowData {
    bool MayBeLeft = false;
};

class BusynessWindow : public Window<BusynessWindowData>, public IClosableWindow {
public:
    Task<> Initialize(BusynessWindowData data) override;
    void CloseWindow() override;

private:
    Task<> ShowAnimation();
    Task<Handle<SceneObject>> Load(std::string address, const char* holder, float scale);
    WINDOW(BusynessWindow)
};

}  // namespace Game
