// The cities that the player has reached.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

ENUM(CityState, Lock, WaitUnlock, Unlock)

struct CityEntity : DataEntry {
    CityState State = CityState::Lock;
    bool ShowedUnlockAnimation = false;
    std::string TimeOfLastPlayExtra;

    CityEntity() = default;
    CityEntity(int id, CityState state) : State(state) { Id = id; }
    CLASS(CityEntity, DataEntry, State, ShowedUnlockAnimation, TimeOfLastPlayExtra)
};

class CityProfile : public PersistentScriptableObject {
public:
    std::vector<std::shared_ptr<CityEntity>> Cities;

    std::shared_ptr<CityEntity> GetCityEntityById(int id);  // made when there is none; only the first city begins open
    std::vector<int> GetUnlockCitiesId() const;  // open ones and those that wait to be opened, without event cities
    int GetMaxUnlockedCityId() const;
    CityState GetCityStateById(int id);
    int GetCityPassedLv(int id) const;  // how many of its levels are won

    void Unlock(int id);
    void OpenCity(int id);  // in play: together with the coins that its player begins with; once
    void SetShowedUnlockAnimation(int id);
    // After the last level of a city: the next one can be opened once its keys are there.
    void TryPreUnlockNextCity();
    void ChangeToWaitUnlockStatus(int cityId);
    void SetLastPlayExtraTimeOfCity(int cityId);  // now
    // Seconds until the city's next extra level may be played; 0 or less: now.
    int64_t GetLeftTimeOfLastPlayExtr(int cityId) const;
    void FixErrorData() override;

    CLASS(CityProfile, PersistentScriptableObject, Cities)
};

}  // namespace Game
