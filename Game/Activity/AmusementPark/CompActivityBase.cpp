/*
 * Moves the cards in and out and keeps them in step with the clock. Begin makes the card
 * transparent, fills it and repeats RefreshUI each second in real time; Show and Hide then change
 * only its alpha and scale.
 */
#include "Game/Activity/AmusementPark/CompActivityBase.h"

#include <algorithm>

#include "Engine/Motion/Tween.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

void CompActivityBase::Begin() {
    SetAlpha(0);
    RefreshUI();
    Timer::Register(1, [this] { RefreshUI(); }, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
}

void CompActivityBase::Show(float delay) {
    auto scale = [this](float from, float to, float seconds, float wait) {
        Tween::FromTo<float>(this, from, to, seconds, [this](float now) { SetScale(now); }).SetDelay(wait);
    };
    // Set at once, because the tweens wait for the delay. From there they meet end to end: 1.03
    // after 0.45 s, 0.98 after 0.55 s, 1 after 0.56 s.
    SetScale(0.5f);
    Tween::FromTo<float>(this, 0, 1, 0.45f, [this](float alpha) { SetAlpha(alpha); }).SetDelay(delay);
    scale(0.5f, 1.03f, 0.45f, delay);
    scale(1.03f, 0.98f, 0.1f, delay + 0.45f);
    scale(0.98f, 1, 0.01f, delay + 0.55f);
}

void CompActivityBase::Hide(float delay) {
    Tween::FromTo<float>(this, 1, 0, 0.4f, [this](float alpha) { SetAlpha(alpha); }).SetDelay(delay);
    Tween::FromTo<float>(this, 1, 0.5f, 0.4f, [this](float now) { SetScale(now); }).SetDelay(delay);
}

std::string CompActivityBase::Countdown(const char* key, double seconds) {
    return StringUtils::GetLocalizedString(key, TimeKit::GetLeftTimeText(static_cast<int64_t>(std::max(1.0, seconds))));
}

}  // namespace Game
