// The way to the styling clients, over the town. It rings once when somebody new has come, and moves as long as she waits.
#pragma once

#include "Engine/Core/Task.h"
#include "Game/Common/SystemUnlock/SystemButton.h"

namespace Game {

class DUTaskEnterButton : public SystemButton {
public:
    bool ShowsItsLock() const override { return false; }
    void ShowUnlock() override;
    void ForceRefreshUnlockState() override {}

protected:
    void InitData(int systemId, Callback clickAction, bool checkUnlock, std::string lockTipTxt) override;
    void InitUI() override;

private:
    enum class Sound { None, Allowed, Forced };
    const char* StatusAnimation() const;
    void CheckPlayButtonAnim(Sound sound);
    Task<> Unlock();
    Task<> BeginFirstTask();
};

}  // namespace Game
