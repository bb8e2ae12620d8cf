/*
 * Keeps the player's state in the feast and works out what may be opened, played and claimed. The
 * server's event enters through UpdateLocalData, which starts a fresh MiniMapParameter for another
 * feast and otherwise leaves the progress alone. A win moves its region on through AddProgress,
 * and from that progress WaitingGold finds the golden presents that are due. The private Take
 * methods set marks and hand back plain rewards; the public claims pass these to Give, which saves
 * and grants. TakeUncollected is the exception: it saves by itself and leaves the granting to its
 * caller.
 */
#include "Game/MiniMapActivity/MiniMapProfile.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/Guide/GuideManager.h"
#include "Game/MiniMapActivity/FeastLessons.h"
#include "Game/Restaurant/Model/ActivityLevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

REGISTER_CLASS(MiniMapProfile);

static constexpr int FeastLevels = 2;  // their activity in the table of levels
static constexpr int UsualKeys = 4;

static bool Has(const std::vector<int>& numbers, int number) {
    return std::ranges::find(numbers, number) != numbers.end();
}

// In the town

ActivityStatus MiniMapProfile::GetStatus() const {
    // Unavailable without an end time or when the player can't join in. After the end the feast
    // stays reachable for as long as CheckCanClaimReward finds something.
    if (EndTime.empty() || !CanJoinIn()) return ActivityStatus::Unavailable;
    if (GetEndRemainTime() > 0) return ActivityStatus::IsActive;
    return CheckCanClaimReward() ? ActivityStatus::SettledAndWaitReceiveRewards : ActivityStatus::Unavailable;
}

bool MiniMapProfile::CheckIsActive() const {
    return EventConfig && GetStatus() != ActivityStatus::Unavailable;
}

bool MiniMapProfile::CheckIsNeedShowDecoration() const {
    return EventName == "Halloween";
}

bool MiniMapProfile::CanAutoOpenWindow() {
    return EventParameters.PassedLevel != -1 && GetStatus() != ActivityStatus::Unavailable;
}

bool MiniMapProfile::CanAutoOpenMainWindowByResBack() const {
    const LevelInfo& last = ChosenLevel();
    return EventParameters.PassedLevel != -1 && GetStatus() == ActivityStatus::IsActive &&
           last.LevelType == LevelType::Activity && last.CheckIsMiniMap();
}

bool MiniMapProfile::CanAutoOpenWelcomeWindow() const {
    // The main window sets the tag as it is initialized, so the invitation is for those who
    // haven't been there. UpdateLocalData resets tag and lesson for another feast, after which it
    // can come again.
    return !EventParameters.WelcomeTag && GetStatus() != ActivityStatus::Unavailable &&
           Guides().CheckGuideComplete(Lessons::FeastEntry) && IsAssetExists();
}

void MiniMapProfile::OnClick(Handle<SideMenuButton>) {
    if (!UIWindowHelper::CheckAssetIsLackAndDownload(GetAssetLabels()))
        UIWindowHelper::OpenActivityWindow(GetActivityName()).Detach();
}

std::string MiniMapProfile::ShowBubbleText() const {
    return StringUtils::GetLocalizedString("BUTTON_CLAIM");
}

std::vector<std::string> MiniMapProfile::GetAssetLabels() const {
    // One label for the map in general, one for the feast's theme and one for each region's
    // restaurant: region 3 gives Label_Restaurant_35003.
    std::vector<std::string> labels{"Label_MiniMap", "MiniMap_" + EventName};
    for (const EventRegion& region : EventParameters.RegionInfo)
        labels.push_back(Format("Label_Restaurant_{0}", RestaurantOf(region.RegionId)));
    return labels;
}

// The event server's record

static MiniMapParameter BeginningOf(const MiniMapConfig& config, const InGameEvent& event) {
    // The number of boxes is copied here and stays for the run, even if a later config brings more
    // or fewer KeyRewards.
    MiniMapParameter state{.GiftBoxNum = static_cast<int>(config.KeyRewards.size())};
    // A restaurant without a time of its own is open as long as the event.
    auto time = [](DateTime own, int64_t ofEvent) {
        return DateTimeUtils::ToUnifiedString(own == DateTime() ? TimeKit::GetDateTime(ofEvent) : own);
    };
    for (const FoodFestivalRestaurants& restaurant : config.Restaurants) {
        EventRegion region{.RegionId = restaurant.RestaurantId,
                           .OpeningTime = time(restaurant.StartTime, event.StartTime),
                           .CloseTime = time(restaurant.EndTime, event.EndTime)};
        for (const LevelRewards& step : restaurant.Rewards)
            for (const Reward& reward : step.PremiumRewards)
                if (Config<ClothingConfig>().CheckIsClothing(reward.Id)) region.ClothingRewards.push_back(reward.Id);
        state.RegionInfo.push_back(std::move(region));
    }
    return state;
}

