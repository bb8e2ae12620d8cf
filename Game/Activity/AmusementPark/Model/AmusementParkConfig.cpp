/*
 * Answers questions about the wave challenges from three tables: the events, their waves and their
 * skills. Most lookups start from an event id and give a neutral value such as 0, -1 or an empty
 * list when there is no such row, so callers need no null check of their own. The choice of a
 * restaurant also depends on what the player has unlocked, and the list of downloads follows the
 * same rule, so the two have to change together. Check goes through the rows and reports what the
 * lookups would otherwise cover up with their fallbacks.
 */
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

REGISTER_CLASS(AmusementParkConfig);
REGISTER_CLASS(AmusementParkLevelConfig);
REGISTER_CLASS(AmusementParkSkillConfig);

int AmusementParkConfig::GetEventIdByLevelType(LevelType type) {
    if (type == LevelType::DeliveryChallenge) return SharedConsts::DeliveryChallengeEventId;
    if (type == LevelType::HungerChallenge) return SharedConsts::HungerChallengeEventId;
    return -1;
}
// The reverse of GetEventIdByLevelType. Normal stands for an id that is no challenge, and Check
// relies on that to find unknown rows.
LevelType AmusementParkConfig::GetLevelTypeByEventId(int eventId) {
    if (eventId == SharedConsts::DeliveryChallengeEventId) return LevelType::DeliveryChallenge;
    if (eventId == SharedConsts::HungerChallengeEventId) return LevelType::HungerChallenge;
    return LevelType::Normal;
}

int AmusementParkConfig::GetWaveNumber(int eventId) const {
    const AmusementParkEntry* row = QueryById(eventId);
    return row ? row->WaveNumber : 0;
}
int AmusementParkConfig::GetInitHp(int eventId) const {
    const AmusementParkEntry* row = QueryById(eventId);
    return row ? row->InitialHp : 0;
}
int AmusementParkConfig::GetResurrectValue(int eventId) const {
    const AmusementParkEntry* row = QueryById(eventId);
    return row ? row->ResurrectValue : 0;
}
bool AmusementParkConfig::GetGoldThief(int eventId) const {
    const AmusementParkEntry* row = QueryById(eventId);
    // A 0 in the table gives true, other numbers give false, and so does an unknown event.
    return row && row->GoldThief == 0;
}

// Points into the row itself, so the result is good only as long as the row is. AngelSkillPool
// belongs to no group and can't be reached this way.
const std::vector<AmusementParkEntry::PoolData>* AmusementParkEntry::PoolsOf(SkillGroup group) const {
    switch (group) {
        case SkillGroup::Growth: return &GlobalSkillPool;
        case SkillGroup::Temporary: return &TemporarySkillPool;
        case SkillGroup::Debuff: return &DebuffPool;
        case SkillGroup::ExclusiveProp: return &SuperBoosterPool;
        case SkillGroup::None: return nullptr;
    }
    return nullptr;
}

std::vector<int> AmusementParkConfig::GetSkillPool(int eventId, int poolIndex, SkillGroup group) const {
    const AmusementParkEntry* row = QueryById(eventId);
    const auto* pools = row ? row->PoolsOf(group) : nullptr;
    // An index outside the pools gives an empty list, like an unknown event or the group None.
    if (!pools || poolIndex < 0 || poolIndex >= static_cast<int>(pools->size())) return {};
    return (*pools)[poolIndex].Pool;
}

int AmusementParkConfig::GetShieldByEventId(int eventId) const {
    const AmusementParkEntry* row = QueryById(eventId);
    if (!row) return 0;
    const auto& skills = Config<AmusementParkSkillConfig>();
    // The first shield found in the growth pools decides, also when a later pool holds another
    // with a different limit. A limit of -1 is passed on as it is; 0 means that no shield is
    // offered.
    for (const auto& pool : row->GlobalSkillPool)
        for (int skill : pool.Pool)
            if (skills.GetSkillType(skill) == BuffType::Shield) return skills.GetLimitTimes(skill);
    return 0;
}

std::vector<int> AmusementParkConfig::GetUnlockedRestaurantsId(int eventId) const {
    const AmusementParkEntry* row = QueryById(eventId);
    std::vector<int> unlocked = row ? row->Restaurants : std::vector<int>();
    std::erase_if(unlocked, [](int id) { return !Profile<RestaurantProfile>()->CheckRestaurantUnlock(id); });
    return unlocked;
}

int AmusementParkConfig::GetRestaurantId(int eventId, const std::vector<int>& used) const {
    const AmusementParkEntry* row = QueryById(eventId);
    if (!row || row->Restaurants.empty()) return -1;
    const std::vector<int> unlocked = GetUnlockedRestaurantsId(eventId);
    // A player who has none of them still gets a place to play, whether or not the run has been
    // there.
    if (unlocked.empty()) return row->Restaurants.front();

    std::vector<int> fresh = unlocked;
    std::erase_if(fresh, [&](int id) { return std::ranges::find(used, id) != used.end(); });
    // Once the run has been in each unlocked restaurant, all of them are open to the draw again.
    if (fresh.empty()) fresh = unlocked;
    std::ranges::sort(fresh, std::greater());
    // Sorted from the highest id down, the first two weigh 100 and the rest 50. With four
    // restaurants the chances are 100, 100, 50 and 50 out of 300.
    auto weight = [](size_t place) { return place < 2 ? 100 : 50; };
    int all = 0;
    for (size_t i = 0; i < fresh.size(); ++i) all += weight(i);
    int drawn = Random::Shared().Range(0, all);
    // Takes weights off the draw until it falls below zero. With three restaurants and a draw of
    // 120, 120 - 100 = 20 moves on to the second, and 20 - 100 = -80 stops there. The draw has to
    // be less than the sum, or the walk would leave the list.
    size_t chosen = 0;
    while ((drawn -= weight(chosen)) >= 0) ++chosen;
    return fresh[chosen];
}

