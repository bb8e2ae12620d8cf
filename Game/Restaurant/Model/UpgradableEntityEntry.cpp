/*
 * Raises the level of a device or ingredient, at once or through a delivery whose arrival time is
 * kept in LeftTime. TryUpdateEntity chooses between the two; a delivery waits until Receiving or
 * TryReceiving finds its time past and calls UpdateEntity. Both ways end in Rise, which clears the
 * delivery, adds the level and passes the rise on to associated entries, and then UpdateEntity
 * reports the deeds.
 */
#include "Game/Restaurant/Model/UpgradableEntityEntry.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/Model/UpgradeEntityIdAssociationConfig.h"

namespace Game {

// A fresh entry has no new look to show, so the flag starts true; Rise sets it to false.
UpgradableEntityEntry::UpgradableEntityEntry(int id) : IsPlayedUpgradeAnimInLevel(true) {
    Id = id;
}

// With a time above 0 the level argument is ignored and Level stays 1. Otherwise the steps above 1
// are reported as one deed, so level 3 counts 2. Id must be set first, because IsIngredient finds
// the row by it.
UpgradableEntityEntry::UpgradableEntityEntry(int id, int level, float upgradeTime) {
    Id = id;
    if (upgradeTime > 0) {
        StartDelivery(upgradeTime);
    } else {
        Level = level;
        Did(IsIngredient() ? Deed::GotBetterIngredient : Deed::GotBetterDevice, {.Count = level - 1});
        TellWhenPerfect();
    }
}

const UpgradableEntry* UpgradableEntityEntry::Row() const {
    return PersistentObjectLocator::Get<GameConfig>().QueryById<UpgradableEntry>(Id);
}

// An id without a row fails the cast too and so counts as an ingredient.
SlotType UpgradableEntityEntry::GetSlotType() const {
    return dynamic_cast<const DeviceEntry*>(Row()) ? SlotType::Device : SlotType::Ingredient;
}

// Without a row the -1 makes IsMaxLevel true, so TryUpdateEntity and Rise refuse.
int UpgradableEntityEntry::MaxLevel() const {
    const UpgradableEntry* row = Row();
    return row ? row->MaxLevel : -1;
}

bool UpgradableEntityEntry::IsActive() const {
    const UpgradableEntry* row = Row();
    return row && Profile<RestaurantProfile>()->LevelId >= row->MinLevel;
}

bool UpgradableEntityEntry::CanUpgrade(int currency) const {
    const UpgradableEntry* row = Row();
    if (!row || row->NotUpgrade == 1 || !IsActive() || IsMaxLevel() || IsUpgrading) return false;
    return currency >= AtLevel(row->UpgradeGold, Level);
}

int UpgradableEntityEntry::GetUpgradeSec() const {
    return IsIngredient() ? Config<IngredientConfig>().GetUpgradeTime(Id, Level)
                          : Config<DeviceConfig>().GetUpgradeTime(Id, Level);
}

std::string UpgradableEntityEntry::GetEntryUpgradeTime() const {
    return TimeKit::GetLeftTimeText(GetUpgradeSec(), DateTimeFormat::Multilingual);
}

int UpgradableEntityEntry::GetRestaurantId() const {
    const UpgradableEntry* row = Row();
    return row ? row->Region : -1;
}

int UpgradableEntityEntry::GetUnlockLevel() const {
    const UpgradableEntry* row = Row();
    return Config<LevelConfig>().GetCityLvlById(row ? row->MinLevel : 0);
}

DateTime UpgradableEntityEntry::LeftDateTime() const {
    return DateTimeUtils::Convert2DateTime(LeftTime);
}

double UpgradableEntityEntry::GetUpdateLeftTime() const {
    return TimeKit::GetTimeSpanByDate(LeftDateTime());
}

// IsUpgrading is needed here: without a delivery LeftTime is empty and reads as the earliest date,
// which would look like an arrival.
bool UpgradableEntityEntry::CheckCanReceive() const {
    return IsUpgrading && TimeKit::CheckDateExceededUtcTime(LeftDateTime());
}

void UpgradableEntityEntry::StartDelivery(double seconds) {
    IsUpgrading = true;
    LeftTime = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc().AddSeconds(seconds));
}

// False means either a refusal or a delivery just started; IsUpgrading tells whether one is on its
// way.
bool UpgradableEntityEntry::TryUpdateEntity(float upgradeTime) {
    if (IsMaxLevel() || IsUpgrading) return false;
    if (upgradeTime <= 0) return UpdateEntity();
    StartDelivery(upgradeTime);
    return false;
}

bool UpgradableEntityEntry::Rise() {
    if (IsMaxLevel()) return false;
    IsUpgrading = false;
    LeftTime.clear();
    ++Level;
    IsPlayedUpgradeAnimInLevel = false;
    for (int id : Config<UpgradeEntityIdAssociationConfig>().GetAssociationIds(Id))
        Profile<RestaurantProfile>()->UpgradeEntityLevel(id);
    return true;
}

// Does not look at the delivery time, so callers check it first. TellWhenPerfect must follow Rise
// to judge the new level.
bool UpgradableEntityEntry::UpdateEntity() {
    if (!Rise()) return false;
    Did(IsIngredient() ? Deed::UpgradedIngredient : Deed::UpgradedDevice);
    TellWhenPerfect();
    return true;
}

void UpgradableEntityEntry::TellWhenPerfect() const {
    if (IsMaxLevel()) Did(IsIngredient() ? Deed::PerfectedIngredient : Deed::PerfectedDevice);
}

void UpgradableEntityEntry::Receiving(bool needPlay) {
    if (!needPlay) {
        IsNeedPlayUpgradeAnim = false;
    } else if (CheckCanReceive()) {
        UpdateEntity();
        IsNeedPlayUpgradeAnim = true;
    }
}

void UpgradableEntityEntry::TryReceiving() {
    if (CheckCanReceive()) UpdateEntity();
    IsNeedPlayUpgradeAnim = false;
}

// With 600 seconds left and a limit of 300, the arrival moves 300 seconds earlier and the answer
// is false. The next call finds 300 or less and ends the delivery, though the level rises only
// when it is received.
bool UpgradableEntityEntry::SpeedUpReduceTime(int adsSpeedUpSpecialTime) {
    double left = GetUpdateLeftTime();
    if (left <= adsSpeedUpSpecialTime) {
        SpeedUpOverTime();
        return true;
    }
    LeftTime = DateTimeUtils::ToUnifiedString(LeftDateTime().AddSeconds(-left / 2));
    return false;
}

void UpgradableEntityEntry::SpeedUpOverTime() {
    // Receiving wants a time that is past, and the text has no fractions of a second.
    LeftTime = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc().AddSeconds(-1));
}

void UpgradableEntityEntry::DebugUpdateEntity(int addValue) {
    // The inner max keeps the upper bound at 1 or more, since clamp needs ordered bounds and
    // MaxLevel can be -1. Level 3 of 5 plus 10 gives 5.
    Level = std::clamp(Level + addValue, 1, std::max(MaxLevel(), 1));
    IsUpgrading = false;
    LeftTime.clear();
}

}  // namespace Game
