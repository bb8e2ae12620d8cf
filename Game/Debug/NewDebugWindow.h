// The developers' window: jump to a level, give things, set the progress of every feature. It is part of developers'
// builds alone, and opens with F1 or the small button over every scene when the game was started with --setting
// Debug=yes. What its buttons do stands in Developers.h, where settings and tests find it too.
#pragma once

#include <functional>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

ENUM(DebugPage, GameInfoPage, RestaurantPage, ExtraPage, FishingPage)

class NewDebugWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(NewDebugWindow)
};

class CompSelectPage : public UIComponent {
public:
    void Initialize(std::function<void(DebugPage)> onSelectPage);
};

}  // namespace Game
