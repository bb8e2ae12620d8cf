/*
 * Draws the state of a duel: two rolling scores, two avatars and a bar whose border shows each
 * side's share. Initialize has to run first, because it measures the full length on which later
 * widths are based. UpdateScore then takes both scores, rolls the numbers that have changed,
 * slides the border and passes the scores on to mark the leader. ShowGain goes its own way: it
 * compares the server's latest account with the one before and names the main source of the
 * change. The trembling of the bar is a loop that runs beside all this until it is stopped.
 */
#include "Game/RestaurantPK/Restaurant/RestaurantPKScoreProgressBar.h"

#include <algorithm>
#include <cstdlib>

#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/UI/Common/GoalIcons.h"
#include "Game/Restaurant/UI/GameTarget/HudParts.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKLevelManager.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"

namespace Game {

REGISTER_CLASS(RestaurantPKScoreItem);
REGISTER_CLASS(RestaurantPKPlayerAvatar);
REGISTER_CLASS(RestaurantPKScoreProgressBar);

static constexpr float RollSeconds = 0.2f;

// One player's score

void RestaurantPKScoreItem::Initialize() {
    // Without a picture for this level's goal the sprite set in the content stays.
    if (auto picture = HudParts::PictureIn(GoalPictures, GoalIcons::NameOf(ChosenLevel()))) GoalImage->Sprite = picture;
    SetScore(0);
}

void RestaurantPKScoreItem::SetScore(int score) {
    ScoreText->Text = std::to_string(score);
    // The rolling tween comes through here with each value, so this is the number now on display,
    // and a roll that is interrupted continues from it instead of jumping.
    _currentDisplayScore = score;
}

void RestaurantPKScoreItem::DynamicChangeValue(int score) {
    // A score may change again within the 0.2 seconds of a roll. Two tweens alive at once would
    // write different numbers and sizes to the same text.
    _rolling.Kill();
    _pulse.Kill();
    _rolling = Tween::FromTo<int>(*this, _currentDisplayScore, score, RollSeconds, [this](int now) {
                   SetScore(now);
               }).SetEase(Ease::Linear);
    auto scale = [text = ScoreText->Owner()](float from, float to) {
        return Tween::FromTo<float>(text.Life(), from, to, RollSeconds / 2,
                                    [text](float size) { text->SetLocalScale(size); });
    };
    // A pulse killed halfway leaves the text enlarged, so the size is reset before the next one
    // starts.
    ScoreText->GetObject().SetLocalScale(1);
    _pulse = Sequence(*this)
                 .Append(scale(1, 1.7f).SetEase(Ease::ExpoOut))
                 .Append(scale(1.7f, 1).SetEase(Ease::ExpoIn))
                 .Start();
}

void RestaurantPKScoreItem::ShowGain(const PlayerScore& told) {
    // The account is replaced even if the total hasn't changed, so the next gain is measured from
    // what was told last.
    const PlayerScore before = std::exchange(_told, told);
    const int gain = told.Score - before.Score;
    if (gain == 0) return;
    const std::pair<int, const char*> parts[] = {{told.Earnings - before.Earnings, ""},
                                                 {told.Combo - before.Combo, "⚡"},
                                                 {told.Tips - before.Tips, "💵"},
                                                 {told.PetAssist - before.PetAssist, "🐾"},
                                                 {told.Skill - before.Skill, "🎲"}};
    // The largest change in either direction gives the symbol, and on a tie the earlier entry
    // wins. If the score rises by 35, of which 10 are combo and 25 tips, the text is "+35 💵". A
    // loss brings its own minus sign from the number.
    auto most = std::ranges::max_element(parts, {}, [](const auto& part) { return std::abs(part.first); });
    Gain->Text = Format("{0}{1} {2}", gain > 0 ? "+" : "", gain, most->second);
    GainMotion->Play("show");
}

// One player

void RestaurantPKPlayerAvatar::InitializeUI(std::string name) {
    NoneAvatarMask->SetActive(true);
    PlayerName->Text = std::move(name);
    PlayerName->GetObject().SetActive(false);
}
Task<> RestaurantPKPlayerAvatar::SetSelfData() {
    InitializeUI(StringUtils::GetLocalizedString("GUILD_TITLE_YOU"));
    return AvatarItem->SetSelfAvatar();
}
Task<> RestaurantPKPlayerAvatar::SetOpponentData(const MatchmakingPlayer* opponent) {
    InitializeUI(opponent ? opponent->DisplayName : "");
    // The name and the mask are already set by now, so the picture may arrive later without
    // holding up the rest.
    if (opponent) return AvatarItem->SetAvatar(opponent->UserId, opponent->AvatarUrl);
    AvatarItem->SetUnknownAvatar();
    return {};
}
void RestaurantPKPlayerAvatar::ShowAvatar() {
    AvatarItem->CheckLoadAvatarIsFailed();
    NoneAvatarMask->SetActive(false);
    PlayerName->GetObject().SetActive(true);
}
void RestaurantPKPlayerAvatar::SetHighScoreStatus(bool isLeading) {
    // The crown serves as the memory of who led before. It must be asked before the lines below
    // switch it, or the sound would never play; as it is, it plays when the lead is taken and not
    // on each update.
    if (isLeading && !CrownImage->IsActiveSelf()) PlaySound(SoundEffect::ResPKProBarCollision);
    TrySetActive(FireEffect, isLeading);
    TrySetActive(CrownImage, isLeading);
}

// Both

void RestaurantPKScoreProgressBar::Initialize() {
    ScoreItem_Self->Initialize();
    ScoreItem_Opponent->Initialize();
    // In the content the player's colour covers half of the bar, so twice its width is the whole.
    // This must be measured before any score moves the border.
    _progressBarTotalLength = 2 * ProgressBar_Self->Width();
    _currentSelfProgressBarValue = GetSelfShare(0, 0) * _progressBarTotalLength;
    SetProgressBarValue(_currentSelfProgressBarValue);
    PlayerAvatar_Self->SetSelfData().Detach();
    PlayerAvatar_Opponent->SetOpponentData(RestaurantPKLevelManager::Duel()->Match()->QueryOpponentData()).Detach();
}

float RestaurantPKScoreProgressBar::GetSelfShare(int self, int opponent) {
    constexpr float Least = 0.15f;
    const auto own = static_cast<float>(std::max(self, 0)), other = static_cast<float>(std::max(opponent, 0));
    // The test for equality also covers 0 to 0, which would otherwise divide by zero. Scores of
    // 300 and 100 give 0.75; 1000 and 0 give 1, which the clamp below cuts to 0.85. Negative
    // scores count as 0.
    const float share = own == other ? 0.5f : own / (own + other);
    return std::clamp(share, Least, 1 - Least);
}

void RestaurantPKScoreProgressBar::SetProgressBarValue(float width) {
    ProgressBar_Self->SetWidth(width);
    Handle<SceneObject> spark = ConfrontationEffect->Owner();
    Vec3 place = spark->LocalPosition();
    // The spark's place is counted from the middle of the bar. With a total length of 800, a width
    // of 600 puts it at 200, and an even score at 0.
    place.X = width - _progressBarTotalLength / 2;
    spark->SetLocalPosition(place);
}

void RestaurantPKScoreProgressBar::UpdateScore(int self, int opponent) {
    // The exchange stores the new score and returns the old one, so repeated calls with the same
    // scores don't restart the roll.
    if (std::exchange(_currentSelfDisplayScore, self) != self) ScoreItem_Self->DynamicChangeValue(self);
    if (std::exchange(_currentOpponentDisplayScore, opponent) != opponent)
        ScoreItem_Opponent->DynamicChangeValue(opponent);
    const float width = GetSelfShare(self, opponent) * _progressBarTotalLength;
    // The stored width is the goal, not what is visible. The tween starts from the real width, so
    // a slide that is cut short goes on smoothly. Beyond the limits of the share the scores can
    // change while the goal stays the same.
    if (std::exchange(_currentSelfProgressBarValue, width) != width) {
        _progressBarTweener.Kill();
        _progressBarTweener =
            Tween::FromTo<float>(*this, ProgressBar_Self->Width(), width, RollSeconds, [this](float now) {
                SetProgressBarValue(now);
            }).SetEase(Ease::Linear);
    }
    // This runs even if neither score has changed, because the time from which a leader is shown
    // may have passed since the last call.
    RefreshHighScoreStatus(self, opponent);
}

void RestaurantPKScoreProgressBar::RefreshHighScoreStatus(int self, int opponent) {
    if (Level()->TotalIntervalTime() < LeaderShownAfter) return;
    // On a tie neither is greater, so both lose crown and fire.
    PlayerAvatar_Self->SetHighScoreStatus(self > opponent);
    PlayerAvatar_Opponent->SetHighScoreStatus(opponent > self);
}

void RestaurantPKScoreProgressBar::UpdateOpponentConnectStatus() {
    TrySetActive(PlayerAvatar_Opponent->DisconnectTips,
                 RestaurantPKLevelManager::Duel()->Match()->IsOpponentDisconnect);
}

void RestaurantPKScoreProgressBar::SetDoubleScoreStatus(bool isOn) {
    if (std::exchange(_isDoubleScoreStatus, isOn) == isOn) return;
    ConfrontationEffect->SetSpeed(isOn ? 2 : 1);
    TrySetActive(DoubleScoreEffect, isOn);
}

Task<> RestaurantPKScoreProgressBar::PlayProgressBarConfrontationEffect() {
    _isShowConfrontationEffect = true;
    // Each pass swings to the other side of the middle by 3 to 10 units, and stronger swings take
    // longer: 3 gives 0.11 seconds, while 7.5 and more reach the limit of 0.2. Double score halves
    // the time. The flag is looked at after each wait, so the loop ends at most one swing after it
    // is cleared.
    for (float way = 1; _isShowConfrontationEffect; way = -way) {
        const float strength = Random::Shared().Range(3.0f, 10.0f);
        float seconds = std::clamp(0.02f * strength + 0.05f, 0.1f, 0.2f);
        if (_isDoubleScoreStatus) seconds /= 2;
        _confrontationTweener.Kill();
        _confrontationTweener = Tween::FromTo<float>(ProgressBarRoot.Life(), ProgressBarRoot->LocalPosition().X,
                                                     way * strength, seconds, [bar = ProgressBarRoot](float x) {
                                                         bar->SetLocalPosition({x, bar->LocalPosition().Y, 0});
                                                     });
        co_await Seconds(seconds);
    }
}

void RestaurantPKScoreProgressBar::StopProgressBarConfrontationEffect(bool isMovingBack) {
    _isShowConfrontationEffect = false;
    // The running swing has to be killed as well, since clearing the flag only prevents the next
    // one, and it would pull against the way back to the middle.
    _confrontationTweener.Kill();
    if (isMovingBack)
        Tween::FromTo<Vec3>(ProgressBarRoot.Life(), ProgressBarRoot->LocalPosition(), Vec3{}, 0.1f,
                            [bar = ProgressBarRoot](Vec3 place) { bar->SetLocalPosition(place); });
}

}  // namespace Game
