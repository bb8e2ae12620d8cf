// The player's hearts. A level costs one and a win gives it back; one grows every half an hour, also while the game is
// closed, until all are there. For a time hearts may be unlimited.
//
// Hearts that are won wait until something shows them arrive: CheckUseCacheEnergy applies them, and so does the next
// start. EnergyManager_UpdateEnergyState says that the display has something new.
#pragma once

#include <cstdint>

#include "Game/Common/Energy/EnergyProfile.h"
#include "Game/Common/Utilities/Singleton.h"

namespace Game {

class EnergyManager : public Singleton<EnergyManager>, public Object {
public:
    static constexpr int MaxEnergyWithNormal = 5;
    static constexpr int MaxEnergyWithExtend = 8;  // while the season pass is active
    static constexpr int EnergyRecoveryTime = 1800;

    int PlayerCurrentEnergy = 0;
    int PlayerMaxEnergy = MaxEnergyWithNormal;
    bool IsUseSuperEnergy = false;  // hearts are unlimited, as of the last check
    int64_t LeftTime = 0;           // seconds: of the unlimited time, else until the next heart; 0 when all are there

    void Init();   // at the start of the game; later calls look at the maximum again
    void Reset();  // after another save was loaded
    void UpdateEnergyState(bool refreshHUD = true);
    void UpdatePlayerMaxEnergy();
    void CheckEnergyState();  // once a second by itself

    bool IsExtendMaxEnergy() const;
    bool IsFull() const { return PlayerCurrentEnergy >= PlayerMaxEnergy; }
    bool IsNone() const { return PlayerCurrentEnergy == 0; }
    bool IsCanEnterRestaurant() const { return IsUseSuperEnergy || !IsNone(); }
    bool IsSuperHeartTime() const;
    bool IsSendUpdateEnergyStateMessage() const;
    int GetWaitingRecoveryEnergyCount() const { return PlayerMaxEnergy - PlayerCurrentEnergy; }
    int GetRecoverAllEnergyTime() const;  // seconds
    int EnergyPrice() const;              // gems for one heart

    // Parks hearts or unlimited time that the player has won.
    void AddEnergyById(int propId, int amount = 1);
    void CheckUseCacheEnergy() { UseCacheEnergy(false); }
    void InitUseCacheEnergy() { UseCacheEnergy(true); }
    void UseCacheEnergy(bool isInit);  // at the start unlimited time counts from when it was won

    // False, and nothing changes, when it can't be done. Force works during unlimited hearts too.
    bool AddEnergy(int count, bool isForce = false);
    bool UseEnergy(int count = 1, bool force = false, bool refreshHUD = true);
    void ImmediatelyRestoreToMaxEnergy();

    bool CheckCostEnergy() const;  // whether the level being played costs a heart
    bool IsHeartAtStake() const { return _isUseEnergy && !IsUseSuperEnergy; }  // the level being played took one
    void EnterRestaurant();
    void ExitRestaurant(bool costEnergy);  // false after a win

private:
    void GrowHearts(EnergyProfile& profile, int64_t now);

    bool _isInit = false;
    bool _isNeedUpdateEnergyState = false;
    bool _isUseEnergy = false;  // the level being played took a heart
};

}  // namespace Game