void MiniMapProfile::UpdateLocalData(const InGameEvent& event) {
    auto config = std::make_shared<MiniMapConfig>(event.ConvertConfig<MiniMapConfig>());
    // A changed calendar can turn a run that has begun into another feast.
    const bool isNew = event.EventId != EventId || event.EventName != EventName;
    MiniMapParameter beginning = isNew ? BeginningOf(*config, event) : MiniMapParameter();
    // TakeUncollected reads EventConfig and EventParameters, so what is left of the old run has to
    // be collected before the lines below replace both.
    if (isNew) KeepUncollected();
    ServerActivity::UpdateLocalData(event);
    // This also happens in a run that goes on, where RegionInfo stays as it was. A restaurant that
    // joins the config then has no record, so FindRegion answers null and GetRegionState answers
    // Closed while the event lasts.
    EventConfig = config;
    RequirementToJoin = config->Requirement;
    if (isNew) {
        EventParameters = std::move(beginning);
        EventName = event.EventName;
        for (int lesson : {Lessons::FeastEntry, Lessons::FeastLadder, Lessons::FeastMap, Lessons::FeastClothes})
            Guides().ResetAGuide(lesson);
    }
    SaveToCache();
}

// Regions

std::vector<int> MiniMapProfile::GetFestivalRestaurants() const {
    std::vector<int> regions;
    if (EventConfig)
        for (const FoodFestivalRestaurants& restaurant : EventConfig->Restaurants)
            regions.push_back(restaurant.RestaurantId);
    return regions;
}

const EventRegion* MiniMapProfile::FindRegion(int region) const {
    auto found = std::ranges::find(EventParameters.RegionInfo, region, &EventRegion::RegionId);
    return found == EventParameters.RegionInfo.end() ? nullptr : &*found;
}
EventRegion* MiniMapProfile::Region(int region) {
    // This object isn't const here, so the cast only gives back the write access that FindRegion
    // hides. The pointer holds until RegionInfo is replaced.
    return const_cast<EventRegion*>(FindRegion(region));
}

int MiniMapProfile::IndexOfRegion(int region) const {
    const std::vector<int> all = GetFestivalRestaurants();
    auto found = std::ranges::find(all, region);
    return found == all.end() ? 1 : static_cast<int>(found - all.begin()) + 1;
}

int MiniMapProfile::GetProgress(int region) const {
    const EventRegion* found = FindRegion(region);
    return found ? found->RegionProgress : 0;
}

RegionState MiniMapProfile::GetRegionState(int region) const {
    // The end is tested first and outweighs the rest: after it, even a number without a record
    // answers WaitClaim.
    if (GetEndRemainTime() <= 0) return RegionState::WaitClaim;
    return FindRegion(region) ? RegionState::Opening : RegionState::Closed;
}

// Levels

std::vector<const LevelEntry*> MiniMapProfile::LevelsOf(int region) {
    return Config<ActivityLevelConfig>().GetRegionLevelsByActivityId(region, FeastLevels);
}

LevelState MiniMapProfile::GetLevelState(int region, int level) const {
    const int progress = GetProgress(region);
    // With progress 3, levels up to 3 are passed, 4 is current and 5 is locked. Once a ladder is
    // finished, none of its levels is current.
    return level <= progress ? LevelState::Passed : level == progress + 1 ? LevelState::Current : LevelState::Locked;
}

void MiniMapProfile::AddProgress(int region) {
    EventRegion* found = Region(region);
    if (!found) return;
    // Both numbers move together: from progress 3 a win makes progress 4 and PlayAnimLevel 5. That
    // is why TakeGrowth compares with level + 1.
    found->PlayAnimLevel = ++found->RegionProgress + 1;
    SaveToCache();
}

void MiniMapProfile::SetPassedLevel(int levelId) {
    EventParameters.PassedLevel = levelId;
    SaveToCache();
}

void MiniMapProfile::SetWelcomeTag() {
    EventParameters.WelcomeTag = true;
    SaveToCache();
}