// No run leads to the others, so nobody waits for their downloads.
std::vector<std::string> AmusementParkConfig::GetRestaurantsLabel() const {
    std::vector<std::string> labels;
    for (const AmusementParkEntry& park : Entries) {
        std::vector<int> reachable = GetUnlockedRestaurantsId(park.Id);
        // The same fallback as in GetRestaurantId; without it a run could lead to a restaurant
        // whose download nobody asked for.
        if (reachable.empty() && !park.Restaurants.empty()) reachable.push_back(park.Restaurants.front());
        for (int restaurant : reachable) {
            std::string label = HotUpdaterConfigHelper::RestaurantLabel + std::to_string(restaurant);
            // Events may share a restaurant, and its label is wanted once.
            if (std::find(labels.begin(), labels.end(), label) == labels.end()) labels.push_back(std::move(label));
        }
    }
    return labels;
}

std::vector<std::string> AmusementParkConfig::GetAllLabel() const {
    std::vector<std::string> labels = GetRestaurantsLabel();
    labels.push_back("Label_AmusementPark");
    return labels;
}

void AmusementParkConfig::Check(TableCheck& check) const {
    const auto& waves = Config<AmusementParkLevelConfig>();
    for (const AmusementParkEntry& row : Entries) {
        check.At(row);
        check.That(GetLevelTypeByEventId(row.Id) != LevelType::Normal, "is no challenge that the game knows");
        check.Needs<RestaurantConfig>("Restaurants", row.Restaurants);
        check.Needs<AmusementParkSkillConfig>("Debuffs", row.Debuffs);
        check.NeedsItem("ItemId", row.Rewards.ItemId);
        if (row.Rewards.PassRewardId != 0) check.NeedsItem("PassRewardId", row.Rewards.PassRewardId);
        for (SkillGroup group :
             {SkillGroup::Growth, SkillGroup::Temporary, SkillGroup::Debuff, SkillGroup::ExclusiveProp}) {
            // PoolsOf gives null only for None, which isn't in the list above, so a group added
            // there needs a case in PoolsOf first.
            check.That(!row.PoolsOf(group)->empty(), "has nothing to offer as " + EnumName(group));
            for (const auto& pool : *row.PoolsOf(group)) {
                check.Needs<AmusementParkSkillConfig>("Pool", pool.Pool);
                // Skills and weights are matched by their place in the two lists.
                check.That(pool.Pool.size() == pool.Weight.size(), "needs a weight for each skill of a pool");
            }
        }
        const auto& times = row.EventTimes;
        check.That(times.Loop == AmusementParkTimeLoopType::Loop || !times.StartDate.empty(), "needs a StartDate");
        check.That(times.Loop != AmusementParkTimeLoopType::MoreThanOnceAWeek || times.StartDate.size() < 7,
                   "is never open when it lists all seven days: say Loop=Loop");
        for (int restaurant : row.Restaurants)
            for (int wave = 1; wave <= row.WaveNumber; ++wave) {
                const AmusementParkLevelEntry* found = waves.GetLevelEntry(row.Id, restaurant, wave);
                // GetLevelEntry falls back to another row when a wave is missing, so a result
                // alone proves nothing; event, restaurant and wave are compared as well.
                check.That(
                    found && found->EventId == row.Id && found->Region == restaurant && found->WaveData.WaveNum == wave,
                    Format("has no wave {0} in restaurant {1}", wave, restaurant));
            }
    }
}

// Without an exact match it gives the row with the highest Number in the whole table, whatever its
// event or restaurant. Null comes back only from an empty table.
const AmusementParkLevelEntry* AmusementParkLevelConfig::GetLevelEntry(int eventId, int restaurantId, int wave) const {
    const AmusementParkLevelEntry* last = nullptr;
    for (const AmusementParkLevelEntry& row : Entries) {
        if (row.EventId == eventId && row.Region == restaurantId && row.WaveData.WaveNum == wave) return &row;
        if (!last || row.Number > last->Number) last = &row;
    }
    return last;
}

BuffType AmusementParkSkillConfig::GetSkillType(int skillId) const {
    const AmusementParkSkillEntry* row = QueryById(skillId);
    return row ? row->BuffType : BuffType::None;
}
// An unknown skill has a limit of 0, which differs from -1, no limit.
int AmusementParkSkillConfig::GetLimitTimes(int skillId) const {
    const AmusementParkSkillEntry* row = QueryById(skillId);
    return row ? row->LimitTimes : 0;
}

}  // namespace Game
