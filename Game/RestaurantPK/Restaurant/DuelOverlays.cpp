/*
 * Shows the time of a duel in three ways: as a clock in place of the goal's number, as folding
 * digits near the end, and as a banner before the double scores. The digits are driven by the
 * message RestaurantPK_RefreshRestaurantCD and keep their state in _currentDisplayCD between two
 * calls. The banner runs as a coroutine that asks the level manager when double scores have really
 * begun.
 */
#include "Game/RestaurantPK/Restaurant/DuelOverlays.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Frame.h"
#include "Engine/Data/Numbers.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/Common.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/RestaurantPK/DuelMessages.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKLevelManager.h"

namespace Game {

REGISTER_CLASS(RestaurantPKCountDown);
REGISTER_CLASS(RestaurantPKCountDownTips);
REGISTER_CLASS(RestaurantPKDoubleScoreTips);

// The clock

void RestaurantPKCountDown::Initialize(std::shared_ptr<Sprite> sprite, int current, int max, bool showSuffix) {
    GameTargetItem::Initialize(std::move(sprite), current, max, showSuffix);
    ShowGoal();
}
void RestaurantPKCountDown::RefreshValue(float value) {
    // The base class goes first, so that in a level with a time goal the clock's text is the last
    // one written.
    GameTargetItem::RefreshValue(value);
    ShowGoal();
}
void RestaurantPKCountDown::ShowGoal() {
    if (Level()->LevelInfo()->SideGoalType() == SideGoal::Time) ShowTime(OriginValue);
}
void RestaurantPKCountDown::ShowTime(int seconds) {
    CurValue->Text = TimeKit::GetLeftTimeText(seconds, DateTimeFormat::Colon_NotShowHours);
}

// The last seconds

static constexpr float Shut = 0.133f, Settled = 0.0667f;  // seconds

void RestaurantPKCountDownTips::Initialize() {
    Messages().RegisterMessage(MessageKey::RestaurantPK_RefreshRestaurantCD, this,
                               &RestaurantPKCountDownTips::CheckShowCountDownTips);
}

void RestaurantPKCountDownTips::SetCD(int digit) {
    // Without pictures the range below would run from 1 to 0, which std::clamp doesn't allow.
    // Otherwise a digit outside the range takes the nearest picture: 10 of ten is Digits[9], and 0
    // shows the 1.
    if (Digits.empty()) return;
    ImageCountDown->Sprite = Digits[static_cast<size_t>(std::clamp(digit, 1, static_cast<int>(Digits.size())) - 1)];
    ImageCountDown->SetNativeSize();
}

Tween RestaurantPKCountDownTips::Fold(float from, float to, float seconds, Ease ease) {
    return Tween::FromTo<float>(*this, from, to, seconds,
                                [digit = ImageCountDown->Owner()](float height) {
                                    digit->SetLocalScale({1, height, 1});
                                })
        .SetEase(ease);
}
Tween RestaurantPKCountDownTips::FadeBackground(float to) {
    return Tween::FromTo<float>(*this, ImageBg->Tint.A, to, 0.2f, [this](float alpha) { ImageBg->Tint.A = alpha; });
}

void RestaurantPKCountDownTips::Begin(float seconds) {
    // The digit starts folded to height 0 under a clear background, and both come in together.
    _currentDisplayCD = HalfToEven(seconds);
    ImageBg->Tint = White.WithAlpha(0);
    ImageCountDown->GetObject().SetLocalScale({1, 0, 1});
    GetObject().SetActive(true);
    SetCD(_currentDisplayCD);
    _bgTweener = FadeBackground(0.4f);
    _cdTextSequence = Sequence(*this)
                          .Append(Fold(0, 1.25f, Shut, Ease::QuadIn))
                          .Append(Fold(1.25f, 1, Settled, Ease::QuadOut))
                          .Start();
}

// A digit stays until nine tenths of its second are over: the next one needs the rest to unfold.
void RestaurantPKCountDownTips::CheckShowCountDownTips(float seconds) {
    constexpr float First = 10, Least = 2;
    if (seconds > First) return;
    // If the first news comes with less than 2 seconds left, the digits don't begin at all; once
    // begun, they go on below that.
    if (_currentDisplayCD == -1) {
        if (seconds < Least) return;
        Begin(seconds);
    }
    // While 10 is shown, nothing happens until 9.1 seconds or less are left; that rounds to 9,
    // which then stays until 8.1. If the clock jumps to 6.3, the 6 comes next and the digits
    // between are left out.
    if (seconds > static_cast<float>(_currentDisplayCD) - 0.9f) return;
    _currentDisplayCD = HalfToEven(seconds);
    // The old sequence must stop before the height is read, or it would go on moving the digit
    // against the new one. Starting from the present height avoids a jump if it was still
    // unfolding.
    _cdTextSequence.Kill();
    const float height = ImageCountDown->GetObject().LocalScale().Y;
    // From 1 the next change comes at 0.1 seconds, which rounds to 0: the digit folds away and no
    // other follows.
    if (_currentDisplayCD <= 0) {
        _bgTweener.Kill();
        _bgTweener = FadeBackground(0);
        _cdTextSequence = Fold(height, 0, Shut, Ease::QuadOut);
        return;
    }
    // The picture is changed while the height is 0, so the swap isn't seen.
    _cdTextSequence = Sequence(*this)
                          .Append(Fold(height, 0, Shut, Ease::QuadOut))
                          .Call([this] { SetCD(_currentDisplayCD); })
                          .Append(Fold(0, 1.25f, Shut, Ease::QuadIn))
                          .Append(Fold(1.25f, 1, Settled, Ease::QuadOut))
                          .Start();
}

// Double scores

void RestaurantPKDoubleScoreTips::Initialize() {
    LightingTips->SetActive(false);
    Announcement->GetObject().SetActive(false);
}

Task<> RestaurantPKDoubleScoreTips::Show() {
    GetObject().SetActive(true);
    Announcement->GetObject().SetActive(true);
    Announcement->Play("idle");
    // The banner goes after one run of its clip, whether or not the double scores have begun by
    // then.
    Common::DelayCallLinkObj(*this, Announcement->Length("idle"),
                             [banner = Announcement->Owner()] { banner->SetActive(false); });
    PlaySound(SoundEffect::DUTaskShowTime);
    // The wait also ends when the level manager is gone, as nothing could fulfil it any more.
    co_await Until([] {
        auto duel = RestaurantPKLevelManager::Duel();
        return !duel || duel->IsDoubleScore();
    });
    LightingTips->SetActive(true);
}

}  // namespace Game
