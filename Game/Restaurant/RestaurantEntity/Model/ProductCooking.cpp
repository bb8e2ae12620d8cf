#include "Game/Restaurant/RestaurantEntity/Model/ProductCooking.h"

#include "Engine/Motion/Tween.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/PersistentScene/PersistentObjectLocator.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Manager/ProductManager.h"
#include "Game/Restaurant/Model/BuffEffectMessages.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/RestaurantEntity/Base/ContainerGroup.h"
#include "Game/Restaurant/RestaurantEntity/BurntFoodMessages.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductAnimation.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductStepMachines.h"

namespace Game {

REGISTER_CLASS(ProductCooking);

namespace {

constexpr float LessonSeconds = 2;

LevelBuffData& Buffs() {
    return PersistentObjectLocator::Get<LevelInfo>().LevelBuffs;
}

}  // namespace

bool IsCookedInLesson(int deviceId) {
    return deviceId == FirstKitchen::Griddle && Guides().CheckGuideIsPlayingById(Lessons::FirstBun);
}

ProductState ProductCooking::CurrentState() const {
    return StateMachine->CurrentState();
}
bool ProductCooking::IsBurnt() const {
    return StateMachine->IsBurnt();
}
bool ProductCooking::IsReadyToServe() const {
    return StateMachine->IsReadyToServe();
}
bool ProductCooking::IsAccepting() const {
    return StateMachine->IsAccepting();
}
bool ProductCooking::IsCooking() const {
    return StateMachine->IsCooking();
}
bool ProductCooking::FireTrigger(const ProductStateTrigger& trigger) {
    return StateMachine->FireTrigger(trigger);
}

void ProductCooking::Initialize(Handle<ProductContainer> container) {
    StateMachine->SetIgnoreNoBurnt(IgnoreNoBurnt);
    Messages().RegisterMessage(MessageKey::LevelBuffData_CheckBuffNoBurnt, this, &ProductCooking::UpdateBurntState);
    Messages().RegisterMessage(MessageKey::LevelBuffData_AddBuffFlashPot, this, [this] { UpdateProductSpeed(false); });
    Level = Game::Level()->GetEntityLevel(LinkedId);
    _container = container;
    UpdateProductSpeed(true);
    if (HideCookingTimerObj) CookingTimer->GetObject().SetLocalScale(0);
    InitGraph();
}

void ProductCooking::InitGraph() {
    InitializeVisualsBelow(GetObject(), 1);
}

int ProductCooking::OverCookTime() const {
    return _container ? _container->ContainerGroup->OverCookTime : 0;
}

float ProductCooking::CookTime() const {
    float deviceTime = _container ? _container->ContainerGroup->CookTime : 0;
    auto steps = StateMachine.As<ProductStepMachine>();
    if (!steps || steps->StepFixedWorkTimes.empty()) return deviceTime;
    const ProductStepSetting step = AtLevel(steps->StepFixedWorkTimes, steps->CurrentStep);
    if (step.StepFixedWorkTime != -1) return step.StepFixedWorkTime;
    return step.UseRealConfigTime ? deviceTime : deviceTime / static_cast<float>(steps->TotalStep());
}

bool ProductCooking::CanBurnt() const {
    return OverCookTime() >= 1 && (IgnoreNoBurnt || !Buffs().CheckMaxNoBurntEnable());
}

void ProductCooking::OnEnterPreparing() {
    Vec3 from, to;
    if (!CheckNeedMove(from, to)) return;  // whoever waits for ingredients stays here until they come
    GetObject().SetPosition(from);
    Tween::FromTo<Vec3>(this, from, to, 0.2f, [this](Vec3 place) {
        GetObject().SetPosition(place);
    }).OnComplete([this] { FireTrigger(ProductPreparingFinishedTrigger()); });
}

bool ProductCooking::CheckNeedMove(Vec3& from, Vec3& to) const {
    from = to = GetObject().Position();
    auto reserved = _container ? _container->ReservedTarget.As<ProductContainer>() : nullptr;
    if (reserved) from = reserved->GetObject().Position();
    return static_cast<bool>(reserved);
}

void ProductCooking::OnEnterCooking() {
    if (_isFlashWork) {
        TrySetActive(FlashPotGo, true);
        if (FlashPotRePlayTag && FlashPotGo)
            if (auto effect = FlashPotGo->Get<SkeletalAnimation>()) effect->PlaySkeletonAnim("idle", false);
        SpendFlashPot();
        FireTrigger(ProductCookTimerEndedTrigger(CanBurnt()));
        return;
    }
    if (_container) _container->OnEnterCooking();
    _timeScaleAtStart = TimeScale;
    float seconds = IsCookedInLesson(LinkedId) ? LessonSeconds : CookTime() / TimeScale;
    CookingTimer->StartCounting(CookerTimer::Type::Working, seconds,
                                [this] { FireTrigger(ProductCookTimerEndedTrigger(CanBurnt())); });
    TrySetActive(WorkingSmokePs, true);
}

void ProductCooking::OnExitCooking() {
    CookingTimer->Reset();
}

void ProductCooking::OnEnterWaitNext() {
    CookingTimer->StartCounting(CookerTimer::Type::WaitNext, -1, {});
}

void ProductCooking::OnEnterCooked() {
    CookingTimer->Reset();  // food that a booster saves has begun to burn
    CookingTimer->Dispose();
    if (_container) _container->OnCooked(true);
}

void ProductCooking::OnEnterBurning() {
    if (_container) _container->OnCooked(false);
    TrySetActive(WorkingSmokePs, true);
    CookingTimer->StartCounting(CookerTimer::Type::Burning, static_cast<float>(OverCookTime()),
                                [this] { FireTrigger(ProductBurningTimerEndedTrigger()); });
}

void ProductCooking::OnExitBurning() {
    CookingTimer->Reset();
}

void ProductCooking::OnEnterBurnt() {
    if (_container) _container->OnEnterBurnt();
    const LevelInfo& level = PersistentObjectLocator::Get<LevelInfo>();
    if (!level.NoBurn() && !level.NoTrash() && !IgnoreBurntFail) {
        auto tapped = GetObject().GetInParents<ITapResponder>().As<Component>();
        if (tapped) Guides().CheckGuideTrigger<TriggerGuideType::FoodBurned>({}, {}, tapped->Owner());
    }
    TrySetActive(WorkingSmokePs, false);
    TrySetActive(BurntSmokePs, true);
    PlayBurntSound().Detach();
    if (!IgnoreBurntFail) {
        Handle<ProductHolder> plate = _container ? _container->ProductHolder : nullptr;
        Messages().DispatchMessage(MessageKey::BaseProductEntity_Burnt, plate, 1, Owner());
    }
    if (DelayDestroyProduct > 0) DelayDestroy().Detach();
}

Task<> ProductCooking::PlayBurntSound() {
    if (DelayPlayBurntSound != -1) co_await Seconds(DelayPlayBurntSound);
    const SoundOptions isHeardToItsEnd{.AutoPause = false};  // it may have lost the level
    if (DestoryProductSoundCanNotStop)
        PlaySound(BurntSound, isHeardToItsEnd);
    else
        _burntSound.Play(BurntSound, isHeardToItsEnd);
}

Task<> ProductCooking::DelayDestroy() {
    co_await Seconds(DelayDestroyProduct);
    // The place may hold another plate by now.
    if (!_container || _container->ProductHolder != GetObject().GetInParents<ProductHolder>()) co_return;
    _container->RemoveReservedTarget();
    _container->RemoveProduct();
}

void ProductCooking::OnChangeState() {
    if (_container) _container->OnProductStateChanged();
}

void ProductCooking::UpdateBurntState() {
    if (Buffs().CheckMaxNoBurntEnable()) FireTrigger(ProductBoosterUsedTrigger(EffectType::NoBurnt));
}

void ProductCooking::UpdateProductSpeed(bool isInit) {
    if (CantFlashWork) return;
    bool hasFlashPot = Buffs().CheckFlashPotEnable(TimeScale, _isFlashWork);
    Handle<LevelManager> level = Game::Level();
    if (!isInit && level->Rules().DisplayAppliesSkills) return;
    if (hasFlashPot && _isFlashWork && CurrentState() == ProductState::Cooking) {
        CookingTimer->JumpCount();
        SpendFlashPot();
    }
    CookingTimer->RefreshWorkIcon();
    float percentage = 0;
    if (level->CheckBaseDevicesSpeedUp(percentage)) {
        TimeScale += percentage / 100;
        CookingTimer->CheckPetSpeedUpEffect(true, 0);
    }
    UpdateFlowRate();
}

// Its uses are dishes, however many steps one takes.
void ProductCooking::SpendFlashPot() {
    if (!std::exchange(_hasSpentFlashPot, true)) Buffs().CostBuff(EffectType::FlashPot, true);
}

void ProductCooking::SpeedUp(float factor) {
    if (!IsCooking()) return;
    TimeScale *= factor;
    CookingTimer->CheckPetSpeedUpEffect(true, 1);
    UpdateProductWorkSpeed();
}

void ProductCooking::UpdateProductWorkSpeed() {
    for (const auto& animation : GetObject().GetAllInChildren<ProductAnimation>()) animation->UpgradeTimeScale();
    UpdateFlowRate();
}

// The count was divided by the speed that held when it began, so only what changed since then makes it run faster.
void ProductCooking::UpdateFlowRate() {
    if (IsCooking()) CookingTimer->FlowRate = TimeScale / _timeScaleAtStart;
}

void ProductCooking::SetProductRunningState(bool isStop) {
    for (const auto& animation : GetObject().GetAllInChildren<ProductAnimation>())
        animation->SetAnimRunningState(isStop);
    CookingTimer->StopWorking = isStop;
}

}  // namespace Game
