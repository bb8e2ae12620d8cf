// What one line of the upgrade list stands for. Making the record of a thing that the player has just reached also
// notes that he has been told, so its unlocking is shown once.
#pragma once

#include <memory>

#include "Engine/Core/Fields.h"
#include "Game/Restaurant/Model/UpgradableEntityEntry.h"

namespace Game {

struct WorkTableItemData {
    ENUM_IN_CLASS(LevelType, Normal, MaxLv, Recommend)
    enum class LockedType { Locked, UnLocked, UnLocking };

    int Id = 0;
    LevelType CurLevelType = LevelType::Normal;
    LockedType CurLockedType = LockedType::Locked;
    std::shared_ptr<Game::UpgradableEntityEntry> UpgradableEntityEntry;  // the saved record itself

    WorkTableItemData(int id, bool isRec);
    void RefreshData(bool isRec);

    bool IsLock() const { return CurLockedType == LockedType::Locked; }
    bool IsCanReceive() const { return UpgradableEntityEntry->CheckCanReceive(); }
    bool IsNeedPlayUpgradeAnim() const { return UpgradableEntityEntry->IsNeedPlayUpgradeAnim; }
};

// The highest level of the town that the player has won or could be playing now: what it unlocks can be upgraded.
int ReachedLevelId();

}  // namespace Game
