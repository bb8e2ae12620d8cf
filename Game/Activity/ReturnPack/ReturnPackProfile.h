// A letter with presents for a player who comes back after some days. The longer he was away, the more is in it.
#pragma once

#include <string>
#include <vector>

#include "Game/Activity/BaseActivity.h"
#include "Game/Activity/ReturnTask/Absence.h"
#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Common/Prop/Reward.h"

namespace Game {

struct ReturnPackEntry : DataEntry {
    int Requirement = 0;  // whole days away
    std::vector<Reward> Rewards;
    CLASS(ReturnPackEntry, DataEntry, Requirement, Rewards)
};

class ReturnPackConfig : public DataCollection<ReturnPackEntry> {
public:
    const ReturnPackEntry* GetStageEntry(int daysAway) const;  // the last row that he was away for, or null
    CLASS(ReturnPackConfig, DataCollection<ReturnPackEntry>)
};

class ReturnPackProfile : public BaseActivity, public IMessageReceiver {
public:
    ReturnPackProfile() { ActivityName = "return_pack"; }
    bool ClaimedReward = false;
    int DaysOfLeft = 0;
    int Stage = -1;                // the row that waits for him; -1: none
    std::string ActivityDateTime;  // when he came back, as dates are saved

    void CheckActive(const std::string& scene);
    void CheckReturnPack(int daysAway);
    std::vector<Reward> GetPackRewards() const;
    std::vector<Reward> ClaimPack();     // what was in it; nothing the second time
    bool CheckIsDuringReturned() const;  // for a week

    ActivityStatus GetStatus() const override;
    bool CanAutoOpenWindow() override { return AutoOpenWindow && GetStatus() == ActivityStatus::IsActive; }
    bool CanDisplayMenu() const override { return false; }
    std::vector<std::string> GetAssetLabels() const override { return {"Label_ReturnPack"}; }
    void RegisterMessages() override;
    void RemoveMessages() override;

    CLASS(ReturnPackProfile, BaseActivity, ClaimedReward, DaysOfLeft, Stage, ActivityDateTime)

private:
    Absence _absence;
};

}  // namespace Game
