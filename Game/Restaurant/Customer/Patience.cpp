/*
 * Keeps a customer's patience in seconds and counts it in hearts. BeginToWait comes first: it
 * works out the longest wait from the level and its statistics and fills the mood from that. Later
 * calls raise or cut the mood and slow its rate. Each MoodHold adds one to a counter shared with
 * the customer and takes it off when released.
 */
#include "Game/Restaurant/Customer/Patience.h"

#include <algorithm>
#include <cmath>

#include "Engine/Data/Format.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/Restaurant/Customer/CustomerEntity.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {

static const LevelStatistics& Numbers() {
    return *Level()->LevelStatistics;
}

float Patience::MoodUnit() const {
    return Level()->LevelInfo()->WaitTime() / HeartNormalNum;
}
int Patience::HeartSumNum() const {
    return std::min(static_cast<int>(Numbers().ExtraCustomerHeart) + HeartNormalNum, HeartMaxNum);
}
int Patience::SettleHeartNum() const {
    // A heart that has been started counts in full: 0.41 of 5 hearts is 2.05 and gives 3.
    return static_cast<int>(std::ceil(MoodRate() * static_cast<float>(HeartSumNum())));
}

void Patience::BeginToWait() {
    EndHolds();
    CardinalRate = 1;
    // The first rate is remembered, so slow-downs from an earlier wait don't carry over.
    if (_usualRate == 0) _usualRate = ChangeRate;
    ChangeRate = _usualRate;
    InitMoodRate = std::min(InitMoodRate, Level()->Rules().GuestsStartMood);
    float ofLevel = Level()->LevelInfo()->WaitTime();
    MaxMood = ofLevel + Numbers().ExtraCustomerHeart * MoodUnit() +
              ofLevel * Numbers().PetSkill(PetSkillType::AddCustomerWaitTimePercent) / 100 +
              Numbers().PetSkill(PetSkillType::AddCustomerWaitTime);
    Mood = MaxMood * InitMoodRate;
}
void Patience::EndHolds() {
    // A new counter instead of a zero in the old one: holds still out there lower the old one, and
    // can't push the new one below 0.
    _holds = std::make_shared<int>(0);
}

void Patience::RaiseMood(float seconds) {
    Mood = std::min(Mood + seconds, MaxMood);
}
void Patience::ReduceMood(float hearts) {
    Mood = std::max(Mood - MoodUnit() * hearts, 0.0f);
}
void Patience::ModifyMood(float factor) {
    Logger::Debug(Format("A customer's patience goes from {0} to {1}", Mood, Mood * factor));
    Mood *= factor;
}

void Patience::SlowDown(float percentage) {
    ChangeRate *= 1 - percentage / 100;
    // Written as a negation so that a rate that is not a number also becomes 0.5.
    if (!(ChangeRate >= 0.5f)) ChangeRate = 0.5f;
}
void Patience::SlowDownByLevel() {
    _extraRate = Numbers().ExtraCustomerRate;
    SlowDown(_extraRate);
}
void Patience::ChangeExtraRate(float percentage) {
    _extraRate += percentage;
    SlowDown(_extraRate);
}

MoodHold::MoodHold(const Patience& patience) : _holds(patience._holds) {
    ++*_holds;
}
MoodHold::MoodHold(const Handle<CustomerEntity>& customer) {
    if (customer) *this = MoodHold(static_cast<const Patience&>(*customer));
}
MoodHold& MoodHold::operator=(MoodHold&& other) noexcept {
    // The old hold passes to other, which releases it at once.
    std::swap(_holds, other._holds);
    other.Release();
    return *this;
}
void MoodHold::Release() {
    // Emptied first, so a second release takes nothing off.
    if (auto holds = std::exchange(_holds, nullptr)) --*holds;
}

}  // namespace Game
