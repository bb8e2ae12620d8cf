/*
 * Runs the life of a payment from its appearance to its collection or theft. Init shows it and
 * then either asks for automatic pick-up or starts the timer that calls for a thief. Collecting
 * and stealing both pass through TakeAway, where IsGet lets only the first of them go on. A Thief
 * counts its own waiting time, reserves the payment and takes it after a short delay. Its flags
 * _isWaiting and _isLeaving keep it from stealing or departing twice.
 */
#include "Game/Restaurant/Customer/Expense.h"

#include <cmath>

#include "Engine/Canvas/CanvasRect.h"
#include "Engine/Core/Frame.h"
#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Engine/Stage/PointerTarget.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/GuideMessages.h"
#include "Game/Guide/Lessons.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/Restaurant/AutoServeMessages.h"
#include "Game/Restaurant/Customer/CollectedExpenseMessages.h"
#include "Game/Restaurant/Customer/CustomerEntity.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/UI/Common/GoalIcons.h"
#include "Game/Restaurant/UI/GameTarget/HudParts.h"
#include "Game/Restaurant/UI/Pet/PetSkillEffect.h"

namespace Game {

REGISTER_CLASS(Expense);
REGISTER_CLASS(Thief);

namespace {

constexpr float HandAfter = 5;  // seconds
constexpr float ThiefDepth = -20;

std::string WholeCoins(float coins) {
    return Format("{0}", static_cast<int>(std::floor(coins)));
}
void SetText(const Handle<CanvasText>& text, std::string content) {
    if (text) text->Text = std::move(content);
}

}  // namespace

void Expense::OnCreate() {
    GetObject().GetOrAdd<PointerTarget>()->Enter.Add(this, &Expense::OnPointerEnter);
}

// Seats count from 1, so 0 means that there is no seat.
int Expense::SeatIndex() const {
    return _seat ? _seat->Index : 0;
}

void Expense::Init(const LeaveExpenseData& data, Report createThief, Report remove) {
    _seat = data.Seat;
    OrdersPrice = data.Gold;
    Tips = data.Tips;
    PetIncreasingOrdersPrice = data.PetIncreasingOrdersPrice;
    PetIncreasingTips = data.PetIncreasingTips;
    _createThief = std::move(createThief);
    _remove = std::move(remove);
    _waitTime = 0;

    IsBigMoney = OrdersPrice + Tips >= BoundaryValue;
    bool hasTips = Tips > 0;
    // 1 is small, 2 big, 3 small with tips, 4 big with tips. An OrdersPrice of 40 and Tips of 15
    // make 55, which reaches BoundaryValue, so look is 1 + 1 + 2 = 4: show4, then idle4.
    int look = 1 + (IsBigMoney ? 1 : 0) + (hasTips ? 2 : 0);
    if (SkeletonAnim)
        SkeletonAnim->PlaySkeletonAnim(Format("show{0}", look), false, [self = Handle(this), look] {
            // The payment may be taken while it still appears; going on would switch the idle
            // effect on again after TakeAway has hidden it.
            if (!self || self->IsGet) return;
            self->SkeletonAnim->PlaySkeletonAnim(Format("idle{0}", look), true);
            TrySetActive(self->IdleEffect, true);
        });
    Messages().DispatchMessage(MessageKey::Guide_TriggerComplete, Lessons::FirstPayment, Value(Owner()));

    SetText(TextDishPrice, WholeCoins(OrdersPrice));
    SetText(TextTipPrice, WholeCoins(Tips));
    if (Handle<SceneObject> coin = TextPrice ? TextPrice->Find("DishPrice/Icon") : nullptr)
        coin->Get<CanvasImage>()->Sprite = HudParts::PictureIn("Assets/Game/Restaurants/Common/Textures/Target/",
                                                                GoalIcons::CoinOf(*Level()->LevelInfo()));
    TrySetActive(TransTipPrice, hasTips);

    const LevelBuffData& buffs = Level()->LevelInfo()->LevelBuffs;
    if (float bonus = 0; buffs.CheckBuffEnable(EffectType::OrganicFood, bonus) && OrganicFood) {
        if (Handle<CanvasText> text = OrganicFood->Need<CanvasText>("Text")) text->Text = Format("+{0}%", bonus);
        OrganicFood->SetActive(true);
    }
    PlaySound(SoundEffect::Bubble);

    // Leaves before the timer starts, so a payment picked up automatically never calls for a
    // thief.
    if (buffs.CheckBuffEnable(EffectType::AutoPickup)) return ShowAutoPickUp();
    // TakeAway kills this timer, so no thief is called for money that is gone.
    _tweener = Tween::Delay(
        Level()->LevelInfo()->Row().ThiefAppears, [this] { _createThief(this); }, *this);
}

void Expense::ShowAutoPickUp() {
    // Shuts out the finger only: OnPointerEnter looks at IsReserved, GetExpense doesn't, so
    // collect still works.
    IsReserved = true;
    Callback collect = [self = Handle(this)] {
        if (self) self->GetExpense(true);
    };
    Messages().DispatchMessage(MessageKey::LevelManager_CheckAutoPickUp, Owner(), collect);
}

void Expense::OnPointerEnter() {
    Handle<LevelManager> level = Level();
    if (level && level->IsRunning() && !IsReserved) GetExpense(true);
}

void Expense::OnUpdateExpense() {
    // Counted before the early return, because IsCanBeThiefTarget needs the time even in levels
    // where the hand isn't shown. The hand itself appears after HandAfter seconds, and only where
    // thieves are not enabled.
    _waitTime += static_cast<float>(Clock::DeltaTime());
    if (_hasShowedTips || _waitTime < HandAfter || Level()->LevelInfo()->Row().ThiefEnabled) return;
    SetTips(true);
}

// Once decided it stays so: a hand that has gone doesn't come back.
void Expense::SetTips(bool show) {
    _hasShowedTips = true;
    if (!HandAnim) return;
    if (show)
        HandAnim->SetActive(true);
    else
        HandAnim->Destroy();
}

// The one gate for collecting and stealing. Whoever comes second gets false and must do nothing
// more. It also clears the payment's half of the seat, which is free once its customer has gone
// too.
bool Expense::TakeAway() {
    if (IsGet) return false;
    IsGet = true;
    _tweener.Kill();
    TrySetActive(SkeletonAnim, false);
    TrySetActive(IdleEffect, false);
    if (_seat) _seat->IsNoExpense = true;
    return true;
}

void Expense::GetExpense(bool remove) {
    if (!TakeAway()) return;
    PlaySound(SoundEffect::BubbleBreak);
    SetTips(false);
    TrySetActive(GetEffect, true);
    if (remove) _remove(this);
    Messages().DispatchMessage(MessageKey::ExpenseEntity_GetExpense, Handle(this));
    // Runs on by itself and destroys the object at its end, so the object outlives the collection
    // until its prices have faded.
    ShowTextTip().Detach();
}

// Sends no ExpenseEntity_GetExpense, so a stolen payment isn't announced as collected, and no
// prices rise.
void Expense::LoseExpense() {
    if (!TakeAway()) return;
    _remove(this);
    GetObject().Destroy();
}

Task<> Expense::ShowTextTip() {
    Task<> dishPrice = RiseAndFade(TextPrice ? TextPrice->Find("DishPrice") : nullptr);
    co_await Seconds(Random::Shared().Range(0.0f, 0.2f));
    co_await RiseAndFade(TextPrice ? TextPrice->Find("TipPrice") : nullptr);
    // Both texts must have ended before the object goes, since RiseAndFade still uses its members
    // after waiting.
    co_await dishPrice;
    GetObject().Destroy();
}

Task<> Expense::RiseAndFade(Handle<SceneObject> text) {
    if (!text) co_return;
    Handle<CanvasGroup> group = text->GetOrAdd<CanvasGroup>();
    auto fadeTo = [group](float alpha) {
        return Tween::To<float>(
            group.Life(), [group] { return group->Alpha; }, [group](float value) { group->Alpha = value; }, alpha,
            0.2f);
    };
    auto scale = [text](float from, float to, float seconds) {
        return Tween::FromTo<float>(text.Life(), from, to, seconds,
                                    [text](float value) { text->SetLocalScale(value); });
    };
    float bottom = text->LocalPosition().Y;
    // Heights count from the starting place, not from the last frame: with bottom at 30 the text
    // ends at 150. X and Z are read anew, so other movement along them is kept.
    auto rise = [text, bottom](float height) {
        Vec3 place = text->LocalPosition();
        text->SetLocalPosition({place.X, bottom + height, place.Z});
    };
    // Not awaited, so the text fades in while it grows. The sequence takes 0.4 + 0.1 + 0.1 + 0.4 =
    // 1 second.
    fadeTo(1);
    text->SetLocalScale(0);
    co_await Sequence(text.Life())
        .Append(scale(0, 1.2f, 0.4f))
        .Append(scale(1.2f, 0.9f, 0.1f))
        .Append(scale(0.9f, 1, 0.1f))
        .Append(Tween::FromTo<float>(text.Life(), 0, 120, 0.4f, rise))
        .Start()
        .WaitForEnd();
    CheckGuide();
    // A guide may point at TextPrice, so the text stays in view until the guide is over.
    if (Guides().IsInGuide()) co_await While([] { return Guides().IsInGuide(); });
    fadeTo(0);
    // Longer than the fade of 0.2 seconds, so the text has vanished before ShowTextTip destroys
    // the object.
    co_await Seconds(0.3);
}

void Expense::CheckGuide() {
    Handle<LevelManager> level = Level();
    // OrganicFood is switched on in Init only when that buff is enabled, so its being active
    // stands for the buff here.
    if (!OrganicFood || !OrganicFood->IsActive() || !level || !level->IsRunning()) return;
    Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"FirstGetExpenseWithOrganic"}, {}, TextPrice);
}

