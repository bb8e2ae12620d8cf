// The saved level of one device or ingredient. An upgrade raises it at once or sends a delivery, which ends at a fixed
// server time and is received when the game next asks.
#pragma once

#include <string>

#include "Engine/Data/DateTime.h"
#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct UpgradableEntry;

// The pages of the upgrade window; things are of the first two kinds.
ENUM(SlotType, Device, Ingredient, Purchase, Prop)

struct UpgradableEntityEntry : DataEntry {
    bool IsNeedPlayUpgradeAnim = false;       // the upgrade window has to show a received upgrade
    bool IsPlayedUpgradeAnimInLevel = false;  // a level has shown the present look
    bool IsUpgrading = false;                 // a delivery is on its way
    std::string LeftTime;                     // when it arrives, as dates are saved; empty without one
    int Level = 1;

    UpgradableEntityEntry() = default;
    explicit UpgradableEntityEntry(int id);
    // Made by its first upgrade: with a delivery it stays at level 1 until that is received.
    UpgradableEntityEntry(int id, int level, float upgradeTime);

    SlotType GetSlotType() const;
    bool IsIngredient() const { return GetSlotType() == SlotType::Ingredient; }
    int MaxLevel() const;
    bool IsMaxLevel() const { return Level >= MaxLevel(); }
    bool IsActive() const;  // its level has been won
    bool CanUpgrade(int currency) const;
    int GetUpgradeSec() const;
    std::string GetEntryUpgradeTime() const;  // the same for the player to read
    int GetRestaurantId() const;              // the restaurant's number
    int GetUnlockLevel() const;               // the level's number within its city

    DateTime LeftDateTime() const;     // the earliest date when the text can't be read
    double GetUpdateLeftTime() const;  // seconds; negative once it has arrived
    bool CheckCanReceive() const;

    // None of these saves. The first three answer whether the level rose.
    bool TryUpdateEntity(float upgradeTime);
    bool UpdateEntity();
    bool Rise();                    // with all that belongs to it; counts as no upgrade
    void Receiving(bool needPlay);  // true: takes what has arrived; false: its animation has been shown
    void TryReceiving();
    bool SpeedUpReduceTime(int adsSpeedUpSpecialTime);  // halves what is left; true when it has arrived
    void SpeedUpOverTime();
    void DebugUpdateEntity(int addValue);

    CLASS(UpgradableEntityEntry, DataEntry, IsNeedPlayUpgradeAnim, IsPlayedUpgradeAnimInLevel, IsUpgrading, LeftTime,
          Level)

private:
    const UpgradableEntry* Row() const;  // null when it has left its table
    void StartDelivery(double seconds);
    void TellWhenPerfect() const;
};

}  // namespace Game
