// What frames the waves of a challenge. Only its level closes these two: the back key does nothing.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class SkeletalAnimation;

// A wave is done.
class AmusementParkCompleteWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override {}
    WINDOW(AmusementParkCompleteWindow)
};

// A curtain before the change from one restaurant to the next. Closing the window opens the curtain first.
class AmusementParkLoadingWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override {}
    WINDOW(AmusementParkLoadingWindow)

protected:
    void DoHideAnimation() override;

private:
    Handle<SkeletalAnimation> _curtain;
};

}  // namespace Game
