// The feast map: a timed event whose kitchens, called regions, each have a ladder of levels. Some steps of a ladder
// hold presents: free ones, which come when the step has been seen growing, and golden ones, which the player takes. He
// has every region's key, so all of it is open to everybody for as long as the event lasts.
//
// Whatever gives something marks and grants it in one step, before anybody waits, and answers what to show.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Game/Activity/BaseActivity.h"
#include "Game/Server/DataModels/SeasonalEvents.h"

namespace Game {

class Granted;
struct LevelEntry;

ENUM(RegionState, Opening, Closed, Waiting, WaitClaim)  // WaitClaim: the event is over
ENUM(LevelState, Locked, Current, Passed)
ENUM(LevelRewardState, Locked, Claimed, WaitClaim)

struct EventRegion {
    int RegionId = 0;
    std::string OpeningTime;
    std::string CloseTime;
    int RegionProgress = 0;           // levels passed
    std::vector<int> ClaimedRewards;  // steps whose golden presents were taken
    int PlayAnimLevel = -1;           // the step after the one that was won and hasn't been seen growing
    bool FristRewardTag = false;      // the presents before the first level were given
    std::vector<int> ClothingRewards;
    RECORD(EventRegion, RegionId, OpeningTime, CloseTime, RegionProgress, ClaimedRewards, PlayAnimLevel, FristRewardTag,
           ClothingRewards)
};

struct MiniMapParameter {
    std::vector<EventRegion> RegionInfo;  // in the order of the event's restaurants
    std::vector<int> HasClaimedGift;      // places in the event's KeyRewards
    int GiftBoxNum = 0;
    int PassedLevel = -1;  // from which the player comes back
    bool WelcomeTag = false;
    bool HasSeenTable = false;  // with which everything is won
    RECORD(MiniMapParameter, RegionInfo, HasClaimedGift, GiftBoxNum, PassedLevel, WelcomeTag, HasSeenTable)
};

class MiniMapProfile : public ServerActivity {
public:
    std::shared_ptr<MiniMapConfig> EventConfig;  // none until the server has sent it
    MiniMapParameter EventParameters;

    MiniMapProfile() { ActivityName = "food_festival"; }

    // In the town
    ActivityStatus GetStatus() const override;
    bool CheckIsActive() const;
    bool CheckIsNeedShowDecoration() const;  // buttons and levels are dressed up for it
    bool CanAutoOpenWindow() override;       // the player has come back from one of its levels
    bool CanAutoOpenMainWindowByResBack() const;
    bool CanAutoOpenWelcomeWindow() const;
    void OnClick(Handle<SideMenuButton> entry) override;
    std::string GetMenuIconName() const override { return ActivityName + "_" + EventName; }
    bool BubbleEnabled() const override { return CheckCanClaimReward(); }
    std::string ShowBubbleText() const override;
    std::string ShowBubbleIconUrl() const override { return {}; }
    std::vector<std::string> GetAssetLabels() const override;

    // Regions
    static constexpr int RestaurantOf(int region) { return 35000 + region; }
    std::vector<int> GetFestivalRestaurants() const;
    const EventRegion* FindRegion(int region) const;  // null when the event has none of that number
    int IndexOfRegion(int region) const;              // from 1; 1 for any other too
    int GetProgress(int region) const;
    RegionState GetRegionState(int region) const;
    bool CheckIsVip(int region) const { return FindRegion(region); }

    // Levels, by their number in the region's ladder from 1 on; 0 is the step before them
    static std::vector<const LevelEntry*> LevelsOf(int region);
    static int LevelCount(int region) { return static_cast<int>(LevelsOf(region).size()); }
    LevelState GetLevelState(int region, int level) const;
    void AddProgress(int region);  // a level of that region was won
    void SetPassedLevel(int levelId);
    void SetWelcomeTag();
    int CompletedRegions() const;
    bool TakeTable();  // once, when all levels are won

    // Presents on the ladder
    bool CheckIsRewardLevel(int region, int level) const { return RewardsAt(region, level); }
    std::vector<Reward> GetFreeRewards(int region, int level) const;
    std::vector<Reward> GetGoldRewards(int region, int level) const;
    LevelRewardState GetGoldState(int region, int level) const;
    bool CheckHaveReward(int region) const;  // golden ones that wait
    bool CheckCanClaimReward() const;        // something waits anywhere
    // Of the level that was won last; nothing when it has been seen growing already.
    std::optional<Granted> TakeGrowth(int region, int level, const std::string& channel);
    Granted TakeFirstRewards(int region, const std::string& channel);
    Granted ClaimGold(int region, int level, const std::string& channel);
    Granted ClaimAllGold(int region, const std::string& channel);
    Granted ClaimWhatIsLeft(int region, const std::string& channel);  // after the event
    std::vector<Reward> TakeUncollected() override;                   // of all regions, and the boxes
    bool PaysItself() const override { return true; }                 // its map has a button for it

    // Boxes for keys
    int KeyCount() const { return static_cast<int>(EventParameters.RegionInfo.size()); }
    bool KeyCollectGiftHasClaimed(int gift) const;
    Granted ClaimKeyGift(int gift, const std::string& channel);

protected:
    void UpdateLocalData(const InGameEvent& event) override;

    CLASS(MiniMapProfile, ServerActivity, EventConfig, EventParameters)

private:
    bool HasCome() const;
    EventRegion* Region(int region);
    const LevelRewards* RewardsAt(int region, int level) const;
    std::vector<Reward> TakeGold(EventRegion& region, int level);
    std::vector<int> WaitingGold(const EventRegion& region) const;
    std::vector<Reward> TakeWhatIsLeft(EventRegion& region);
    std::vector<Reward> TakeKeyGift(int gift);
    Granted Give(const std::vector<Reward>& rewards, const std::string& channel);
};

}  // namespace Game
