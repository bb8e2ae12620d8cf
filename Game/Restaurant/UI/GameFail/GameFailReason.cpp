/*
 * Shows why a level was lost before the rest of the ending goes on. Messages during play note the
 * objects that may become the cause; the settlement message then starts Show. ShowReason sets
 * texts, mask and icon and returns the cause, PlaceOf turns it into a point, and
 * ShowTargetHighLight plays the light there. Rest then puts everything back for the next time, and
 * the callback comes last.
 */
#include "Game/Restaurant/UI/GameFail/GameFailReason.h"

#include <stdexcept>

#include "Engine/Core/Guard.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Stage/Camera.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Customer/CustomerEntity.h"
#include "Game/Restaurant/Customer/LostCustomerMessages.h"
#include "Game/Restaurant/LevelEndMessages.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/RestaurantEntity/BurntFoodMessages.h"
#include "Game/Restaurant/ThrownFoodMessages.h"
#include "Game/Restaurant/UI/Common/GoalIcons.h"
#include "Game/Restaurant/UI/GameFail/LevelFailure.h"
#include "Game/Restaurant/UI/GameTarget/GameTargetHud.h"
#include "Game/Restaurant/UI/GameTarget/HudParts.h"

namespace Game {

REGISTER_CLASS(GameFailReason);
REGISTER_CLASS(SpotlightImage);

constexpr float IconScale = 2, GrownIconScale = 5.5f;
constexpr const char* Parameter = "Pos";  // 1 brings a text in

void SpotlightImage::Draw(DrawList& list, const Affine& place, Color tint) {
    list.BeginMask(true);
    // The image only gives the mask its shape and is drawn White for that; the tint colours the
    // quad drawn through the mask.
    CanvasImage::Draw(list, place, White);
    list.UseMask();
    // The quad takes the tint as given, so the alpha of the rect is multiplied in here: 0.8 at an
    // alpha of 0.5 gives 0.4.
    tint.A *= GetRect().Alpha();
    list.Quad(nullptr, MaterialFor(Material), place, LocalBounds(), {0, 0, 1, 1}, tint);
    list.EndMask();
}

void GameFailReason::OnCreate() {
    // Registered from the start, since the settlement message brings only a result and a callback,
    // not the object that caused it.
    Messages().RegisterMessage(MessageKey::BaseProductEntity_Burnt, this, &GameFailReason::SetBurntTrans);
    Messages().RegisterMessage(MessageKey::LevelManager_OnDoubleTouch, this, &GameFailReason::SetThrowTrans);
    Messages().RegisterMessage(MessageKey::CustomerEntity_FailToLeave, this, &GameFailReason::SetLostCustomTrans);
    Messages().RegisterMessage(MessageKey::LevelManager_GameSettlementFail, this, &GameFailReason::ShowGameFailReason);
    // SetMaskImg adds its offsets to this place.
    if (MaskRectTrans) _maskRest = MaskRectTrans->Position;
}

// The guest alone, without the order that still hangs beside him.
void GameFailReason::SetLostCustomTrans(int, int, Handle<SceneObject> customer) {
    auto guest = customer ? customer->Get<CustomerEntity>() : nullptr;
    // Without a skeleton the whole customer is lit.
    _lostCustomTrans = guest && guest->SkeletonAni ? guest->SkeletonAni->Owner() : customer;
}

void GameFailReason::ShowGameFailReason(LevelResult result, const Callback& callback) {
    // LostAllHp is the one result allowed without a LevelFailure. Another one throws here, before
    // anything is shown and without the callback.
    if (!FindFailure(result) && result != LevelResult::LostAllHp)
        throw std::invalid_argument("result: no level fails with " + EnumName(result));
    Show(result, callback).Detach();
}

Task<> GameFailReason::Show(LevelResult result, Callback callback) {
    // Without a Root there is nothing to show, but the callback must still come, as the ending
    // waits for it.
    if (Root) {
        TouchHold hold;
        Root->SetActive(true);
        PlaySound(SoundEffect::GameFail);
        // Declared outside the guarded step: if that fails, the cause stays empty and the light
        // falls on the middle of the screen.
        Handle<SceneObject> cause;
        Guarded("showing why the level has failed", [&] { cause = ShowReason(result); });
        co_await ShowTargetHighLight(PlaceOf(cause));
        Rest();
    }
    if (callback) callback();
}

Handle<SceneObject> GameFailReason::ShowReason(LevelResult result) {
    const LevelFailure* failure = FindFailure(result);
    // Three cases: a failure with a Limit is a broken limit, one without is a missed goal, and no
    // failure at all means the hit points are gone.
    if (failure && failure->Limit) {
        ShowBrokenLimit(*failure);
        if (result == LevelResult::LostCustomer) return _lostCustomTrans;
        return result == LevelResult::Burned ? _burntTrans : _throwTrans;
    }
    Handle<GameTargetHud> hud = Level()->TargetHud;
    // A missed goal and lost hit points have no culprit in the restaurant, so the light goes to
    // the goal in the display, if there is one.
    Handle<SceneObject> goal = hud ? hud->GoalItemTrans() : nullptr;
    failure ? ShowMissedGoal() : ShowLostHitPoints();
    return goal;
}

void GameFailReason::ShowMissedGoal() {
    const LevelInfo& level = *Level()->LevelInfo();
    FailReasonTips->SetActive(false);
    FailIcon->GetObject().SetActive(true);
    // Goals without a text of their own give an empty key, and the text stays empty.
    std::string key = GetGoalFailTips(level.LevelGoal());
    TextDes->Text = key.empty() ? "" : StringUtils::GetLocalizedText(key);
    StateControl->SetInteger(Parameter, 1);
    SetMaskImg(MaskStyle::Square, SquareMask, {15, -5});
    TargetIcon->Sprite = HudParts::PictureIn(TargetSA, GoalIcons::NameOf(level));
}

void GameFailReason::ShowBrokenLimit(const LevelFailure& failure) {
    FailIcon->GetObject().SetActive(false);
    FailReasonTips->SetActive(true);
    TextDes->Text = HudTextDes->Text = StringUtils::GetLocalizedText(failure.Text);
    // Both texts are set, but only the one of HudStateControl is brought in.
    HudStateControl->SetInteger(Parameter, 1);
    SetMaskImg(MaskStyle::Circle, CircleMask);
    TargetIcon->Sprite = HudParts::PictureIn(TargetSA, failure.Limit);
}

void GameFailReason::ShowLostHitPoints() {
    FailReasonTips->SetActive(false);
    TextDes->Text = StringUtils::GetLocalizedText("EVENT_TITLE_LOST_ENERGY");
    StateControl->SetInteger(Parameter, 1);
    SetMaskImg(MaskStyle::Square, HpMask, {10, -5});
    TargetIcon->Sprite = HudParts::PictureIn(TargetSA, "Goal_Hp");
}

Task<> GameFailReason::ShowTargetHighLight(Vec3 place) {
    HighLightGo->SetPosition(place);
    HighLightGo->SetActive(true);
    co_await Seconds(1);
    auto fade = [](const Handle<CanvasImage>& icon) {
        return Tween::FromTo<float>(icon.Life(), 1, 0, 2.5f, [icon](float alpha) { icon->Tint.A = alpha; });
    };
    Handle<SceneObject> icon = TargetIcon->Owner();
    // Growing takes 2 seconds and fading 2.5, so waiting for the fade covers both. With the second
    // before it, the callback comes after about 3.5 seconds. If Rest ran earlier, the tweens would
    // overwrite what it puts back.
    Tween::FromTo<float>(icon.Life(), IconScale, GrownIconScale, 2,
                         [icon](float scale) { icon->SetLocalScale(scale); });
    fade(FailIcon);
    co_await fade(TargetIcon).WaitForEnd();
}

// The middle of what is seen: guests stand on their place, and parts of the display hang from an edge. What is gone,
// such as a dish that was cleared away, leaves the middle of the screen.
Vec3 GameFailReason::PlaceOf(const Handle<SceneObject>& cause) {
    Rect seen;
    if (Handle<CanvasRect> rect = cause ? cause->Get<CanvasRect>() : nullptr)
        seen = rect->WorldBox();
    else if (cause)
        seen = BoundsOf(*cause);
    // Something with no visible extent has no middle, so its own position is used, with its depth;
    // the other cases return a depth of 0.
    if (cause && seen.Empty()) return cause->Position();
    Handle<Camera> camera = Camera::Main();
    Vec2 middle = cause ? seen.Center() : camera ? camera->Center() : Vec2{};
    return {middle.X, middle.Y, 0};
}

void GameFailReason::SetMaskImg(MaskStyle style, Vec2 size, Vec2 offset) {
    MaskRectTrans->Size = size;
    // Counted from the resting place, not the current one, so offsets don't add up: from (100,
    // 50), {15, -5} gives (115, 45) each time.
    MaskRectTrans->Position = _maskRest + offset;
    MaskImg->Sprite = HudParts::PictureIn(MaskSA, style == MaskStyle::Circle ? "yuhuayindao" : "fangxingyindao");
}

std::string GameFailReason::GetGoalFailTips(LevelGoal goal) {
    switch (goal) {
        case LevelGoal::Gold: return "FAILED_TIPS_GOLDS";
        case LevelGoal::Like: return "FAILED_TIPS_LIKES";
        case LevelGoal::Dish: return "FAILED_TIPS_DISHES";
        case LevelGoal::Heart: return "FAILED_TIPS_HEARTS";
        case LevelGoal::Tips: return "FAILED_TIPS_TIPS";
        case LevelGoal::Combo: return "FAILED_TIPS_COMBO";
        case LevelGoal::GoalTime: return "FAILED_TIPS_TIME";
        default: return "";
    }
}

void GameFailReason::Rest() {
    for (const Handle<Animator>& text : {StateControl, HudStateControl}) text->SetInteger(Parameter, 0);
    Root->SetActive(false);
    TargetIcon->GetObject().SetLocalScale(IconScale);
    // The fades have left both icons transparent; without this the next failure would show none.
    TargetIcon->Tint = FailIcon->Tint = White;
}

}  // namespace Game
