/*
 * Turns combos and guests' skills into points, and points into skills to throw. AddProgress raises
 * the true total at once and lets a tween carry the display after it; each display step also asks
 * CheckShowSkill whether a skill can be dealt. Dealing rolls the dice, stores the entry and
 * finally opens the button through _isShowedSkillUI. OnClick takes the entry, sends it, pays for
 * it from the total and refreshes the display, which may start the next deal from points left
 * over.
 */
#include "Game/RestaurantPK/Restaurant/RestaurantPKSkillNode.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/ButtonExtensions.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Restaurant/UI/GameTarget/HudParts.h"
#include "Game/RestaurantPK/DuelMessages.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKLevelManager.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKMenuSkill.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKSkillEffectContent.h"
#include "Game/RestaurantPK/RestaurantPKCustomizeConfig.h"
#include "Game/RestaurantPK/RestaurantPKEvent.h"
#include "Game/RestaurantPK/RestaurantPKManager.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"
#include "Game/RestaurantPK/RestaurantPKSkillConfig.h"

namespace Game {

REGISTER_CLASS(RestaurantPKSkillNode);

static constexpr float ChargeSeconds = 0.2f;

static Tween ScaleTo(const Handle<SceneObject>& object, float from, float to, float seconds, Ease ease = DefaultEase) {
    return Tween::FromTo<float>(object.Life(), from, to, seconds, [object](float size) { object->SetLocalScale(size); })
        .SetEase(ease);
}

void RestaurantPKSkillNode::Initialize() {
    // The condition is a divisor in SetProgressDisplay, so it must be at least 1 and be read
    // before the first display below.
    _skillActivateCondition = std::max(1, Config<RestaurantPKCustomizeConfig>().ComboActivateSkillCondition);
    SetProgressDisplay(0);
    ShowDice(false);
    TrySetActive(HandTips, false);
    PKSkillButton->OnClick.Add({this, &RestaurantPKSkillNode::OnClick});
    Messages().RegisterMessage(MessageKey::RestaurantPK_GetCustomerSkill, this,
                               &RestaurantPKSkillNode::OnGetCustomerSkill);
}

// Charging

void RestaurantPKSkillNode::AddComboHandler(int combo) {
    constexpr int First = 3;
    if (RestaurantPKManager::Instance().RestaurantSkillTriggerType != RestaurantSkillTriggerType::Combo) return;
    // The third step of a combo pays for the two before it: steps 1 to 5 give 0, 0, 3, 1 and 1
    // points, 5 in all.
    if (combo >= First) AddProgress(combo == First ? First : 1);
}

void RestaurantPKSkillNode::OnGetCustomerSkill(Handle<RestaurantPKMenuSkill> skill) {
    TakeCustomerSkill(std::move(skill)).Detach();
}
Task<> RestaurantPKSkillNode::TakeCustomerSkill(Handle<RestaurantPKMenuSkill> skill) {
    Handle<SceneObject> icon = skill->Owner();
    // Keeping the world place avoids a jump when the parent changes. From then on local zero is
    // the fly node, which is where the flight below ends.
    icon->SetParent(MenuSkillFlyNode, KeepPlace::World);
    co_await skill->PlayGetAnimation();
    if (!skill) co_return;
    // Higher seat numbers fly longer: seat 0 takes 0.15 seconds, seat 3 takes 0.3. The shrinking
    // is done after 85 percent of that.
    const float seconds = 0.15f + 0.05f * static_cast<float>(skill->SeatIndex);
    ScaleTo(icon, icon->LocalScale().X, 0.7f, 0.85f * seconds);
    Tween::FromTo<Vec3>(icon.Life(), icon->LocalPosition(), Vec3{}, seconds, [icon](Vec3 place) {
        icon->SetLocalPosition(place);
    }).OnComplete([this, icon] {
        // A guest's skill is worth one whole charge and keeps what was there: with a condition of
        // 10, 4 points become 14, which is one skill and 4 over.
        AddProgress(_skillActivateCondition);
        icon->Destroy();
    });
}

// It counts at once; the ring follows.
void RestaurantPKSkillNode::AddProgress(int points) {
    const int before = _currentProgressCount;
    _currentProgressCount += points;
    // Two progress tweens at once would pull the display to different totals, so the old one ends
    // before the new one starts from the previous true total.
    StopProgress();
    TrySetActive(AddEffect, false);
    TrySetActive(AddEffect, true);
    _progressTweener =
        Tween::FromTo<float>(*this, static_cast<float>(before), static_cast<float>(_currentProgressCount),
                             ChargeSeconds, [this](float now) { SetProgressDisplay(now); });
    Handle<SceneObject> text = SliderProgressText->Owner();
    Sequence(text.Life())
        .Append(ScaleTo(text, 1, 1.3f, ChargeSeconds / 2, Ease::ExpoOut))
        .Append(ScaleTo(text, 1.3f, 1, ChargeSeconds / 2, Ease::ExpoIn))
        .Start();
}

void RestaurantPKSkillNode::StopProgress() {
    _progressTweener.Kill();
    Handle<SceneObject> text = SliderProgressText->Owner();
    Tween::KillAllOf(text.Life());
    // A pulse killed halfway would leave the text at a size between 1 and 1.3.
    text->SetLocalScale(1);
}

void RestaurantPKSkillNode::SetProgressDisplay(float points) {
    // With a condition of 10, 14 points fill 0.4 of the ring, turn the light by -144 degrees and
    // read "4/10" with a count of 1. Exactly 10 points show an empty ring, and the count carries
    // the full charge.
    const float share = std::fmod(points / static_cast<float>(_skillActivateCondition), 1.0f);
    SliderImage->FillAmount = share;
    SliderLighting->SetActive(share > 0);
    SliderLighting->SetLocalRotation({0, 0, -360 * share});

    const int whole = HalfToEven(points), count = whole / _skillActivateCondition;
    SliderProgressText->Text = Format("{0}/{1}", whole % _skillActivateCondition, _skillActivateCondition);
    Handle<SceneObject> badge = TextCount->GetObject().Parent();
    if (count > _currentDisplaySkillCount) {
        Tween::KillAllOf(badge.Life());
        ScaleTo(badge, 1, 1.5f, 0.1f).SetLoops(2, true);
    }
    badge->SetActive(count > 0);
    TextCount->Text = std::to_string(_currentDisplaySkillCount = count);
    // This tests the true total, not the displayed one. If a use leaves enough for another skill,
    // the beat simply goes on.
    if (_currentProgressCount < _skillActivateCondition && _canUseTween.IsActive()) {
        _canUseTween.Kill();
        PkSkillTrans->SetLocalScale(1);
    }
    CheckShowSkill(whole).Detach();
}

// Dealing

Task<> RestaurantPKSkillNode::CheckShowSkill(int points) {
    if (points < _skillActivateCondition || _isRandomizingSkill || _currentSkillEntry) co_return;
    // Set before the first wait, because the display calls this again on each tween step and a
    // second roll must not start meanwhile.
    _isRandomizingSkill = true;
    // After a use the dice is still growing back, so the roll waits for that.
    if (_diceTween.IsActive()) {
        co_await While([this] { return _diceTween.IsActive(); });
        co_await Milliseconds(50);
    }
    PlaySound(SoundEffect::ResPKSkill_Dice);
    co_await Seconds(Dice->PlaySkeletonAnim("work2", false));
    _currentSkillEntry = RestaurantPKLevelManager::Duel()->Match()->RandomSkill();
    _isRandomizingSkill = false;
    // When no skill comes, the dice stays and the next display update may try again.
    if (!_currentSkillEntry) co_return;
    co_await CreateSkill(*_currentSkillEntry);
    Dice->GetObject().SetActive(false);
    SkillNode->SetActive(true);
    PlaySound(SoundEffect::ResPKSkill_ShowSkill);
    PlayCanUseTipsAnim();
    // Taps are accepted only from here on, when the entry is stored and its picture has been
    // requested and awaited.
    _isShowedSkillUI = true;
    _showSkillTime = Level()->TotalIntervalTime();
}

Task<> RestaurantPKSkillNode::CreateSkill(const RestaurantPKSkillEntry& skill) {
    if (_skillObj) _skillObj->Destroy();
    if (auto picture = HudParts::PictureIn(Backgrounds, Format("SkillBg_{0}", skill.Id))) SkillBg->Sprite = picture;
    _skillObj = co_await RestaurantPKHUDSkillIcon::Make(skill.Id, SkillIconNode);
}

void RestaurantPKSkillNode::ShowDice(bool isAfterUse) {
    Handle<SceneObject> dice = Dice->Owner();
    dice->SetActive(true);
    SkillNode->SetActive(false);
    Dice->PlaySkeletonAnim("idle", true);
    _isShowedSkillUI = false;
    if (isAfterUse)
        _diceTween =
            Sequence(dice.Life()).Append(ScaleTo(dice, 0, 1.2f, 0.2f)).Append(ScaleTo(dice, 1.2f, 1, 0.1f)).Start();
}

// Using it

void RestaurantPKSkillNode::OnClick() {
    if (!IsCanReleaseSkill() || !Level()->IsRunning()) return;
    PlaySound(SoundEffect::ClickButton);
    // Emptying the entry lets CheckShowSkill deal again. It cannot be null here, since the button
    // opens only after a deal and ShowDice closes it.
    const RestaurantPKSkillEntry& skill = *std::exchange(_currentSkillEntry, nullptr);
    const RestaurantPKRuntimeData& match = *RestaurantPKLevelManager::Duel()->Match();
    // The amount may be partly chance, so it is worked out once and the same number goes to the
    // opponent and to the local listeners.
    const float value =
        skill.SkillType != RestaurantPKSkillType::BlackHole
            ? 0
            : static_cast<float>(GetBlackHoleSkillValue(match.SelfRestaurantScore(), match.OpponentRestaurantScore()));
    Log::Info(Format("the player uses skill {0}, {1}", skill.Id, value), "Duel");
    RestaurantPKManager::Instance().ResPKEvent().SendSkill(skill.Id, value);
    Messages().DispatchMessage(MessageKey::RestaurantPK_SelfReleasedSkill, skill.Id, value);
    _currentProgressCount -= _skillActivateCondition;
    // The order matters: ShowDice starts the tween that a new deal waits for, StopProgress ends a
    // tween still heading for the old total, and the display then starts that deal if enough is
    // left.
    ShowDice(true);
    StopProgress();
    SetProgressDisplay(static_cast<float>(_currentProgressCount));
}

int RestaurantPKSkillNode::GetBlackHoleSkillValue(int self, int opponent) {
    constexpr int Least = 80, Most = 120;
    int value = 0;
    if (const int gap = opponent - self; gap > 0) {
        const auto behind = static_cast<float>(gap);
        // The share grows with the gap relative to one's own score, up to 0.4. With 200 against
        // 600, 2 * 0.25 + 0.1 is capped at 0.4 and takes 160. With 1000 against 1200 the share is
        // 0.15, or 30, which is under the least, so a random value replaces it. The last step
        // never takes more than the opponent has.
        const float share = std::min(0.4f, behind / static_cast<float>(std::max(self, 1)) * 0.25f + 0.1f);
        value = HalfToEven(share * behind);
    }
    if (value < Least) value = Random::Shared().Range(Least, Most);
    return std::min(value, opponent);
}

// Reminders

void RestaurantPKSkillNode::PlayCanUseTipsAnim() {
    if (_canUseTween.IsActive()) return;
    _canUseTween = ScaleTo(PkSkillTrans, 1, 1.1f, 0.5f, Ease::SineInOut).SetLoops(-1, true);
}

void RestaurantPKSkillNode::OnUpdate() {
    constexpr float Patience = 10;  // seconds
    Handle<LevelManager> level = Level();
    // Ten seconds on the level's clock after the deal the hand appears. A use hides it again,
    // because the skill can then no longer be released.
    TrySetActive(HandTips, level && level->IsRunning() && IsCanReleaseSkill() &&
                               level->TotalIntervalTime() - _showSkillTime >= Patience);
}

}  // namespace Game
