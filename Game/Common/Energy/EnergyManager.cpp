/*
 * Keeps the player's hearts: spends them on levels, lets them grow back with time and suspends the
 * cost while unlimited energy lasts. CheckEnergyState is the centre: a timer calls it every second
 * and UpdateEnergyState after each change; it works out the unlimited time, grows hearts and sends
 * the update message. PlayerCurrentEnergy mirrors the value in EnergyProfile, so the methods that
 * change it also write it there. Bought or won energy goes into the profile's cache first and
 * takes effect through UseCacheEnergy.
 */
#include "Game/Common/Energy/EnergyManager.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Energy/EnergyMessages.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/DailyTasks/DailyTaskType.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {

namespace {

// Server time, the same clock that the times stored in the profile are compared with.
int64_t Now() {
    return TimeKit::GetServerUnixTime();
}

}  // namespace

void EnergyManager::Init() {
    UpdatePlayerMaxEnergy();
    if (_isInit) return CheckEnergyState();  // a season that has begun may fill hearts
    PlayerCurrentEnergy = Profile<EnergyProfile>()->PlayerEnergy;
    InitUseCacheEnergy();
    UpdateEnergyState();
    Timer::Register(1, [this] { CheckEnergyState(); }, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
    _isInit = true;
}

// Reads the hearts from the profile again, without registering a second timer as a first Init
// would.
void EnergyManager::Reset() {
    UpdatePlayerMaxEnergy();
    PlayerCurrentEnergy = Profile<EnergyProfile>()->PlayerEnergy;
    UpdateEnergyState();
}

// Passing false doesn't silence the message for certain: it is still sent while hearts are
// missing, unlimited energy runs or the check itself finds a change.
void EnergyManager::UpdateEnergyState(bool refreshHUD) {
    _isNeedUpdateEnergyState = refreshHUD;
    CheckEnergyState();
}

void EnergyManager::UpdatePlayerMaxEnergy() {
    PlayerMaxEnergy = IsExtendMaxEnergy() ? MaxEnergyWithExtend : MaxEnergyWithNormal;
}
bool EnergyManager::IsExtendMaxEnergy() const {
    return Profile<BattlePassProfile>()->IsExtendMaxEnergy();
}

void EnergyManager::CheckEnergyState() {
    Handle<EnergyProfile> profile = Profile<EnergyProfile>();
    if (!profile) return;
    int64_t now = Now();
    // Seconds of unlimited energy left. When there are none, GrowHearts overwrites this with the
    // time until the next heart.
    LeftTime = profile->SuperEnergyEndTime - now;
    // The end stays in the profile: should the clock be ahead, the rest of the time is still there once it is right.
    bool wasUnlimited = std::exchange(IsUseSuperEnergy, LeftTime > 0);
    if (wasUnlimited && !IsUseSuperEnergy) _isNeedUpdateEnergyState = true;
    if (!IsUseSuperEnergy) GrowHearts(*profile, now);
    if (IsSendUpdateEnergyStateMessage()) Messages().DispatchMessage(MessageKey::EnergyManager_UpdateEnergyState);
    // Set while hearts are missing and cleared once they are full, so that the timer then stops
    // sending messages unless unlimited energy runs.
    _isNeedUpdateEnergyState = PlayerCurrentEnergy < PlayerMaxEnergy;
}

void EnergyManager::GrowHearts(EnergyProfile& profile, int64_t now) {
    LeftTime = 0;
    if (PlayerCurrentEnergy > PlayerMaxEnergy) {  // the season pass is over
        PlayerCurrentEnergy = PlayerMaxEnergy;
        profile.SetPlayerEnergy(PlayerCurrentEnergy, now);
        _isNeedUpdateEnergyState = true;
    }
    if (IsFull()) return;
    // Negative when the clock was set back while the game was closed: the next heart then takes longer.
    int64_t elapsed = now - profile.LastUseEnergyTime;
    // Say EnergyRecoveryTime is 1800, 4000 seconds have passed and three hearts are missing: two
    // grow, 400 seconds remain, the stored start becomes now - 400 and LeftTime 1400. The lower
    // bound of 0 keeps a negative elapsed time from taking hearts away.
    int grown = static_cast<int>(std::clamp<int64_t>(elapsed / EnergyRecoveryTime, 0, GetWaitingRecoveryEnergyCount()));
    if (grown > 0) {
        _isNeedUpdateEnergyState = true;
        PlayerCurrentEnergy += grown;
        elapsed = IsFull() ? 0 : elapsed - int64_t{grown} * EnergyRecoveryTime;
        // Storing now alone would throw away the time already waited for the next heart.
        profile.SetPlayerEnergy(PlayerCurrentEnergy, now - elapsed);
    }
    LeftTime = EnergyRecoveryTime - elapsed;
}

bool EnergyManager::IsSendUpdateEnergyStateMessage() const {
    return IsUseSuperEnergy || !IsFull() || _isNeedUpdateEnergyState;
}
bool EnergyManager::IsSuperHeartTime() const {
    return Profile<EnergyProfile>()->IsInSuperEnergy();
}
int EnergyManager::GetRecoverAllEnergyTime() const {
    Handle<EnergyProfile> profile = Profile<EnergyProfile>();
    if (!profile || IsFull()) return 0;
    // With three hearts missing, 1800 seconds each and a start 400 seconds ago, this gives 5400 -
    // 400 = 5000.
    return static_cast<int>(int64_t{GetWaitingRecoveryEnergyCount()} * EnergyRecoveryTime + profile->LastUseEnergyTime -
                            Now());
}
int EnergyManager::EnergyPrice() const {
    return Config<ConsumablesConfig>().GetPropPrice(Boosters::Heart);
}

void EnergyManager::AddEnergyById(int propId, int amount) {
    const ConsumablesEntry* prop = Config<ConsumablesConfig>().QueryById(propId);
    if (!prop) return;
    // An entry with a DurationTime grants unlimited energy, which is cached in seconds: two of 30
    // make 2 * 30 * 60 = 3600. An entry without one grants plain hearts.
    if (prop->DurationTime != 0)
        Profile<EnergyProfile>()->CacheSuperEnergy(amount * prop->DurationTime * 60, Now());
    else
        Profile<EnergyProfile>()->CacheEnergy(amount);
}

// Applies what AddEnergyById has cached. The amounts are read before the cache is cleaned, since
// cleaning comes ahead of their use.
void EnergyManager::UseCacheEnergy(bool isInit) {
    Handle<EnergyProfile> profile = Profile<EnergyProfile>();
    int hearts = profile->EnergyCacheNum;
    int duration = profile->SuperEnergyCacheDuration;
    // At the start of the game the time counts from when it was cached, so the time in between is
    // used up as well.
    int64_t start = isInit ? profile->CacheSuperEnergyTime : Now();
    // Before anything is saved: what is applied must not be applied again after a crash.
    profile->CleanCacheEnergy();
    if (duration > 0) {
        // Extends a period that still runs: an end of 1000, a start of 700 and a duration of 600
        // give 1600. Had the old end been 500, the result would be 1300.
        profile->SetSuperEnergyEndTime(std::max(profile->SuperEnergyEndTime, start) + duration);
        ImmediatelyRestoreToMaxEnergy();
        // Needed even after the refill: AddEnergy returns without an update when the hearts are
        // full, and IsUseSuperEnergy would stay old until the next tick.
        UpdateEnergyState();
    } else if (hearts > 0) {
        AddEnergy(hearts);
        profile->SaveToCache();
    }
}

// Returns false and changes nothing when the hearts are full, or during unlimited energy unless
// isForce is set. A surplus is cut off at the maximum.
bool EnergyManager::AddEnergy(int count, bool isForce) {
    if ((IsUseSuperEnergy && !isForce) || IsFull()) return false;
    if (count < 0) {
        Log::Error(Format("[Energy] {0} hearts can't be added", count));
        return false;
    }
    PlayerCurrentEnergy = std::clamp(PlayerCurrentEnergy + count, 0, PlayerMaxEnergy);
    Profile<EnergyProfile>()->SetPlayerEnergy(PlayerCurrentEnergy, IsFull() ? Now() : -1);
    UpdateEnergyState();
    return true;
}

void EnergyManager::ImmediatelyRestoreToMaxEnergy() {
    // Comes first, because AddEnergy caps at PlayerMaxEnergy and the season pass may have changed
    // it.
    UpdatePlayerMaxEnergy();
    AddEnergy(PlayerMaxEnergy, true);
}

bool EnergyManager::UseEnergy(int count, bool force, bool refreshHUD) {
    if (IsUseSuperEnergy && !force) return false;
    if (count < 0 || PlayerCurrentEnergy < count) {
        Log::Error(Format("[Energy] {0} of {1} hearts can't be spent", count, PlayerCurrentEnergy));
        return false;
    }
    // Must be read before the subtraction. Recovery begins with the first heart missing from a
    // full set, so only then is the present time passed on; later losses pass -1 instead of a new
    // start.
    bool wasFull = IsFull();
    PlayerCurrentEnergy = std::clamp(PlayerCurrentEnergy - count, 0, PlayerMaxEnergy);
    Profile<EnergyProfile>()->SetPlayerEnergy(PlayerCurrentEnergy, wasFull ? Now() : -1);
    UpdateEnergyState(refreshHUD);
    Did(Deed::SpentHearts, {.Count = count});
    return true;
}

bool EnergyManager::CheckCostEnergy() const {
    return ChosenLevel().Rules().CostsHeart;
}

// Remembers whether a heart was really taken, so that ExitRestaurant refunds or counts only a
// heart that was paid.
void EnergyManager::EnterRestaurant() {
    _isUseEnergy = CheckCostEnergy() && !IsUseSuperEnergy && UseEnergy();
}

void EnergyManager::ExitRestaurant(bool costEnergy) {
    // A pet may make the next level free without a word to us, so each level's heart is settled here.
    bool hasUsedEnergy = std::exchange(_isUseEnergy, false);
    if (!CheckCostEnergy()) return;
    if (!costEnergy) {
        // The heart paid on entering comes back, because this exit is not to cost one.
        if (hasUsedEnergy) AddEnergy(1);
        return;
    }
    if (IsUseSuperEnergy || !hasUsedEnergy) return;
    Did(Deed::LostHeartInLevel);
    // The heart was already taken on entering. If the set has filled up again meanwhile, one more
    // goes, so a lost level leaves the player below the maximum.
    if (IsFull()) UseEnergy();
}

}  // namespace Game
