// A window to copy from: it takes a record, fills its layout, reacts to a button and moves in its own way. The game
// never opens it.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class DemoWindowView : public Window<std::string>, public IClosableWindow {
public:
    Task<> Initialize(std::string data) override;  // a title, or none
    void CloseWindow() override {}                 // ignores the back key; its own button closes it

protected:
    void DoShowAnimation() override;
    void DoHideAnimation() override;

private:
    Task<> OpenAnother();
    static inline int _windowCount = 0;
    WINDOW(DemoWindowView)
};

}  // namespace Game
