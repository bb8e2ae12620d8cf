// Six steps to the coins for the next upgrade, an advert each.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class AdsTimesRewardWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }

private:
    Task<> FollowAdverts();
    void Refresh();
    void Watch(int step);
    static void OnWatched(const Handle<AdsTimesRewardWindow>& window);

    int _rewardGold = 0;
    bool _isAdvertReady = false;
    WINDOW(AdsTimesRewardWindow)
};

}  // namespace Game
