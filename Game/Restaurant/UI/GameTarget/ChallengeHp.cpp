/*
 * Draws the hit points of a run and its shield gauge, and animates their changes without altering
 * the run's data. Initialize sets the numbers and empties the gauge, so it has to come before the
 * updates. UpdateShieldValue reads the run's shield buff and grows the gauge from the count it
 * last showed, which _shieldOriginCount keeps between calls. It also sets ActivityShield, without
 * which the flash that ends ShowDamage does nothing.
 */
#include "Game/Restaurant/UI/GameTarget/ChallengeHp.h"

#include "Game/Activity/AmusementPark/Model/ChallengeRunTimeData.h"
#include "Game/Common/Utilities/Common.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Restaurant/Manager/AmusementParkManager.h"

namespace Game {

REGISTER_CLASS(ChallengeHp);

// The callers use the result without a check, so they need a level whose manager is an
// AmusementParkManager.
static Handle<AmusementParkManager> Run() {
    return Level().As<AmusementParkManager>();
}

void ChallengeHp::Initialize(int current, int max, bool showSuffix) {
    GameTargetItem::Initialize(nullptr, current, max, showSuffix);
    if (TextMaxValue) TextMaxValue->Text = std::to_string(max);
    // The gauge is as wide as all the shields that the run can hold: a maximum of 3 gives 3 * 59 =
    // 177. With a maximum of 0 the width stays as it is.
    if (int most = Run()->ShieldMaxCount(); most > 0)
        ShieldRectTransform->SetWidth(static_cast<float>(most * ShieldUnitWidth));
    ShieldLoadBar->SetWidth(0);
    // The count has to agree with the width of 0 set above, because the next growth starts from
    // it.
    _shieldOriginCount = 0;
}

void ChallengeHp::UpdateMaxValue(int value) {
    Common::DOShake(ImgGoal->Owner());
    // The number counts up from the old MaxValue, so the field is overwritten only after this
    // call. The bar's percentage is asked for after that, when the new maximum is in place.
    Common::DynamicChangeValue(TextMaxValue, MaxValue, value, 1);
    MaxValue = value;
    FillBar(GetCurPercent(OriginValue), 1);
}

// Shields.

void ChallengeHp::UpdateShieldValue() {
    std::shared_ptr<BuffEntity> shield = Run()->GetBuffByType(BuffType::Shield);
    if (!shield) return;
    ActivityShield = true;
    // The old count gives the starting width and must be read before the next line replaces it.
    // Going from 1 shield to 3 moves the bar from 59 to 177.
    float from = _shieldOriginCount * ShieldUnitWidth;
    _shieldOriginCount = static_cast<float>(shield->Count);
    float to = _shieldOriginCount * ShieldUnitWidth;

    Handle<SceneObject> sign = ShieldEffectIcon->Owner();
    // A second gain may come while the sign still plays. Left alive, the earlier sequence would
    // hide the sign in the middle of the new one.
    Tween::KillAllOf(sign.Life());
    sign->SetActive(true);
    Tween::FromTo<float>(sign.Life(), 0, 1, 1,
                         [icon = ShieldEffectIcon](float alpha) { icon->Tint = White.WithAlpha(alpha); });
    auto scale = [sign](float begin, float end, float seconds) {
        return Tween::FromTo<float>(sign.Life(), begin, end, seconds,
                                    [sign](float size) { sign->SetLocalScale(size); });
    };
    // The sign swells for 0.5 seconds and settles in three steps of 0.1. At 0.8 the gauge's parts
    // are switched on, then the bar grows for 0.2, so the sign is hidden at 1.0, just as its
    // fade-in is complete.
    Sequence(sign.Life())
        .Append(scale(0.5f, 3, 0.5f))
        .Append(scale(3, 0.9f, 0.1f))
        .Append(scale(0.9f, 1.1f, 0.1f))
        .Append(scale(1.1f, 1, 0.1f))
        .Call([this] { ActivateShield(); })
        .Append(Tween::FromTo<float>(sign.Life(), from, to, 0.2f,
                                     [gauge = ShieldLoadBar](float width) { gauge->SetWidth(width); }))
        .Start()
        .OnComplete([sign] { sign->SetActive(false); });
}

void ChallengeHp::ActivateShield() {
    TrySetActive(ShieldGo, true);
    TrySetActive(ShieldFrame, true);
    TrySetActive(ShieldLight, true);
}

void ChallengeHp::ShowShieldEffect() {
    if (!ActivityShield) return;
    // The pending reset is dropped so that each hit gets its full second. With hits at 0 and 0.6
    // seconds the frame slows down at 1.6, not at 1.0.
    _shieldTweener.Kill();
    ShieldFrameAnimator->SetSpeed(4);
    TrySetActive(ShieldQuad, true);
    _shieldTweener = Common::DelayCallLinkObj(this, 1, [this] {
        ShieldFrameAnimator->SetSpeed(1);
        TrySetActive(ShieldQuad, false);
    });
}

void ChallengeHp::ShowDamage(int damage) {
    Handle<SceneObject> label = DamageGo->Clone(Owner());
    Handle<CanvasText> text = label->GetInChildren<CanvasText>(true);
    text->Text = "-" + std::to_string(damage);
    label->SetActive(true);
    // The label grows for 0.1 seconds and rests until 0.2. Then it moves to height 28 and fades at
    // the same time, and it is destroyed at 0.3. X and Z keep the values of the copied label.
    Tween::FromTo<float>(label.Life(), label->LocalScale().X, 1.3f, 0.1f,
                         [label](float scale) { label->SetLocalScale(scale); });
    Vec3 place = label->LocalPosition();
    Tween::FromTo<float>(label.Life(), place.Y, 28, 0.1f, [label, place](float height) {
        label->SetLocalPosition({place.X, height, place.Z});
    }).SetDelay(0.2f);
    Tween::FromTo<float>(label.Life(), 1, 0, 0.1f, [text](float alpha) { text->Tint.A = alpha; })
        .SetDelay(0.2f)
        .OnComplete([label] { label->Destroy(); });
    ShowShieldEffect();
}

}  // namespace Game
