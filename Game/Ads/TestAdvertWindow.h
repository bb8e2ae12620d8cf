// The card that TestAdverts shows: a countdown, and a way out of it at any moment. Who leaves early gets no reward.
#pragma once

#include <memory>

#include "Game/Ads/AdPlacement.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

struct TestAdvertData {
    AdType Type{};
    bool BreaksOff = false;
    std::shared_ptr<bool> IsWatched;  // true once the countdown has ended
};

class TestAdvertWindow : public Window<TestAdvertData>, public IClosableWindow {
public:
    static constexpr int RewardedSeconds = 5, InterstitialSeconds = 3;
    Task<> Initialize(TestAdvertData data) override;
    void CloseWindow() override { Close(); }

private:
    Task<> CountDown();
    TestAdvertData _data;
    WINDOW(TestAdvertWindow)
};

}  // namespace Game
