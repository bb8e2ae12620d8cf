/*
 * Keeps the running totals of one level: coins, goals, customers, mistakes, boosters and timers.
 * Initialize subscribes to the messages of the kitchen, the customers and the boosters, and their
 * handlers add to the totals. Coins from dishes and tips are summed as fractions and rounded down
 * only when read, so small shares aren't lost on the way. Handlers change a total first and send a
 * message afterwards, so that listeners read the new value. AddIntervalTime drives what depends on
 * time and decides whether a step counts as level time or as frozen time.
 */
#include "Game/Restaurant/LevelStatistics.h"

#include <algorithm>
#include <cmath>

#include "Game/Activity/AmusementPark/ChallengeGuestMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Prop/LevelExtensionMessages.h"
#include "Game/Common/Prop/OneMoreTimeMessages.h"
#include "Game/PersistentScene/PersistentObjectLocator.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/Restaurant/AutoServeMessages.h"
#include "Game/Restaurant/Customer/CollectedExpenseMessages.h"
#include "Game/Restaurant/Customer/ComboMessages.h"
#include "Game/Restaurant/Customer/CustomerMessages.h"
#include "Game/Restaurant/Customer/Expense.h"
#include "Game/Restaurant/Customer/ExpenseMessages.h"
#include "Game/Restaurant/Customer/LostCustomerMessages.h"
#include "Game/Restaurant/Customer/ServedOrderMessages.h"
#include "Game/Restaurant/LevelBoosterMessages.h"
#include "Game/Restaurant/LevelGoalMessages.h"
#include "Game/Restaurant/LevelHelpMessages.h"
#include "Game/Restaurant/LevelStatisticsMessages.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/BuffEffectMessages.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/RestaurantEntity/BurntFoodMessages.h"
#include "Game/Restaurant/RestaurantEntity/KitchenMessages.h"
#include "Game/Restaurant/ServingMessages.h"
#include "Game/Restaurant/ThrownFoodMessages.h"
#include "Game/Restaurant/UI/Pet/ReservedPetSkillMessages.h"

