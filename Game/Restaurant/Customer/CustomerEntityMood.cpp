// How long a customer waits, and what changes that. Patience is counted in seconds and shown as hearts.
#include <cmath>

#include "Engine/Core/Frame.h"
#include "Engine/Data/Format.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Guide/GuideManager.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/Restaurant/Customer/CustomerEntity.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {

MoodHold::MoodHold(Handle<CustomerEntity> customer) : _customer(customer) {
    if (!customer) return;
    _visit = customer->_visit;
    ++customer->_holds;
}
MoodHold::MoodHold(MoodHold&& other) noexcept
    : _customer(std::exchange(other._customer, nullptr)), _visit(other._visit) {}
MoodHold& MoodHold::operator=(MoodHold&& other) noexcept {
    if (this == &other) return *this;
    Release();
    _customer = std::exchange(other._customer, nullptr);
    _visit = other._visit;
    return *this;
}
void MoodHold::Release() {
    if (_customer && _customer->_visit == _visit) --_customer->_holds;
    _customer = nullptr;
}

Callback CustomerEntity::Afterwards(Callback action) {
    auto hold = std::make_shared<MoodHold>(this);
    return [self = Handle(this), visit = _visit, hold, action = std::move(action)] {
        hold->Release();
        if (action && self && self->_visit == visit) action();
    };
}

static float ExtraHearts() {
    return LevelManager::Instance()->LevelStatistics->ExtraCustomerHeart;
}

float CustomerEntity::MoodUnit() const {
    return _levelInfo->WaitTime() / HeartNormalNum;
}
int CustomerEntity::HeartSumNum() const {
    return std::min(static_cast<int>(ExtraHearts()) + HeartNormalNum, HeartMaxNum);
}
int CustomerEntity::SettleHeartNum() const {
    return static_cast<int>(std::ceil(MoodRate() * static_cast<float>(HeartSumNum())));
}

float CustomerEntity::GetWaitTime() const {
    auto level = LevelManager::Instance();
    float seconds = _levelInfo->WaitTime() + ExtraHearts() * MoodUnit();
    std::vector<float> values;
    if (level->CheckReservePetSkill(PetSkillType::AddCustomerWaitTimePercent, values) && !values.empty())
        seconds += _levelInfo->WaitTime() * values[0] / 100;
    if (level->CheckReservePetSkill(PetSkillType::AddCustomerWaitTime, values) && !values.empty()) seconds += values[0];
    return seconds;
}

// The pace at which patience runs.

void CustomerEntity::SlowDown(float percentage) {
    ChangeRate *= 1 - percentage / 100;
    if (!(ChangeRate >= 0.5f)) ChangeRate = 0.5f;
}

void CustomerEntity::CheckExtraRate() {
    CheckUseMusicalPerformance();
    _extraRate = LevelManager::Instance()->LevelStatistics->ExtraCustomerRate;
    SlowDown(_extraRate);
}
void CustomerEntity::ChangeExtraRate(float percentage) {
    _extraRate += percentage;
    SlowDown(_extraRate);
}
void CustomerEntity::CheckUseMusicalPerformance() {
    float strength = 0;
    _isUseMusical = _levelInfo->LevelBuffs.CheckBuffEnable(EffectType::MusicalPerformance, strength);
    if (_isUseMusical) SlowDown(strength);
}
void CustomerEntity::UpdateUseMusicalPerformance() {
    if (!IsWaiting()) return;
    CheckUseMusicalPerformance();
    TrySetActive(Menu->MusicalEffect, _isUseMusical);
}

bool CustomerEntity::LosePatience() {
    Mood -= static_cast<float>(Clock::DeltaTime()) * ChangeRate * CardinalRate;
    Menu->UpdateMood(MoodRate(), SettleHeartNum());
    return MoodRate() > 0;
}

void CustomerEntity::UpdateMood() {
    bool isPatient = LosePatience();
    float rate = MoodRate();
    if (rate <= 0.5f) CheckMoodGuide();
    if (!isPatient) {
        // Who has got everything can only be thankful.
        if (IsWaiting()) FailToLeave();
        return;
    }
    EmotionStatus emotion = rate > 0.5f   ? EmotionStatus::Standby
                            : rate > 0.3f ? EmotionStatus::Unhappy
                                          : EmotionStatus::Angry;
    if (!_isForceEmotion && _emotionStatus != emotion) ChangeMoodStatus(emotion, false);
}

void CustomerEntity::ChangeMoodStatus(EmotionStatus status, bool isForce) {
    if (status < EmotionStatus::Standby || status > EmotionStatus::Angry) throw std::invalid_argument("status");
    _isForceEmotion = isForce;
    _emotionStatus = status;
    PlayEmotion(status);
}

void CustomerEntity::CheckMoodGuide() {
    constexpr int Chocolate = 12010011, ChocolateGuide = 3220354;
    if (MoodRate() > 0.1f || LevelManager::Instance()->LevelType() != LevelType::Normal) return;
    const ConsumablesEntry* entry = Config<ConsumablesConfig>().QueryById(Chocolate);
    if (!entry || !entry->IsUnlocked() || !Profile<ConsumablesProfile>()->CheckHaveConsumable(Chocolate)) return;
    auto& guides = GuideManager::Instance();
    if (guides.CheckGuideComplete(ChocolateGuide)) return;
    Handle<SceneObject> bar = Menu->LoaderBackground ? Menu->LoaderBackground->Owner() : nullptr;
    guides.CheckGuideTrigger(TriggerGuideType::CustomCondition, std::vector<std::string>{"CustomerFirstUnHappy"}, {},
                             bar);
}

// What gives patience back, or takes it.

void CustomerEntity::RaiseMood(float seconds) {
    Mood = std::min(Mood + seconds, MaxMood);
}
void CustomerEntity::RelieveLimit() {
    RaiseMood(MaxMood / 5);
}
void CustomerEntity::RecoverMood() {
    Mood = MaxMood;
}
void CustomerEntity::RecoverMood(Vec3 from, int effectIndex) {
    Menu->ShowRecoverMoodAnimation(from, effectIndex, Afterwards([this] {
                                       RecoverMood();
                                       UpdateMood();
                                   }));
}
void CustomerEntity::ReduceMood(float hearts) {
    Mood = std::max(Mood - MoodUnit() * hearts, 0.0f);
}
void CustomerEntity::ModifyMood(float factor) {
    Logger::Debug(Format("The patience of customer {0} goes from {1} to {2}", Id, Mood, Mood * factor));
    Mood *= factor;
}
void CustomerEntity::CheckShowSoulFoodEffect() {
    Menu->CheckShowSoulFoodEffect([this, visit = _visit] {
        if (visit == _visit) RecoverMood();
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
    MoodHold hold(this);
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
    int visit = _visit;
    ShowNoise(Owner()).Detach();
    co_await Seconds(0.2);
    if (visit == _visit && IsWaiting()) ModifyMood(factor);
}

}  // namespace Game
