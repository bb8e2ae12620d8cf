#include "Game/Restaurant/Customer/CustomerEntity.h"

#include <cmath>

#include "Engine/Canvas/CanvasText.h"
#include "Engine/Core/Frame.h"
#include "Game/Activity/AmusementPark/Model/BuffType.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/Restaurant/Customer/CustomerMessages.h"
#include "Game/Restaurant/Customer/SpecialCustomers.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/BuffMessages.h"
#include "Game/Restaurant/Model/CustomerConfig.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/UI/Pet/PetSkillMessages.h"

namespace Game {

REGISTER_CLASS(CustomerEntity);

void CustomerEntity::OnCreate() {
    Messages().RegisterMessage(MessageKey::LevelBuffData_AddMusicalPerformance, this,
                               &CustomerEntity::UpdateUseMusicalPerformance);
    Messages().RegisterMessage(MessageKey::LevelManager_GamePause, this, &CustomerEntity::PauseAnimation);
    Messages().RegisterMessage(MessageKey::LevelManager_GameRunning, this, &CustomerEntity::ReplayAnimation);
}

void CustomerEntity::Initialize(CustomerArrival arrival) {
    ++_visit;
    _holds = 0;
    CardinalRate = 1;
    SeatInfo = arrival.Seat;
    SeatInfo->IsNoCustomer = false;
    _leavePos = arrival.LeavePos;
    _createOrder = std::move(arrival.CreateOrder);
    _recycleCallBack = std::move(arrival.RecycleCallBack);
    _levelInfo = arrival.LevelInfo;
    _isForceInit = arrival.IsForceInit;

    auto level = LevelManager::Instance();
    _speed = level->WalkSpeed() * NormalSpeed * Config<CustomerConfig>().GetWalkSpeed(Id);
    if (level->LevelType() == LevelType::HungerChallenge) InitMoodRate = 0.5f;
    MaxMood = GetWaitTime();
    Mood = MaxMood * InitMoodRate;
    _emotionStatus = EmotionStatus::Standby;
    TrySetActive(SkeletonAni, true);
    GetObject().SetLocalPosition(Vec3(_isForceInit ? SeatInfo->Pos : arrival.InitPos));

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
    _targetPosX = SeatInfo->Pos.X;
    CalculateDirection();
}

void CustomerEntity::Rest() {
    ++_visit;
    _holds = 0;
    TrySetActive(TalkNodeTrans, false);
    Menu->Reset();
    _emotionStatus = EmotionStatus::Standby;
    _moveStatus = MoveStatus::None;
    IsIncreaseTipByPet = false;
    OrdersPrice = PetIncreasingOrdersPrice = PetIncreasingTipsMultiple = 0;
}

void CustomerEntity::OnUpdateCustomer() {
    if (_moveStatus == MoveStatus::Entering || _moveStatus == MoveStatus::Leaving)
        UpdatePosition();
    else if (IsWaiting() && Menu->IsOpening() && IsUpdateMood())
        UpdateMood();
}

bool CustomerEntity::IsCanComplete() const {
    return IsWaiting() && Menu->IsCanComplete();
}
bool CustomerEntity::IsCanRole() const {
    return IsWaiting() && !Menu->IsDone();
}
bool CustomerEntity::IsUniversalMenu() const {
    return Menu && Menu->IsHaveUniversalOrder();
}
int CustomerEntity::SeatIndex() const {
    return SeatInfo->Index;
}
std::vector<int> CustomerEntity::GetOrderIdWithDispGroup(int dishGroup) const {
    std::vector<int> ids;
    for (const OrderRef& order : Menu->Orders)
        if (Config<DishConfig>().GetDishGroup(order->Id) == dishGroup) ids.push_back(order->Id);
    return ids;
}
std::vector<OrderRef> CustomerEntity::GetAllCanCompleteOrders() const {
    return Menu->GetAllCanCompleteOrders();
}

// Orders.

void CustomerEntity::GenerateOrder() {
    InitMenu(_levelInfo->GenerateOrder());
}
void CustomerEntity::InitMenu(const std::vector<int>& dishes) {
    Menu->Reset();
    InitOrders(dishes);
}
void CustomerEntity::ChangeMenu(const std::vector<int>& dishes) {
    Menu->ResetOrders();
    InitOrders(dishes);
}

void CustomerEntity::InitOrders(const std::vector<int>& dishes) {
    Menu->SetCompleteOrderCallBack([this] { CheckOrderStatus(); });
    auto universal = Menu.As<UniversalOrderEntity>();
    for (int i = 0; i < static_cast<int>(dishes.size()); ++i) {
        int dish = dishes[static_cast<size_t>(i)];
        if (universal)
            universal->AddOrder(i);
        else
            Menu->AddOrder(dish, _createOrder(dish, i, Menu->OrderRoot));
    }
    Menu->UpdateLayout(true);
    Menu->InitMenuComplete();
}

void CustomerEntity::CheckOrderStatus() {
    if (Menu->IsShowDone() && _moveStatus != MoveStatus::Leaving) FinishOrder();
}

// On its way.

void CustomerEntity::UpdatePosition() {
    SceneObject& self = GetObject();
    float x = self.LocalPosition().X + static_cast<float>(Clock::DeltaTime()) * _speed;
    float bob = 0.1f * static_cast<float>(std::sin((Clock::Time() + 0.05) * 10));
    self.SetLocalPosition({x, SeatInfo->Pos.Y + bob, self.LocalPosition().Z});
    if (_speed > 0 ? x < _targetPosX : x > _targetPosX) return;
    if (_moveStatus == MoveStatus::Leaving) return Recycle();
    self.SetLocalPosition(Vec3(SeatInfo->Pos));
    ChangeCustomerMoveStatus(MoveStatus::Waiting);
}

void CustomerEntity::CalculateDirection() {
    bool isForward = _targetPosX > GetObject().LocalPosition().X;
    _speed = isForward ? std::abs(_speed) : -std::abs(_speed);
    if (SkeletonAni) SkeletonAni->GetObject().SetLocalScale(Vec3{isForward ? -1.0f : 1.0f, 1, 1});
}

// Who sits is drawn in front of who passes by.
void CustomerEntity::ChangeOffset(bool isSeated) {
    Vec2 place = GetObject().LocalPosition().XY();
    GetObject().SetLocalPosition(Vec3(place, static_cast<float>(isSeated ? -SeatIndex() : SeatIndex())));
}

void CustomerEntity::ChangeCustomerMoveStatus(MoveStatus status) {
    if (_moveStatus == MoveStatus::Leaving && (status == MoveStatus::WaitLeaving || status == MoveStatus::Leaving))
        return;
    _moveStatus = status;
    if (status == MoveStatus::Entering) {
        ChangeOffset(false);
        PlayStandby();
        PlaySound(SoundEffect::CustomerEntry, {.VolumeRate = 0.3f});
    } else if (status == MoveStatus::Waiting) {
        ArrivalSeat().Detach();
    } else if (status == MoveStatus::Leaving) {
        TrySetActive(Menu->MusicalEffect, false);
        ChangeOffset(false);
        _targetPosX = _leavePos.X;
        CalculateDirection();
        SeatInfo->IsNoCustomer = true;
        if (!_isForceInit) Messages().DispatchMessage(MessageKey::CustomerEntity_CustomerLeft, Id, 1);
    }
}

Task<> CustomerEntity::ArrivalSeat() {
    int visit = _visit;
    co_await CheckShowTalk();
    if (visit != _visit || !IsWaiting()) co_return;
    CheckExtraRate();
    ChangeOffset(true);
    Menu->ShowMenu([this] { CheckShowMenuEffect().Detach(); });
    PlayStandby();
    CheckGuide();
}

Task<> CustomerEntity::CheckShowTalk() {
    std::string text = Config<CustomerConfig>().GetTalkTextId(Id);
    if (text.empty() || !TalkNodeTrans || LevelManager::Instance()->IsWaveChallenge()) co_return;
    Handle<SceneObject> bubble = TalkNodeTrans->Find("Root");
    if (!bubble) co_return;
    bubble->SetLocalScale(Vec3{1, 0, 1});
    if (auto words = bubble->Need<CanvasText>("Text")) words->Text = StringUtils::GetLocalizedString(text);
    TalkNodeTrans->SetActive(true);

    struct Step {
        float Height, Seconds, Wait;
    };
    int visit = _visit;
    for (Step step :
         {Step{0.93f, 0.05f, 0.05f}, {1.05f, 0.05f, 0.05f}, {0.98f, 0.05f, 0.05f}, {1, 0.05f, 1.5f}, {0, 0.1f, 0.1f}}) {
        ScaleHeight(bubble, step.Height, step.Seconds);
        co_await Seconds(step.Wait);
        if (visit != _visit) co_return;
    }
    TalkNodeTrans->SetActive(false);
}

// The marks on an open bubble: what makes this customer more patient, or less.
Task<> CustomerEntity::CheckShowMenuEffect() {
    auto level = LevelManager::Instance();
    Handle<SceneObject> music = Menu->MusicalEffect;
    if (level->IsTownLevelType() || level->LevelType() == LevelType::VorazFishing) {
        TrySetActive(music, _isUseMusical);
    } else if (level->IsWaveChallenge() && _isUseMusical && TrySetActive(music, false)) {
        Callback show = [music] {
            if (TrySetActive(music, true)) OrderEntity::ShowHalo(music).Detach();
        };
        Messages().DispatchMessage(MessageKey::CustomerEntity_CheckBuffEffect, BuffType::MusicalPerformance, music,
                                   show);
    }
    if (level->LevelStatistics->DisableRecoverHeart) TrySetActive(Menu->RuthlessCustomer, true);
    return ShowPetSkillIcons();
}

Task<> CustomerEntity::ShowPetSkillIcons() {
    int visit = _visit;
    auto reserved = LevelManager::Instance()->LevelStatistics->GetReservePetSkills();
    for (const auto& [type, values] : reserved) {
        if (type != PetSkillType::AddCustomerWaitTimePercent && type != PetSkillType::CustomerSlowDown &&
            type != PetSkillType::AddCustomerWaitTime)
            continue;
        Handle<SceneObject> icon = co_await Menu->TryChangeBuffState(type, true);
        if (visit != _visit) co_return;
        if (!icon) continue;
        if (auto row = icon->Parent()->Get<CanvasLayout>()) row->SettleNow();
        TrySetActive(icon->Find("Root"), false);
        Callback show = [icon] {
            if (icon && TrySetActive(icon->Find("Root"), true)) OrderEntity::ShowHalo(icon).Detach();
        };
        Messages().DispatchMessage(MessageKey::PetSkill_ShowPetSkillEffect, false, icon, show);
    }
}

void CustomerEntity::CheckGuide() {
    auto tell = [this](const char* challenge, const char* moment) {
        GuideManager::Instance().CheckGuideTrigger(TriggerGuideType::CustomCondition,
                                                   std::vector<std::string>{challenge, moment}, {}, Menu->Owner());
    };
    LevelType type = LevelManager::Instance()->LevelType();
    if (type == LevelType::HungerChallenge) tell("HungerChallenge", "FirstShowHungryMan");
    if (type == LevelType::DeliveryChallenge && dynamic_cast<DeliveryMan*>(this))
        tell("DeliveryChallenge", "FirstShowDeliveryMan");
}

// How a visit ends.

void CustomerEntity::ReportFinishOrder() {
    Messages().DispatchMessage(MessageKey::CustomerEntity_FinishOrder, 1, Mood >= MaxMood * 0.5f);
}

void CustomerEntity::FinishOrder() {
    ReportFinishOrder();
    LeaveExpense();
    OnFinishOrderHandler();
    ChangeCustomerMoveStatus(MoveStatus::Leaving);
}

void CustomerEntity::OnFinishOrderHandler() {
    SettleHeart();
    CheckFlyGoalTarget();
    Menu->HideMenu();
    Menu->CheckSettleFinishMenuActivityScore(SettleHeartNum());
    Menu->CheckSettleFinishMenuResPKSkill();
}

void CustomerEntity::FailToLeave() {
    Menu->HideMenu();
    ChangeCustomerMoveStatus(MoveStatus::Leaving);
    ReportFailToLeave();
}
void CustomerEntity::ReportFailToLeave() {
    Messages().DispatchMessage(MessageKey::CustomerEntity_FailToLeave, Id, 1, Owner());
}

void CustomerEntity::OnGameOver() {
    Menu->HideMenu();
    _speed *= 2.2f;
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

// How it looks.

// The next animation forgets what was to follow the last one, a forced emotion's end too.
void CustomerEntity::PlayStandby() {
    _isForceEmotion = false;
    _emotionStatus = EmotionStatus::Standby;
    if (SkeletonAni) SkeletonAni->PlaySkeletonAnim(AnimationOf(EmotionStatus::Standby), true);
}

void CustomerEntity::PlayEmotion(EmotionStatus status) {
    Callback end = [this] { _isForceEmotion = false; };
    if (!SkeletonAni || SkeletonAni->PlaySkeletonAnim(AnimationOf(status), true, end) <= 0) end();
}

void CustomerEntity::PauseAnimation() {
    if (SkeletonAni) SkeletonAni->SetTimeScale(0);
}
void CustomerEntity::ReplayAnimation() {
    if (SkeletonAni) SkeletonAni->SetTimeScale(1);
}

void CustomerEntity::CheckMenuImage() {
    Menu->ChangeMenuImage(Config<CustomerConfig>().IsSpecial(Id) ? 1 : 0);
}

void CustomerEntity::FlipMenu() {
    if (!Menu || std::exchange(_isFlipped, true)) return;
    Menu->FlipMenu();
    auto shift = [](SceneObject& part, float x) { part.SetLocalPosition(part.LocalPosition() + Vec3{x, 0}); };
    if (SkeletonAni) shift(SkeletonAni->GetObject(), 2);
    shift(Menu->GetObject(), -2);
}

}  // namespace Game