void Thief::Initialize(Handle<Expense> expense, std::function<void(Handle<Thief>)> callback) {
    _expense = expense;
    _callback = std::move(callback);
    SeatIndex = expense->SeatIndex();
    GetObject().SetPosition({expense->GetObject().Position().XY(), ThiefDepth});
    _curWaitTime = 0;
    // Must be set before Enter, which gives up after its animation when the thief no longer waits.
    // OnUpdate counts during the entrance as well, so a theft can begin before it has ended.
    _isWaiting = true;
    Enter().Detach();
}

Task<> Thief::Enter() {
    co_await PlayAndWait(Animation, "Enter");
    if (!_isWaiting) co_return;  // the payment was collected, or it was the right moment already
    std::vector<float> skill;
    Handle<LevelManager> level = Level();
    // The pet's value is set against a random roll: with 30, a roll of 0 to 30 frightens the thief
    // away, and a higher one lets it stay.
    if (level && level->CheckReservePetSkill(PetSkillType::DecreaseThiefProbability, skill) && !skill.empty() &&
        skill[0] >= static_cast<float>(Random::Shared().Range(0, 100)))
        FrightenAway();
    else if (Animation)
        Animation->PlaySkeletonAnim("Idle", true);
}

void Thief::OnUpdate() {
    Handle<LevelManager> level = Level();
    if (!_isWaiting || !level || !level->IsRunning()) return;
    _curWaitTime += static_cast<float>(Clock::DeltaTime());
    if (_curWaitTime >= level->LevelInfo()->Row().ThiefSteals) GetExpense().Detach();
}

