#include "Game/Restaurant/Customer/CustomerEntity.h"

#include "Engine/Core/Frame.h"
#include "Game/Activity/AmusementPark/ChallengeGuestMessages.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/Restaurant/Customer/CustomerMessages.h"
#include "Game/Restaurant/Customer/ExpenseMessages.h"
#include "Game/Restaurant/Customer/GuestLooks.h"
#include "Game/Restaurant/Customer/LostCustomerMessages.h"
#include "Game/Restaurant/Customer/ServedOrderMessages.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/BuffEffectMessages.h"
#include "Game/Restaurant/Model/CustomerConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {

REGISTER_CLASS(CustomerEntity);

void CustomerEntity::OnCreate() {
    Visitor::OnCreate();
    Messages().RegisterMessage(MessageKey::LevelBuffData_AddMusicalPerformance, this,
                               &CustomerEntity::UpdateMusicalPerformance);
}

void CustomerEntity::ChangeLooks(GuestLooks& looks) {
    Handle<Skeleton> body = SkeletonAni ? SkeletonAni->SkeletonAnimation() : nullptr;
    if (!body || !body->Data) return;
    if (!_drawn) _drawn = body->Data;
    if (std::shared_ptr<SkeletonData> today = looks.Next(Id, *_drawn)) body->SetData(std::move(today));
}

void CustomerEntity::Initialize(CustomerArrival arrival) {
    _createOrder = std::move(arrival.CreateOrder);
    _recycleCallBack = std::move(arrival.RecycleCallBack);
    _levelInfo = arrival.LevelInfo;
    _isForceInit = arrival.IsForceInit;
    _isUseMusical = false;
    BeginVisit(arrival.Seat, _isForceInit ? arrival.Seat->Pos : arrival.InitPos, arrival.LeavePos,
               Level()->WalkSpeed() * NormalSpeed * Config<CustomerConfig>().GetWalkSpeed(Id));
    BeginToWait();

    Menu->GetObject().SetName("Menu");
    Menu->Init(static_cast<float>((HeartSumNum() - 2) * 34 + 99));
    Menu->CheckActivityScore(InitMoodRate).Detach();
    Menu->CheckRestaurantPKSkill().Detach();
    if (arrival.Dishes.empty())
        GenerateOrder();
    else
        InitMenu(arrival.Dishes);

    if (_isForceInit) {
        ForceChangeMoveStatus(MoveStatus::Waiting);
        PlayStandby();
        Menu->ShowMenu({}, true);
    } else {
        ChangeCustomerMoveStatus(MoveStatus::Entering);
    }
    GoToSeat();
}

void CustomerEntity::Rest() {
    EndVisit();
    EndHolds();
    CloseBill();
    Menu->Reset();
}

void CustomerEntity::OnUpdateCustomer() {
    bool isLeaving = GetMoveStatus() == MoveStatus::Leaving;
    if (isLeaving || GetMoveStatus() == MoveStatus::Entering) {
        if (!Walk()) return;
        if (isLeaving) return Recycle();
        GetObject().SetLocalPosition(Vec3(SeatInfo->Pos));
        ChangeCustomerMoveStatus(MoveStatus::Waiting);
    } else if (IsWaiting() && Menu->IsOpening() && IsUpdateMood()) {
        UpdateMood();
    }
}

void CustomerEntity::ChangeCustomerMoveStatus(MoveStatus status) {
    if (GetMoveStatus() == MoveStatus::Leaving && (status == MoveStatus::WaitLeaving || status == MoveStatus::Leaving))
        return;
    ForceChangeMoveStatus(status);
    if (status == MoveStatus::Entering) {
        ChangeDepth(false);
        PlayStandby();
        PlaySound(SoundEffect::CustomerEntry, {.VolumeRate = 0.3f});
    } else if (status == MoveStatus::Waiting) {
        SitDown().Detach();
    } else if (status == MoveStatus::Leaving) {
        TrySetActive(Menu->MusicalEffect, false);
        GoToExit();
        SeatInfo->IsNoCustomer = true;
        if (!_isForceInit) Messages().DispatchMessage(MessageKey::CustomerEntity_CustomerLeft, Id, 1);
    }
}

Task<> CustomerEntity::SitDown() {
    int visit = Visit();
    const LevelRules& rules = Level()->Rules();
    std::string words = Config<CustomerConfig>().GetTalkTextId(Id);
    if (rules.GuestsTalk && !words.empty()) co_await Say(StringUtils::GetLocalizedString(words));
    if (visit != Visit() || !IsWaiting()) co_return;
    CheckMusicalPerformance();
    SlowDownByLevel();
    ChangeDepth(true);
    Menu->ShowMenu([this] { Menu->ShowMarks(_isUseMusical).Detach(); });
    Greet();
    if (*rules.FirstGuestGuide)
        Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>(
            {EnumName(Level()->LevelType()), rules.FirstGuestGuide}, {}, Menu->Owner());
}

