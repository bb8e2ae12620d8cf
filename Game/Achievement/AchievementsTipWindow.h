// Announces the tiers that the player has reached last, one after another: each goes by itself, or at a tap.
#pragma once

#include "Engine/Motion/Tween.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class AchievementsTipWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { ShowNext(); }  // none of them is skipped
    WINDOW(AchievementsTipWindow)

protected:
    void DoHideAnimation() override;

private:
    bool Refresh();  // false after the last one, when the window closes
    void ShowNext();

    size_t _nextShowIndex = 0;
    int _showTipIndex = 0;  // the two places take turns
    Tween _next;
};

}  // namespace Game
