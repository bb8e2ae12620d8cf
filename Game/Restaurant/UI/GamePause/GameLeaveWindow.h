// Asks whether the player really wants to leave the level, and says what that costs. Opened with what then happens.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class GameLeaveWindow : public Window<Callback>, public IClosableWindow {
public:
    Task<> Initialize(Callback data) override;
    void CloseWindow() override { Close(); }  // the level stays paused in the window below
    WINDOW(GameLeaveWindow)

protected:
    virtual void ShowLoss();

private:
    Task<> ShowHeart(bool breaks);
    void OnClose();
    Callback _quiteCallBack;
};

// The same without a picture, for a level that always costs a heart.
class GameLeaveWindowOld : public GameLeaveWindow {
    WINDOW(GameLeaveWindowOld)

protected:
    void ShowLoss() override;
};

}  // namespace Game