void CustomerEntity::CheckMenuImage() {
    Menu->ChangeMenuImage(Config<CustomerConfig>().IsSpecial(Id) ? 1 : 0);
}

// Waiting.

// Music may begin while the guest still says his word, and counts once all the same.
void CustomerEntity::CheckMusicalPerformance() {
    float strength = 0;
    const bool isPlayed = _levelInfo->LevelBuffs.CheckBuffEnable(EffectType::MusicalPerformance, strength);
    if (isPlayed && !std::exchange(_isUseMusical, true)) SlowDown(strength);
}
void CustomerEntity::UpdateMusicalPerformance() {
    if (!IsWaiting()) return;
    CheckMusicalPerformance();
    TrySetActive(Menu->MusicalEffect, _isUseMusical);
}

bool CustomerEntity::LosePatience() {
    RunDown(static_cast<float>(Clock::DeltaTime()));
    Menu->UpdateMood(MoodRate(), SettleHeartNum());
    return MoodRate() > 0;
}

void CustomerEntity::UpdateMood() {
    bool isPatient = LosePatience();
    CheckMoodGuide();
    if (!isPatient) {
        // Who has got everything can only be thankful.
        if (IsWaiting()) FailToLeave();
        return;
    }
    EmotionStatus emotion = MoodRate() > 0.5f   ? EmotionStatus::Standby
                            : MoodRate() > 0.3f ? EmotionStatus::Unhappy
                                                : EmotionStatus::Angry;
    if (_isForceEmotion || GetEmotion() == emotion) return;
    if (emotion == EmotionStatus::Angry) PlaySound(SoundEffect::PromptSound, {.AutoPause = false, .VolumeRate = 0.5f});
    ChangeMoodStatus(emotion, false);
}

void CustomerEntity::ChangeMoodStatus(EmotionStatus status, bool isForce) {
    if (status < EmotionStatus::Standby || status > EmotionStatus::Angry) throw std::invalid_argument("status");
    _isForceEmotion = isForce;
    _emotionStatus = status;
    PlayEmotion(status);
}

void CustomerEntity::CheckMoodGuide() {
    if (MoodRate() > 0.1f || !Level()->Rules().FollowsTown) return;
    const ConsumablesEntry* entry = Config<ConsumablesConfig>().QueryById(Boosters::Chocolate);
    if (!entry || !entry->IsUnlocked() || !Profile<ConsumablesProfile>()->CheckHaveConsumable(Boosters::Chocolate))
        return;
    if (Guides().CheckGuideComplete(Lessons::Unhappy)) return;
    Handle<SceneObject> bar = Menu->LoaderBackground ? Menu->LoaderBackground->Owner() : nullptr;
    Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"CustomerFirstUnHappy"}, {}, bar);
}

void CustomerEntity::RecoverMood(Vec3 from, int effectIndex) {
    Menu->ShowRecoverMoodAnimation(from, effectIndex, Afterwards([this] {
                                       RecoverMood();
                                       UpdateMood();
                                   }));
}
void CustomerEntity::CheckShowSoulFoodEffect() {
    Menu->CheckShowSoulFoodEffect([this, visit = Visit()] {
        if (visit == Visit()) RecoverMood();
    });
}
void CustomerEntity::IncreaseTipByPet(Handle<SceneObject> from, float percentage) {
    IsIncreaseTipByPet = true;
    PetIncreasingTipsMultiple = percentage / 100;
    Menu->ShowIncreaseTipByPet(from, percentage);
}
void CustomerEntity::RecoverMoodEffectByPet(Handle<SceneObject> from, float percentage) {
    Menu->ShowRecoverMoodByPet(from, Afterwards([this, percentage] { RaiseMood(MaxMood * percentage / 100); }));
}
void CustomerEntity::RecoverHeartEffectByPet(Handle<SceneObject> from, float hearts) {
    Menu->ShowRecoverMoodByPet(from, Afterwards([this, hearts] { RaiseMood(MoodUnit() * hearts); }));
}
void CustomerEntity::PauseMoodEffectByPet(Handle<SceneObject> from, float seconds) {
    Menu->ShowPauseMood(from, seconds, Afterwards({}));
}

Task<> CustomerEntity::TriggerDemonSkill(float hearts) {
    MoodHold hold(*this);
    ReduceMood(hearts);
    Menu->UpdateMood(MoodRate(), SettleHeartNum());
    co_await Milliseconds(1500);
}

