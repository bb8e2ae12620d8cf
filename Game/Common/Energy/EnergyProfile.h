// What a restart must not lose of the player's hearts. EnergyManager keeps them up to date; ask it instead. Times are
// Unix seconds of game time.
#pragma once

#include <cstdint>

#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

class EnergyProfile : public PersistentScriptableObject {
public:
    int PlayerEnergy = 5;
    int64_t SuperEnergyEndTime = 0;  // of unlimited hearts, the latest ones; 0 when there were none
    int64_t LastUseEnergyTime = 0;   // since when the next heart grows, or since when all are there

    // Won, but not yet applied
    int64_t CacheSuperEnergyTime = 0;  // when the first of the unlimited time was won
    int SuperEnergyCacheDuration = 0;  // in seconds
    int EnergyCacheNum = 0;

    void SetPlayerEnergy(int energy, int64_t laseUseTime = -1);  // -1 leaves the time
    void SetSuperEnergyEndTime(int64_t entTime);
    bool IsInSuperEnergy() const;
    // These don't save.
    void CacheSuperEnergy(int duration, int64_t cacheTime);
    void CacheEnergy(int num) { EnergyCacheNum += num; }
    void CleanCacheEnergy();

    CLASS(EnergyProfile, PersistentScriptableObject, PlayerEnergy, SuperEnergyEndTime, LastUseEnergyTime,
          CacheSuperEnergyTime, SuperEnergyCacheDuration, EnergyCacheNum)
};

}  // namespace Game