Task<> Thief::GetExpense() {
    // Stops OnUpdate from starting another theft in the next frame.
    _isWaiting = false;
    // Read now, because the payment is destroyed while the animation is still playing.
    bool hasTips = _expense && _expense->Tips > 0;
    if (_expense) {
        _expense->IsReserved = true;
        Steal(_expense).Detach();
    }
    co_await PlayAndWait(Animation, hasTips ? "Get2" : "Get1");
    // The thief may have been sent off during the animation; a second Leave would report and
    // destroy it twice.
    if (!_isLeaving) Leave(false);
}

// Goes on without the thief, who may have run off by then.
Task<> Thief::Steal(Handle<Expense> expense) {
    co_await EndsWith(Level());
    co_await Seconds(0.4);
    // Being reserved doesn't stop GetExpense, so the payment may have been collected within these
    // 0.4 seconds.
    if (!expense || expense->IsGet) co_return;
    expense->LoseExpense();
    co_await Seconds(0.6);
    PlaySound(SoundEffect::ThiefStole);
}

// With an animation, GoAfter sets _isLeaving; without one it is set here. Either way Vanish comes
// last.
void Thief::Leave(bool isAnimated) {
    _isWaiting = false;
    if (_isLeaving) return;
    if (isAnimated) return GoAfter("Leave").Detach();
    _isLeaving = true;
    Vanish();
}

// Waiting ends at once, so nothing is stolen while the pet's effect is under way. _isLeaving stays
// false until the shock, so Leave can still come first; the callback checks for that.
void Thief::FrightenAway() {
    _isWaiting = false;
    Callback shock = [self = Handle(this)] {
        if (self && !self->_isLeaving) self->GoAfter("Shock").Detach();
    };
    ShowPetSkillEffect(Owner(), shock);
}

Task<> Thief::GoAfter(std::string animation) {
    _isLeaving = true;
    co_await PlayAndWait(Animation, animation);
    Vanish();
}

void Thief::Vanish() {
    // Reported before Destroy, so the receiver still gets a living thief.
    if (_callback) _callback(this);
    GetObject().Destroy();
}

}  // namespace Game
