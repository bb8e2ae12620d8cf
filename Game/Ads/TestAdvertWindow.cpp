/*
 * Plays a pretend advert as a countdown with one text update a second. The result goes out through
 * the shared flag in the data, which turns true only when the countdown runs to its end.
 */
#include "Game/Ads/TestAdvertWindow.h"

#include "Engine/Core/Random.h"
#include "Engine/Toolkit/UIButton.h"

namespace Game {

UI_CLASS(TestAdvertWindow);

Task<> TestAdvertWindow::Initialize(TestAdvertData data) {
    _data = std::move(data);
    AutoCheckWindowQueue = false;  // the town behind it hasn't changed
    Content()->SelectPage("Story", Random::Shared().Range(0, 3));
    for (const char* way : {"BtnSkip", "BtnTake", "BtnGoOn"}) CloseWith(Content()->Need<UIButton>(way));
    SetAlwaysOnTop(true);
    CountDown().Detach();
    return {};
}

Task<> TestAdvertWindow::CountDown() {
    const bool isRewarded = _data.Type == AdType::RewardedVideo;
    for (int left = isRewarded ? RewardedSeconds : InterstitialSeconds; left > 0; --left) {
        Content()->Need("Countdown/Seconds")->SetText(std::to_string(left));
        // A rewarded card shows 5, 4, 3, 2 and goes after three seconds, an interstitial after
        // one. The flag below stays false.
        if (_data.BreaksOff && left == 2) co_return CloseImmediately();
        co_await UnscaledSeconds(1);
    }
    if (_data.IsWatched) *_data.IsWatched = true;
    Content()->SelectPage("State", isRewarded ? "Earned" : "Over");
}

}  // namespace Game