int MiniMapProfile::CompletedRegions() const {
    return static_cast<int>(std::ranges::count_if(EventParameters.RegionInfo, [](const EventRegion& region) {
        const int levels = LevelCount(region.RegionId);
        // Without the first test a region that has no levels in the table would count as won,
        // since 0 >= 0.
        return levels > 0 && region.RegionProgress >= levels;
    }));
}

bool MiniMapProfile::TakeTable() {
    if (EventParameters.HasSeenTable || KeyCount() == 0 || CompletedRegions() < KeyCount()) return false;
    EventParameters.HasSeenTable = true;
    SaveToCache();
    return true;
}

// Presents

const LevelRewards* MiniMapProfile::RewardsAt(int region, int level) const {
    // Null when there is no config, no such restaurant or nothing at that step. The pointer leads
    // into EventConfig, so it must not be kept beyond a change of the config.
    if (!EventConfig) return nullptr;
    auto restaurant = std::ranges::find(EventConfig->Restaurants, region, &FoodFestivalRestaurants::RestaurantId);
    if (restaurant == EventConfig->Restaurants.end()) return nullptr;
    auto step = std::ranges::find(restaurant->Rewards, level, &LevelRewards::Level);
    return step == restaurant->Rewards.end() ? nullptr : &*step;
}

// Points of the season are worth nothing while there is no season.
static std::vector<Reward> Usable(std::vector<Reward> rewards) {
    // This also bears on what can be claimed. A reached step that holds nothing but season points
    // comes out empty, so WaitingGold passes over it and leaves it unmarked; it starts to wait
    // once a season is active.
    if (!Profile<BattlePassProfile>()->CheckIsActiveStatus(true))
        std::erase_if(rewards, [](const Reward& reward) { return reward.Id == CurrencyConfig::SeasonPassPoints; });
    return rewards;
}

std::vector<Reward> MiniMapProfile::GetFreeRewards(int region, int level) const {
    const LevelRewards* step = RewardsAt(region, level);
    return step ? Usable(step->FreeRewards) : std::vector<Reward>();
}
std::vector<Reward> MiniMapProfile::GetGoldRewards(int region, int level) const {
    const LevelRewards* step = RewardsAt(region, level);
    return step ? Usable(step->PremiumRewards) : std::vector<Reward>();
}

std::vector<int> MiniMapProfile::WaitingGold(const EventRegion& region) const {
    std::vector<int> levels;
    // Counts from step 0 up to and including the progress. With progress 3, gold at 0, 2, 3 and 5
    // and claims {0, 2}, the answer is {3}, because 5 hasn't been reached.
    for (int level = 0; level <= region.RegionProgress; ++level)
        if (!Has(region.ClaimedRewards, level) && !GetGoldRewards(region.RegionId, level).empty())
            levels.push_back(level);
    return levels;
}

LevelRewardState MiniMapProfile::GetGoldState(int region, int level) const {
    const EventRegion* found = FindRegion(region);
    if (found && Has(found->ClaimedRewards, level)) return LevelRewardState::Claimed;
    return found && Has(WaitingGold(*found), level) ? LevelRewardState::WaitClaim : LevelRewardState::Locked;
}

bool MiniMapProfile::CheckHaveReward(int region) const {
    const EventRegion* found = FindRegion(region);
    return found && !WaitingGold(*found).empty();
}

bool MiniMapProfile::CheckCanClaimReward() const {
    if (!EventConfig) return false;
    const auto claimed = static_cast<int>(EventParameters.HasClaimedGift.size());
    // With four regions the sum comes down to GiftBoxNum: 4 + 3 - 4 = 3, so something waits until
    // three boxes have been claimed.
    return claimed < KeyCount() + EventParameters.GiftBoxNum - UsualKeys ||
           std::ranges::any_of(EventParameters.RegionInfo,
                               [this](const EventRegion& region) { return !WaitingGold(region).empty(); });
}

Granted MiniMapProfile::Give(const std::vector<Reward>& rewards, const std::string& channel) {
    // Callers set their marks while they work out the rewards for this call, so the marks are
    // saved before anything is granted, and an interruption in between doesn't leave presents that
    // are paid but unmarked. Saving also comes before the test for empty rewards, because a mark
    // counts even when its step holds nothing.
    SaveToCache();
    return rewards.empty() ? Granted() : RewardHelper::Grant(rewards, channel);
}

