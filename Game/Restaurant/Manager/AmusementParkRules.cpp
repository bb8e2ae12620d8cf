// What happens while a wave is played: which faults cost hit points, and what the skills of the run do.
#include <algorithm>

#include "Engine/Core/Random.h"
#include "Engine/Data/Numbers.h"
#include "Game/Activity/AmusementPark/ChallengeGuestMessages.h"
#include "Game/Activity/AmusementPark/ChallengeHpMessages.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Activity/AmusementPark/Model/ChallengeRunTimeData.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Restaurant/Manager/AmusementParkManager.h"
#include "Game/Restaurant/Manager/CustomerManager.h"

namespace Game {

// Turns what happens in a running wave into lost hit points, extra servings, healing and faster
// devices, depending on the buffs held in _runTimeData. Fault handlers first ask whether the
// matching limit is in effect, and ServerComplete rolls the chances of the serving skills. The
// other methods answer questions for the display and the rest of the level, mostly by passing them
// on to the run's data. That data exists only after Initialize; CurWave tests for it and gives 0
// before. Each running update lets the base class go first and then announces a possible close
// call.
void AmusementParkManager::OnUpdateRunning() {
    LevelManager::OnUpdateRunning();
    if (IsCanTriggerCloseCall()) Messages().DispatchMessage(MessageKey::Challenge_CheckCloseCall);
}

// Faults cost only what the run's limits forbid.

void AmusementParkManager::LostCustomer(int customerId, int value, Handle<SceneObject> customer) {
    // A limit is itself a buff, so the same lost customer may cost something in one run and
    // nothing in another.
    if (!CheckBuff(BuffType::DoNotLostAnyCustomer)) return;
    // This buff pays for the lost customer in place of the hit points and is charged each time it
    // does so.
    if (CheckBuff(BuffType::KindCustomers)) {
        _runTimeData->CostBuff(BuffType::KindCustomers);
        Messages().DispatchMessage(MessageKey::Challenge_KindCustomersTriggered, customer);
        return;
    }
    _runTimeData->CustomerFailToLeave(customerId);
    Messages().DispatchMessage(MessageKey::Challenge_LostHpByLostCustomer, customerId, value, customer);
}

void AmusementParkManager::BurnFood(Handle<ProductHolder> plate, int, Handle<SceneObject>) {
    if (CheckBuff(BuffType::DoNotBurnAnything)) _runTimeData->ProductBurnt(plate);
}
void AmusementParkManager::ThrowFood(Handle<ProductHolder> plate, int, Handle<SceneObject>) {
    if (CheckBuff(BuffType::DoNotThrowFood)) _runTimeData->ProductThrow(plate);
}
void AmusementParkManager::ServeWrong(Handle<ProductHolder> plate, int, Handle<SceneObject>) {
    // Leaves before the sound too, so a wrong dish that costs nothing stays silent here.
    if (!CheckBuff(BuffType::DoNotServeWrong)) return;
    _runTimeData->ServeWrongDish(plate);
    PlaySound(SoundEffect::ServeWrong);
}

// A served dish may bring more. Customers of a kind share their id.

void AmusementParkManager::ServerComplete(Handle<CustomerEntity> customer, bool isPlayerTouch, bool isFinished,
                                          Vec3 orderPosition) {
    if (!customer) return;
    int kind = customer->Id;
    // Nobody may fit, so the handle is tested. The serving is detached, and the handler doesn't
    // wait for it.
    auto serve = [&](const Handle<CustomerEntity>& lucky) {
        if (lucky) lucky->ServerRandomOrder(orderPosition).Detach();
    };
    if (isFinished) {
        // The player's touch is tested before luck, so dishes served automatically don't even
        // roll. A finished customer looks for another one of the same kind; an unfinished one
        // below may lead to soul food or a further serving.
        if (isPlayerTouch && IsLucky(BuffType::HappySharing)) serve(CustomerManager->GetOtherCanCompleteCustomer(kind));
        CheckCustomerEncouragement(customer->GetObject().Position());
        return;
    }
    if (!LevelStatistics->DisableRecoverHeart && IsLucky(BuffType::SoulFood))
        if (auto eater = CustomerManager->GetCanCompleteCustomer(kind)) eater->CheckShowSoulFoodEffect();
    if (isPlayerTouch && IsLucky(BuffType::AllYouCanEat)) serve(CustomerManager->GetCanCompleteCustomer(kind));
}

// The buff's value is the chance: with 20, a roll of 20 or less wins and 21 loses. Without the
// buff there is no roll.
bool AmusementParkManager::IsLucky(BuffType type) const {
    int chance = 0;
    return CheckBuff(type, chance) && chance >= Random::Shared().Range(0, 100);
}

// Even without the skill somebody is now and then so happy that it heals.
void AmusementParkManager::CheckCustomerEncouragement(Vec3 place) {
    int chance = 0, percent = 0;
    // Sets both back to zero if the buff isn't in effect, leaving just the basic values below.
    if (!_runTimeData->CheckBuff(BuffType::CustomerEncouragement, chance, percent)) chance = percent = 0;
    // Chances count in ten-thousandths: 300 is about 3 percent, and a skill with 200 raises it to
    // about 5. The strength sent along is 0.05 without the skill and 0.15 with a percent of 10.
    if (Random::Shared().Range(0, 10000) >= chance + 300) return;
    Messages().DispatchMessage(MessageKey::Challenge_CustomerEncouragement, place,
                               static_cast<float>(percent + 5) * 0.01f);
}

// Each tenth of the hit points that is gone makes the devices faster, and more so below one half.
bool AmusementParkManager::CheckBaseDevicesSpeedUp(float& percentage) {
    bool isFaster = LevelManager::CheckBaseDevicesSpeedUp(percentage);
    int value = 0, valueBelowHalf = 0;
    if (!_runTimeData->CheckBuff(BuffType::LastResort, value, valueBelowHalf)) return isFaster;
    float most = static_cast<float>(_runTimeData->MaxHp), now = static_cast<float>(_runTimeData->CurHp());
    float tenth = most / 10;
    // Covers full hit points and a maximum of zero, by which the next lines would divide.
    if (now >= most || tenth <= 0) return isFaster;
    float lost = (most - now) / tenth;
    float below = static_cast<float>(FloorToInt(std::max(0.0f, most / 2 - now) / tenth));
    // Adds to what the base class found. The tenths below one half are already in lost at the
    // lower value, so only the difference is added for them, and only for whole ones. With 25 of
    // 100 hit points and values 2 and 5, lost is 7.5 and below is 2, which gives 15 + 6 = 21
    // percent.
    percentage += static_cast<float>(value) * lost + static_cast<float>(valueBelowHalf - value) * below;
    return true;
}

bool AmusementParkManager::IsCanTriggerCloseCall() {
    return LevelStatistics->IsCanCloseCall() && CheckBuff(BuffType::CloseCall);
}
// A fraction, so a value of 30 gives 0.3; without the buff it is 0.
float AmusementParkManager::GetCloseCallMoodRate() {
    int value = 0;
    return CheckBuff(BuffType::CloseCall, value) ? static_cast<float>(value) / 100 : 0;
}
bool AmusementParkManager::CheckIgnoreServerWrongDish(int dishId) {
    return _runTimeData->CheckIgnoreServerWrongDish(dishId);
}

int AmusementParkManager::CurWave() const {
    return _runTimeData ? _runTimeData->CurWave : 0;
}
bool AmusementParkManager::IsPassLevel() const {
    return CurWave() == _maxWave;
}
bool AmusementParkManager::CanChangeRestaurant() const {
    return _curLevelEntry && _curLevelEntry->ChangeRestaurant;
}

// Filters a copy of the map, so the run keeps all its buffs. The entries are shared, though:
// changing one changes the run's own.
std::map<BuffType, std::shared_ptr<BuffEntity>> AmusementParkManager::GetBuffs(SkillGroup group) const {
    auto buffs = _runTimeData->Buffs;
    if (group != SkillGroup::None)
        std::erase_if(buffs, [group](const auto& buff) { return buff.second->Group != group; });
    return buffs;
}
// Null when the run doesn't hold the buff. Finding one doesn't say that it is in effect; CheckBuff
// answers that.
std::shared_ptr<BuffEntity> AmusementParkManager::GetBuffByType(BuffType type) const {
    auto buff = _runTimeData->Buffs.find(type);
    return buff == _runTimeData->Buffs.end() ? nullptr : buff->second;
}
bool AmusementParkManager::CheckBuff(BuffType type) const {
    return _runTimeData->CheckBuff(type);
}
bool AmusementParkManager::CheckBuff(BuffType type, int& value) const {
    return _runTimeData->CheckBuff(type, value);
}
int AmusementParkManager::GetDishDeductedPointAndShieldHp(Handle<ProductHolder> plate, BuffType limit,
                                                          int& shieldHp) const {
    return _runTimeData->GetDishDeductedPointAndShieldHp(plate, limit, shieldHp);
}
int AmusementParkManager::GetCustomerDeductedPointAndShieldHp(int customerId, int& shieldHp) const {
    return _runTimeData->GetCustomerDeductedPointAndShieldHp(customerId, shieldHp);
}
int AmusementParkManager::ShieldMaxCount() const {
    return Config<AmusementParkConfig>().GetShieldByEventId(_eventId);
}
int AmusementParkManager::CurHpCoating() const {
    return _runTimeData->CurHpCoating();
}
bool AmusementParkManager::IsFullBlood() const {
    return _runTimeData->IsFullBlood();
}
bool AmusementParkManager::IsLessHalfBlood() const {
    return _runTimeData->IsLessHalfBlood();
}

}  // namespace Game
