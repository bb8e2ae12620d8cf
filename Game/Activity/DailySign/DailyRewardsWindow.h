// Today's present, and the box that a seventh day opens. However the player leaves the window, he has them.
#pragma once

#include <array>
#include <vector>

#include "Game/Common/Prop/Reward.h"
#include "Game/Common/UI/UIWindowView.h"
#include "Game/DressUp/LentHeroine.h"

namespace Engine {
class UIProgressBar;
}

namespace Game {

class CommonCurrencyHudComponent;
class CommonEnergyHudComponent;
class DailySignBox;
class DailySignItem;
struct CommonRewardWindowData;

class DailyRewardsWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(DailyRewardsWindow)

protected:
    void DoShowAnimation() override;

private:
    void Refresh();
    Task<> SignAndClose();
    Task<> OpenBox();
    // Both are taken by value, so the task holds them itself while it waits and doesn't depend on
    // the caller's variables.
    Task<> ShowReward(Reward reward, std::shared_ptr<CommonRewardWindowData> look);
    Task<> AddProgress(Handle<DailySignItem> day);

    // One week at a time, to match the seven presents of GetRewardList.
    std::array<Handle<DailySignItem>, 7> _signItems;
    // A round of 28 days has a box after every seventh: 28 / 7 = 4.
    std::array<Handle<DailySignBox>, 4> _boxItems;
    Handle<UIProgressBar> _signProgress;
    Handle<CommonEnergyHudComponent> _energyHud;
    Handle<CommonCurrencyHudComponent> _currencyHud;
    LentHeroine _heroine;
    bool _isCloseCall = false;
};

}  // namespace Game
