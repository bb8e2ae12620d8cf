/*
 * Customers that replace single steps of CustomerEntity's visit: one orders several times and pays
 * at the end, two play a skill when their patience sinks, one asks for a given kind of dish. The
 * longer scenes are detached tasks that set the move status to None while they run. After a wait
 * they compare the visit number and that status, and give up if either has changed. The skills act
 * on the others only through messages, sent when the skeleton reports its skill event.
 */
#include "Game/Restaurant/Customer/SpecialCustomers.h"

#include <numeric>

#include "Engine/Core/Random.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Restaurant/Customer/ExpenseMessages.h"
#include "Game/Restaurant/Customer/SpecialCustomerMessages.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {

REGISTER_CLASS(DeliveryMan);
REGISTER_CLASS(MagicThief);
REGISTER_CLASS(Werewolf);
REGISTER_CLASS(SpecifiedOrderTypeCustomer);

static const std::string SkillEvent = "TriggerSkill";

void DeliveryMan::Initialize(CustomerArrival arrival) {
    // The same object serves later visits, so the number of orders and the collected sum start
    // anew with each arrival.
    _times = GetTimes();
    _finished = {};
    CustomerEntity::Initialize(std::move(arrival));
}

int DeliveryMan::GetTimes() const {
    int sum = std::accumulate(DeliveryManConfig.begin(), DeliveryManConfig.end(), 0,
                              [](int so, const ContinuousOrderTimes& each) { return so + each.Weight; });
    // A weighted draw. With weights 2 and 3 a draw of 4 leaves 2 after the first entry and -1
    // after the second, so the second one's Times is taken.
    int rest = Random::Shared().Range(0, sum);
    for (const ContinuousOrderTimes& each : DeliveryManConfig) {
        rest -= each.Weight;
        if (rest <= 0) return each.Times;
    }
    // An empty list gives a single order.
    return 1;
}

bool DeliveryMan::IsCanRole() const {
    // _times excludes the order now on the menu, so this holds for a waiting customer as long as
    // another order is to follow.
    return CustomerEntity::IsCanRole() || (_times >= 1 && (IsWaiting() || IsWaitLeaving()));
}

void DeliveryMan::GenerateOrder() {
    // Must look at _times before it is lowered: of three orders those at 3 and 2 are ordinary, and
    // the one at 1 is drawn from LastOrderTypes.
    ChangeMenu(_times == 1 ? _levelInfo->GenerateOrderByTypes(LastOrderTypes) : _levelInfo->GenerateOrder());
    --_times;
}

void DeliveryMan::FinishOrder() {
    ReportFinishOrder();
    OnFinishOrderHandler();
    // Has to come before LeaveExpense, which pays only what has been recorded.
    RecordExpense();
    if (_times < 1) {
        ChangeCustomerMoveStatus(MoveStatus::Leaving);
        LeaveExpense();
    } else {
        ForceChangeMoveStatus(MoveStatus::None);  // else the end of the level would settle this order again
        TakeNextOrder().Detach();
    }
}

Task<> DeliveryMan::TakeNextOrder() {
    int visit = Visit();
    co_await Seconds(0.15);
    // None was set by FinishOrder. Any other status means that something else has taken over the
    // customer during the pause.
    if (visit != Visit() || GetMoveStatus() != MoveStatus::None) co_return;
    GenerateOrder();
    ForceChangeMoveStatus(MoveStatus::Waiting);
    PlayStandby();
    Menu->ShowMenu();
}

void DeliveryMan::RecordExpense() {
    if (IsContent() && AddLikeBonus()) _finished.IsGetPetEffect = true;
    float rate = MoodRate();
    // The tip shrinks in steps with the patience left: at 0.5 of it half of TipsMultiple counts,
    // at 0.3 a quarter, at 0.2 or less nothing.
    Tip tip = TipFor(Menu->TipsMultiple * (rate > 0.8f ? 1 : rate > 0.4f ? 0.5f : rate > 0.2f ? 0.25f : 0));
    _finished.Gold += OrdersPrice;
    _finished.Tips += tip.Sum;
    _finished.PetIncreasingOrdersPrice += PetIncreasingOrdersPrice;
    _finished.PetIncreasingTips += tip.PetPart;
    // Cleared so that the next order starts from zero and no dish is paid twice.
    OrdersPrice = PetIncreasingOrdersPrice = 0;
}

void DeliveryMan::LeaveExpense() {
    // Without a finished order there is nothing to pay, and the seat stays as it is.
    if (_finished.Gold == 0) return;
    SeatInfo->IsNoExpense = false;
    _finished.Seat = SeatInfo;
    Messages().DispatchMessage(MessageKey::CustomerEntity_LeaveExpense, std::make_shared<LeaveExpenseData>(_finished));
}