static Task<> ShowNoise(Handle<SceneObject> customer) {
    Handle<SceneObject> noise = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "SpecialCustomer/Prefabs/Effect/Effect_Noise", customer);
    if (!noise) co_return;
    noise->SetLocalPosition({});
    co_await PlayAndWait(noise->GetInChildren<SkeletalAnimation>(), "idle");
    if (noise) noise->Destroy();
}

Task<> CustomerEntity::WolfScream(float factor) {
    int visit = Visit();
    ShowNoise(Owner()).Detach();
    co_await Seconds(0.2);
    if (visit == Visit() && IsWaiting()) ModifyMood(factor);
}

// How a visit ends.

// Who hardly had to wait leaps for joy.
std::string CustomerEntity::AnimationOf(EmotionStatus status) const {
    bool isDelighted = status == EmotionStatus::Veryhappy && MoodRate() > 0.8f;
    return isDelighted && SkeletonAni && SkeletonAni->IsExistAnimation("jump") ? "jump" : Visitor::AnimationOf(status);
}

void CustomerEntity::OnServed(Vec3 orderPosition, bool isPlayerTouch) {
    if (Menu->IsDone()) {
        if (IsContent()) Did(Deed::ServedCalmGuest);
        ChangeMoodStatus(EmotionStatus::Veryhappy, true);
        ChangeCustomerMoveStatus(MoveStatus::WaitLeaving);
    } else {
        ChangeMoodStatus(EmotionStatus::Happy, true);
    }
    if (!Menu->IsCompleteDone()) UpdateMood();
    Messages().DispatchMessage(MessageKey::Challenge_ServerComplete, this, isPlayerTouch, Menu->IsCompleteDone(),
                               orderPosition);
}

void CustomerEntity::ReportFinishOrder() {
    Messages().DispatchMessage(MessageKey::CustomerEntity_FinishOrder, 1, IsContent());
}

void CustomerEntity::FinishOrder() {
    ReportFinishOrder();
    LeaveExpense();
    OnFinishOrderHandler();
    ChangeCustomerMoveStatus(MoveStatus::Leaving);
}

void CustomerEntity::OnFinishOrderHandler() {
    Messages().DispatchMessage(MessageKey::CustomerEntity_SettleHeart, SettleHeartNum());
    FlyGoalIcons();
    Menu->HideMenu();
    Menu->CheckSettleFinishMenuActivityScore(SettleHeartNum());
    Menu->CheckSettleFinishMenuResPKSkill();
}

void CustomerEntity::FlyGoalIcons() {
    LevelGoal goal = Level()->LevelGoal();
    if (goal == LevelGoal::Like && IsContent())
        Messages().DispatchMessage(MessageKey::CustomerEntity_FlyGoalTarget, Menu->LikeGo, false, 1);
    if (goal == LevelGoal::Heart)
        Messages().DispatchMessage(MessageKey::CustomerEntity_FlyGoalTarget, Menu->HeartGo, false, SettleHeartNum());
}

void CustomerEntity::LeaveExpense() {
    bool isLiked = IsContent() && AddLikeBonus();
    float rate = MoodRate();
    Tip tip = TipFor(Menu->TipsMultiple * (rate > 0.8f ? 1 : rate > 0.2f ? rate : 0));
    SeatInfo->IsNoExpense = false;
    Messages().DispatchMessage(MessageKey::CustomerEntity_LeaveExpense,
                               std::make_shared<LeaveExpenseData>(LeaveExpenseData{
                                   SeatInfo, OrdersPrice, tip.Sum, isLiked, PetIncreasingOrdersPrice, tip.PetPart}));
}

void CustomerEntity::FailToLeave() {
    Menu->HideMenu();
    PlaySound(SoundEffect::Yawn, {.AutoPause = false});  // it may have lost the level, which then stands still
    ChangeCustomerMoveStatus(MoveStatus::Leaving);
    ReportFailToLeave();
}
void CustomerEntity::ReportFailToLeave() {
    Messages().DispatchMessage(MessageKey::CustomerEntity_FailToLeave, Id, 1, Owner());
}

void CustomerEntity::OnGameOver() {
    Menu->HideMenu();
    Hurry();
    ChangeCustomerMoveStatus(MoveStatus::Leaving);
}

void CustomerEntity::TryForceSettlement() {
    if (!IsWaitLeaving() && !(IsWaiting() && Menu->IsDone())) return;
    Menu->SetCompleteOrderCallBack({});
    FinishOrder();
}

void CustomerEntity::Recycle() {
    Messages().DispatchMessage(MessageKey::CustomerEntity_CustomerKill, 1);
    TrySetActive(SkeletonAni, false);
    if (auto recycle = _recycleCallBack) recycle(this);
}

}  // namespace Game