namespace Game {

namespace {

// Absent before any level was chosen.
LevelBuffData* BuffsOfLevel() {
    if (!PersistentObjectLocator::Has<LevelInfo>()) return nullptr;
    return &PersistentObjectLocator::Get<LevelInfo>().LevelBuffs;
}

int Whole(float coins) {
    // Rounds down: 2.7 coins are 2.
    return static_cast<int>(std::floor(coins));
}

// False when there was nothing to count down.
bool CountDown(float& left, float seconds) {
    if (left <= 0) return false;
    // Stops at 0. The step that reaches 0 still returns true, so callers also announce the end of
    // a timer.
    left = std::max(0.0f, left - seconds);
    return true;
}

}  // namespace

LevelStatistics::LevelStatistics() {
    // Before a level is chosen there are no buffs, and the fields keep their defaults.
    const LevelBuffData* buffs = BuffsOfLevel();
    if (!buffs) return;
    _autoServerByProp = buffs->CheckBuffEnable(EffectType::AutoServer);
    // Boosters enabled before the start count as used; later ones are added by
    // LevelStatistics_AddUseProp.
    UsePropItem = static_cast<int>(buffs->GetEnablePropIds().size());
}

void LevelStatistics::Initialize() {
    using namespace MessageKey;
    using Self = LevelStatistics;
    LifeId self(*this);
    Messages().RegisterMessage(ExpenseEntity_GetExpense, this, &Self::GetExpense);
    Messages().RegisterMessage(LevelManager_OnDoubleTouch, self,
                               [this](auto, int count, auto) { ThrowCount += count; });
    Messages().RegisterMessage(BaseProductEntity_Burnt, self, [this](auto, int count, auto) { BurntCount += count; });
    Messages().RegisterMessage(ComboBrand_AddCombo, self, [this](int combo) {
        // Holds the highest combo so far, not the current one, while the counter below goes up
        // with every message.
        CurCombo = std::max(CurCombo, combo);
        ++CurRecordCombo;
    });
    Messages().RegisterMessage(ComboBrand_SettleGold, this, &Self::AddComboGolds);
    Messages().RegisterMessage(CustomerEntity_FailToLeave, self,
                               [this](int, int count, auto) { CurLostCustomerCount += count; });
    Messages().RegisterMessage(CustomerEntity_FinishOrder, self, [this](int, bool isInGoodMood) {
        ++CurServerCustomerCount;
        // Through AddLikeCount rather than directly, so that a level with likes as its goal hears
        // of it.
        if (isInGoodMood) AddLikeCount(1);
    });
    Messages().RegisterMessage(CustomerEntity_SettleHeart, this, &Self::AddHeartCount);
    Messages().RegisterMessage(CustomerEntity_CustomerLeft, self, [this](int, int count) {
        LeftCustomerCount += count;
        Messages().DispatchMessage(LevelStatistics_AddLeftCustomerCount, SideGoal::Customer);
    });
    Messages().RegisterMessage(CustomerEntity_CustomerKill, self, [this](int count) { KillCustomerCount += count; });
    Messages().RegisterMessage(OrderEntity_PayForTheOrder, this, &Self::AddDishCount);
    Messages().RegisterMessage(ConsumablesData_AddCustomer, this, &Self::AddExtraCustomer);
    Messages().RegisterMessage(ConsumablesData_AddTime, this, &Self::AddExtraLimitTimer);
    Messages().RegisterMessage(ConsumablesData_OneMoreTime, this, &Self::RelieveLimitTarget);
    Messages().RegisterMessage(CustomerManager_GenerateCustomer, self,
                               [this](int count) { CurCreateCustomerCount += count; });
    Messages().RegisterMessage(PetManager_AddReservePetSkill, this, &Self::AddReservePetSkill);
    Messages().RegisterMessage(LevelManager_ServeWrongDish, self,
                               [this](auto, int count, auto) { ServeWrongDishCount += count; });
    Messages().RegisterMessage(LevelStatistics_AddUseProp, self, [this](int count) { UsePropItem += count; });
    // Seconds are added to what is left: 10 more with 4 still to run make 14. The time for combo
    // coins and the freezing time add up in the same way.
    Messages().RegisterMessage(LevelManager_ActiveAutoServer, self,
                               [this](float seconds) { AutoServerTime += seconds; });
    Messages().RegisterMessage(LevelManager_ActiveIncreaseComboGoldTime, self,
                               [this](float seconds) { IncreaseComboGoldTime += seconds; });
    Messages().RegisterMessage(LevelManager_GetExtraGolds, this, &Self::AddExtraGolds);
    Messages().RegisterMessage(LevelManager_UsePropResume, self, [this](int) { IsUsePropResume = true; });
    Messages().RegisterMessage(LevelManager_GetExtraGoal, this, &Self::GetExtraGoal);
    Messages().RegisterMessage(LevelManager_UpdateDeviceSpeedRate, this, &Self::UpdateDeviceSpeedRate);
    // Set, not added: a new trigger starts the full time again.
    Messages().RegisterMessage(Challenge_TriggerCloseCall, self, [this] { CloseCallCd = CloseCallSeconds; });
    Messages().RegisterMessage(Challenge_TriggerRuthlessCustomer, self,
                               [this](bool isRuthless) { DisableRecoverHeart = isRuthless; });
    Messages().RegisterMessage(LevelStatistics_AddFreezingTime, self,
                               [this](int seconds, auto) { FreezingTime += static_cast<float>(seconds); });
    // A freezer that the player has taken along begins here; the light comes from where the time is shown.
    Messages().RegisterMessage(LevelManager_TriggerTimeFreezer, self, [] {
        if (auto freezer = BuffsOfLevel()->QueryByEffectType(EffectType::TimeFreezer))
            Messages().DispatchMessage(LevelStatistics_AddFreezingTime, static_cast<int>(freezer->EffectParam),
                                       Handle<SceneObject>());
    });
    Messages().RegisterMessage(LevelBuffData_AddBuffAutoServer, self, [this] { _autoServerByProp = true; });
}

int LevelStatistics::CurDishGolds() const {
    // Rounding dishes and tips separately can lose one coin of their sum. With 3.6 and 2.7 the sum
    // is 6 but the parts give 3 and 2, so dishes show 4, and 4 + 2 matches the 6. Two fractions
    // stay below 2 together, so it is never more than one coin.
    int lost = static_cast<int>(DishGoldsPart + TipGoldsPart) - Whole(DishGoldsPart) - Whole(TipGoldsPart);
    return Whole(DishGoldsPart) + (lost > 0 ? 1 : 0);
}
int LevelStatistics::TipGolds() const {
    return Whole(TipGoldsPart);
}
int LevelStatistics::SumGolds() const {
    // Extra coins are kept outside CurGolds: they count in this sum but not towards a goal in
    // coins.
    return Whole(CurGolds) + ExtraGolds;
}
int LevelStatistics::PetIncreasingDishGolds() const {
    return Whole(PetIncreasingDishGoldsPart);
}
int LevelStatistics::PetIncreasingTipGolds() const {
    return Whole(PetIncreasingTipGoldsPart);
}
int LevelStatistics::PetIncreasingGolds() const {
    // The parts are rounded one by one and may not exceed what was earned: 9 from the pet with
    // CurGolds at 8.4 gives 8.
    return std::min(Whole(CurGolds), PetIncreasingDishGolds() + PetIncreasingTipGolds() + PetIncreasingComboGolds);
}
float LevelStatistics::ComboPerDish() const {
    // Without a dish the result is 0 instead of a division by zero.
    return CurDishCount > 0 ? static_cast<float>(CurComboGolds) / static_cast<float>(CurDishCount) : 0;
}

int LevelStatistics::GetGameCurGoalValue(LevelGoal goal) const {
    switch (goal) {
        case LevelGoal::Gold: return Whole(CurGolds);
        case LevelGoal::Like: return CurLikeCount;
        case LevelGoal::Dish: return CurDishCount;
        case LevelGoal::Heart: return HeartCount;
        case LevelGoal::Tips: return TipGolds();
        case LevelGoal::Combo: return CurComboGolds;
        // -1 marks a goal that isn't counted here, as 0 is a real value.
        default: return -1;
    }
}

void LevelStatistics::CheckGoalChanged(LevelGoal kind) {
    // To be called after the total has changed. Without a level, or with another goal, nobody is
    // told.
    Handle<LevelManager> level = Level();
    if (level && level->LevelGoal() == kind) Messages().DispatchMessage(MessageKey::LevelManager_LevelGoalChanged);
}

void LevelStatistics::AddIntervalTime(float seconds) {
    using namespace MessageKey;
    // These timers run on while the level's time is frozen, because they come before the check for
    // freezing.
    if (CountDown(AutoServerTime, seconds))
        Messages().DispatchMessage(LevelStatistics_AutoServeTimeChange, AutoServerTime);
    if (CountDown(IncreaseComboGoldTime, seconds))
        Messages().DispatchMessage(LevelStatistics_IncreaseComboGoldTimeChange, IncreaseComboGoldTime);
    // Runs out silently, with no message.
    CountDown(CloseCallCd, seconds);

    // A step counts wholly as one or the other. With 0.3 seconds of freezing left, a step of 0.5
    // brings it to 0 and adds 0.5 to the frozen time, and nothing to IntervalTime.
    if (!CountDown(FreezingTime, seconds)) {
        IntervalTime += seconds;
        Messages().DispatchMessage(LevelStatistics_AddIntervalTime, SideGoal::Time);
        return;
    }
    TotalCostFreezingTime += seconds;
    Messages().DispatchMessage(LevelStatistics_FreezingTimeChange, FreezingTime);
    // The buff is spent only when the freezing runs out, so seconds added meanwhile just prolong
    // it.
    if (IsFreezingTime()) return;
    if (LevelBuffData* buffs = BuffsOfLevel()) buffs->CostBuff(EffectType::TimeFreezer, true);
}

void LevelStatistics::GetExpense(Handle<Expense> payment) {
    AddDishGold(payment->OrdersPrice);
    AddTipGolds(payment->Tips);
    // What the pet contributed is noted separately and doesn't go through AddGold, so it leaves
    // CurGolds unchanged.
    PetIncreasingDishGoldsPart += payment->PetIncreasingOrdersPrice;
    PetIncreasingTipGoldsPart += payment->PetIncreasingTips;
}

void LevelStatistics::AddGold(float value) {
    // Dish, tip and combo coins all pass through here, which keeps CurGolds in step with their
    // separate sums.
    CurGolds += value;
    CheckGoalChanged(LevelGoal::Gold);
}
void LevelStatistics::AddDishGold(float value) {
    DishGoldsPart += value;
    AddGold(value);
}
void LevelStatistics::AddTipGolds(float value) {
    TipGoldsPart += value;
    AddGold(value);
}
void LevelStatistics::AddComboGolds(int coins, int petPart) {
    CurComboGolds += coins;
    PetIncreasingComboGolds += petPart;
    // Combo coins come as whole numbers, so unlike dishes and tips they need no fractional sum.
    AddGold(static_cast<float>(coins));
}

void LevelStatistics::AddLikeCount(int value) {
    CurLikeCount += value;
    CheckGoalChanged(LevelGoal::Like);
}
void LevelStatistics::AddDishCount(int value) {
    CurDishCount += value;
    CheckGoalChanged(LevelGoal::Dish);
}
void LevelStatistics::AddHeartCount(int value) {
    HeartCount += value;
    CheckGoalChanged(LevelGoal::Heart);
}
void LevelStatistics::GetExtraGoal(int value) {
    Handle<LevelManager> level = Level();
    if (!level) return;
    // Only goals that are plain counts can be brought nearer this way; with any other goal the
    // value has no effect.
    switch (level->LevelGoal()) {
        case LevelGoal::Like: return AddLikeCount(value);
        case LevelGoal::Dish: return AddDishCount(value);
        case LevelGoal::Heart: return AddHeartCount(value);
        default: return;
    }
}

void LevelStatistics::AddExtraCustomer(int value) {
    ExtraCustomer += value;
    Messages().DispatchMessage(MessageKey::LevelStatistics_AddExtraCustomer, SideGoal::Customer);
}
void LevelStatistics::AddExtraLimitTimer(float seconds) {
    ExtraLimitTimer += seconds;
    Messages().DispatchMessage(MessageKey::LevelStatistics_AddExtraLimitTimer, SideGoal::Time);
}

void LevelStatistics::RelieveLimitTarget() {
    Handle<LevelManager> level = Level();
    if (!level) return;
    // Clears just the count that lost the level, so the others keep their progress towards their
    // own limits. Results without such a count need nothing here.
    switch (level->Result()) {
        case LevelResult::LostCustomer: CurLostCustomerCount = 0; break;
        case LevelResult::Burned: BurntCount = 0; break;
        case LevelResult::ThrowAway: ThrowCount = 0; break;
        default: break;
    }
}

void LevelStatistics::RestCustomer() {
    // Extra customers go as well, but CurLostCustomerCount stays.
    ExtraCustomer = CurCreateCustomerCount = LeftCustomerCount = KillCustomerCount = 0;
}

void LevelStatistics::AddReservePetSkill(PetSkillType type, const std::vector<float>& values) {
    // The first entry of a kind wins; adding the same kind again leaves its values as they were.
    _reservePetSkill.try_emplace(type, values);
}
bool LevelStatistics::CheckReservePetSkill(PetSkillType type) const {
    // Only asks, and uses nothing up, unlike the overload that hands out the values.
    return _reservePetSkill.contains(type);
}
bool LevelStatistics::CheckReservePetSkill(PetSkillType type, std::vector<float>& values) {
    auto found = _reservePetSkill.find(type);
    if (found == _reservePetSkill.end()) return false;
    // Copied before the erase below, which ends the entry's life. If the skill is missing, the
    // caller's values stay untouched.
    values = found->second;
    // Extra time is handed out once; a second request returns false. Other skills stay for the
    // whole level.
    if (type == PetSkillType::AddLimitTime) _reservePetSkill.erase(found);
    return true;
}

float LevelStatistics::PetSkill(PetSkillType type) const {
    auto found = _reservePetSkill.find(type);
    // A missing skill and one without values both give 0; CheckReservePetSkill tells them apart.
    return found == _reservePetSkill.end() || found->second.empty() ? 0 : found->second[0];
}

bool LevelStatistics::CheckBaseDevicesSpeedUp(float& percentage) const {
    // Reset first, so the caller's old value can't get into the sum.
    percentage = 0;
    const LevelBuffData* buffs = BuffsOfLevel();
    bool isFaster = buffs && buffs->CheckBuffEnable(EffectType::DeviceBaseSpeedUp, percentage);
    auto skill = _reservePetSkill.find(PetSkillType::AllDevicesSpeedUp);
    if (skill == _reservePetSkill.end()) return isFaster;
    // Buff and pet skill add up: 0.2 and 0.1 make 0.3.
    if (!skill->second.empty()) percentage += skill->second.front();
    // The pet skill alone is enough for true, even if it has no values and adds nothing.
    return true;
}

}  // namespace Game
