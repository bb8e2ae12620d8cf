/*
 * Changes the saved heart figures: the two setters save at once, while hearts and time that are
 * merely parked wait for the caller to save.
 */
#include "Game/Common/Energy/EnergyProfile.h"

#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Common/TimeCore/TimeKit.h"

namespace Game {

REGISTER_CLASS(EnergyProfile);
REGISTER(UncountedProfile{EnergyProfile::SimpleName});

void EnergyProfile::SetPlayerEnergy(int energy, int64_t laseUseTime) {
    PlayerEnergy = energy;
    if (laseUseTime != -1) LastUseEnergyTime = laseUseTime;
    SaveToCache();
}
void EnergyProfile::SetSuperEnergyEndTime(int64_t entTime) {
    SuperEnergyEndTime = entTime;
    SaveToCache();
}
bool EnergyProfile::IsInSuperEnergy() const {
    return SuperEnergyEndTime >= TimeKit::GetServerUnixTime();
}
void EnergyProfile::CacheSuperEnergy(int duration, int64_t cacheTime) {
    // The earliest win keeps its time while durations add up: 600 seconds won at 1000 and 300 at
    // 1200 leave 1000 and 900.
    if (CacheSuperEnergyTime < 1) CacheSuperEnergyTime = cacheTime;
    SuperEnergyCacheDuration += duration;
}
void EnergyProfile::CleanCacheEnergy() {
    CacheSuperEnergyTime = 0;
    SuperEnergyCacheDuration = 0;
    EnergyCacheNum = 0;
}

}  // namespace Game