void DeliveryMan::FailToLeave() {
    // Orders finished earlier in the visit are paid even if the customer gives up on a later one.
    LeaveExpense();
    CustomerEntity::FailToLeave();
}

void MagicThief::OnStart() {
    if (SkeletonAni) SkeletonAni->SetEvent(Listener<const SkeletonEvent&>(this, &MagicThief::OnSkeletonEvent));
}
void MagicThief::OnSkeletonEvent(const SkeletonEvent& event) {
    if (event.Name != SkillEvent) return;
    PlaySound(SoundEffect::Disappeared);
    Messages().DispatchMessage(MessageKey::CustomerEntity_MagicThief, this);
}

void MagicThief::UpdateMood() {
    LosePatience();
    // A begun heart still counts, so with a MinHeartNum of 2 the skill starts once no more than
    // two hearts show, the second full or not.
    if (MinHeartNum >= SettleHeartNum()) {
        if (IsWaiting()) FailToLeave();
    } else if (!_isForceEmotion && GetEmotion() != EmotionStatus::Standby) {
        ChangeMoodStatus(EmotionStatus::Standby, false);
    }
}

void MagicThief::FailToLeave() {
    Menu->HideMenu();
    // No longer Waiting, so UpdateMood can't start the skill again while it plays.
    ForceChangeMoveStatus(MoveStatus::None);
    ShowSkill().Detach();
}

Task<> MagicThief::ShowSkill() {
    int visit = Visit();
    co_await PlayAndWait(SkeletonAni, "ShowSkill");
    if (visit != Visit() || GetMoveStatus() != MoveStatus::None) co_return;
    PlayEmotion(EmotionStatus::Angry);
    ChangeCustomerMoveStatus(MoveStatus::Leaving);
    // Reported only after the skill, since FailToLeave doesn't call the base method here.
    ReportFailToLeave();
}

void Werewolf::OnStart() {
    if (SkeletonAni) SkeletonAni->SetEvent(Listener<const SkeletonEvent&>(this, &Werewolf::OnSkeletonEvent));
}
void Werewolf::OnSkeletonEvent(const SkeletonEvent& event) {
    if (event.Name == SkillEvent) Messages().DispatchMessage(MessageKey::CustomerEntity_WolfScream, this);
}

void Werewolf::Rest() {
    CustomerEntity::Rest();
    // Otherwise the next visit would begin with the transformed animations.
    _isTransformed = false;
}

void Werewolf::ChangeMoodStatus(EmotionStatus status, bool isForce) {
    // The first time it turns unhappy the transformation takes the place of the usual change, so
    // both emotion fields are set here. Once transformed it goes the usual way.
    if (!_isTransformed && status == EmotionStatus::Unhappy) {
        _isForceEmotion = isForce;
        _emotionStatus = status;
        ShowTransform().Detach();
        return;
    }
    CustomerEntity::ChangeMoodStatus(status, isForce);
}

std::string Werewolf::AnimationOf(EmotionStatus status) const {
    return (_isTransformed ? "Transform_" : "") + EnumName(status);
}

// Its patience stands still meanwhile. It may get its last dish or be sent home before it is done.
Task<> Werewolf::ShowTransform() {
    int visit = Visit();
    auto isDisturbed = [this, visit] { return visit != Visit() || GetMoveStatus() != MoveStatus::None; };
    ForceChangeMoveStatus(MoveStatus::None);
    Menu->HideMenu();
    // Set before the first wait: a further Unhappy then can't start a second transformation, and
    // AnimationOf already gives names such as Transform_Standby.
    _isTransformed = true;
    co_await PlayAndWait(SkeletonAni, "Transform");
    if (isDisturbed()) co_return;
    PlaySound(SoundEffect::WerewolfSkill);
    co_await PlayAndWait(SkeletonAni, "ShowSkill");
    if (isDisturbed()) co_return;
    ChangeMoodStatus(EmotionStatus::Standby, false);
    Menu->ShowMenu([this, isDisturbed] {
        // Checked once more, because the visit may have moved on by the time the bubble calls
        // back. Only here does waiting resume.
        if (!isDisturbed()) ForceChangeMoveStatus(MoveStatus::Waiting);
    });
}

void SpecifiedOrderTypeCustomer::GenerateOrder() {
    // An ordinary order is drawn just for its size: if it has three dishes, three of the specified
    // type are ordered.
    int count = static_cast<int>(_levelInfo->GenerateOrder().size());
    InitMenu(_levelInfo->GenerateOrderByType(SpecifiedOrderType, count));
}

}  // namespace Game