std::vector<Reward> MiniMapProfile::TakeGold(EventRegion& region, int level) {
    // Nothing is checked here. Callers must know from WaitingGold or GetGoldState that the step is
    // due, or it would be marked and handed out again.
    region.ClaimedRewards.push_back(level);
    return GetGoldRewards(region.RegionId, level);
}

static void Append(std::vector<Reward>& all, std::vector<Reward> more) {
    all.insert(all.end(), more.begin(), more.end());
}

std::optional<Granted> MiniMapProfile::TakeGrowth(int region, int level, const std::string& channel) {
    EventRegion* found = Region(region);
    // No value means that nothing is left to grow, while an empty Granted means that the step did
    // grow but held no free presents. With PlayAnimLevel 5, level 4 matches, and the reset to -1
    // makes it match just once.
    if (!found || found->PlayAnimLevel == -1 || found->PlayAnimLevel != level + 1) return {};
    found->PlayAnimLevel = -1;
    return Give(GetFreeRewards(region, level), channel);
}

Granted MiniMapProfile::TakeFirstRewards(int region, const std::string& channel) {
    EventRegion* found = Region(region);
    if (!found || found->FristRewardTag) return {};
    found->FristRewardTag = true;
    return Give(GetFreeRewards(region, 0), channel);
}

Granted MiniMapProfile::ClaimGold(int region, int level, const std::string& channel) {
    EventRegion* found = Region(region);
    if (!found || GetGoldState(region, level) != LevelRewardState::WaitClaim) return {};
    return Give(TakeGold(*found, level), channel);
}

Granted MiniMapProfile::ClaimAllGold(int region, const std::string& channel) {
    EventRegion* found = Region(region);
    if (!found) return {};
    std::vector<Reward> all;
    // WaitingGold answers with a list of its own, so TakeGold can add to ClaimedRewards while this
    // loop runs.
    for (int level : WaitingGold(*found)) Append(all, TakeGold(*found, level));
    return Give(all, channel);
}

// With what the last level won before the end, whose step nobody will see growing any more.
std::vector<Reward> MiniMapProfile::TakeWhatIsLeft(EventRegion& region) {
    std::vector<Reward> all;
    for (int level : WaitingGold(region)) Append(all, TakeGold(region, level));
    // PlayAnimLevel is one ahead of the level that was won, so 5 leads to the free presents of
    // level 4. The exchange clears it, and TakeGrowth can't give them again.
    if (int next = std::exchange(region.PlayAnimLevel, -1); next != -1)
        Append(all, GetFreeRewards(region.RegionId, next - 1));
    region.FristRewardTag = true;
    return all;
}

Granted MiniMapProfile::ClaimWhatIsLeft(int region, const std::string& channel) {
    EventRegion* found = Region(region);
    return found ? Give(TakeWhatIsLeft(*found), channel) : Granted();
}

bool MiniMapProfile::HasCome() const {
    return EventParameters.WelcomeTag || std::ranges::any_of(EventParameters.RegionInfo, [](const EventRegion& region) {
               return region.RegionProgress > 0;
           });
}

// The first presents and the boxes welcome whoever comes: nobody else has earned them.
std::vector<Reward> MiniMapProfile::TakeUncollected() {
    if (!EventConfig || !HasCome()) return {};
    std::vector<Reward> all;
    for (EventRegion& region : EventParameters.RegionInfo) Append(all, TakeWhatIsLeft(region));
    for (int gift = 0; gift < std::ssize(EventConfig->KeyRewards); ++gift) Append(all, TakeKeyGift(gift));
    // Give isn't involved here, so the marks set above need a save of their own.
    SaveToCache();
    return all;
}

// Boxes for keys

bool MiniMapProfile::KeyCollectGiftHasClaimed(int gift) const {
    return Has(EventParameters.HasClaimedGift, gift);
}

std::vector<Reward> MiniMapProfile::TakeKeyGift(int gift) {
    // Each index from 0 to the number of boxes less one passes a single time. With three boxes, -1
    // and 3 give nothing and leave no mark, which keeps HasClaimedGift a true count of opened
    // boxes.
    if (!EventConfig || KeyCollectGiftHasClaimed(gift) || gift < 0 || gift >= std::ssize(EventConfig->KeyRewards))
        return {};
    EventParameters.HasClaimedGift.push_back(gift);
    return EventConfig->KeyRewards[static_cast<size_t>(gift)];
}
Granted MiniMapProfile::ClaimKeyGift(int gift, const std::string& channel) {
    return Give(TakeKeyGift(gift), channel);
}

}  // namespace Game
