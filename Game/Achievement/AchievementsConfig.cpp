/*
 * Answers which tiers belong to an achievement, which comes next, and what they are called and
 * pay. Most lookups go through GetAchievementsByCondition, which searches the whole table on each
 * call and sorts what it finds by id; the first and the last tier are the ends of that list. Check
 * holds the table to what the lookups and the counting build on: tiers numbered from 1 without
 * gaps, with rising targets.
 */
#include "Game/Achievement/AchievementsConfig.h"

#include <algorithm>

#include "Game/Achievement/AchievementsManager.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"

namespace Game {

REGISTER_CLASS(AchievementsConfig);

int AchievementsCondition::ShownNum() const {
    // Restaurants are counted in steps of three stars, so a target of 5 reads as 15 to the player.
    // Other targets are shown as they are.
    return AchievementsManager::IsRestaurant(Condition) ? Num * AchievementsManager::StarsThatCountOne : Num;
}

std::string AchievementsEntry::Name() const {
    return StringUtils::GetLocalizedString(TextId) + " " +
           StringUtils::GetLocalizedString(Format("ACHIEVEMENT_NAME_LEVEL_{0}", SerialNumber));
}
std::string AchievementsEntry::Description() const {
    const int condition = CompleteCondition.Condition;
    return AchievementsManager::IsRestaurant(condition)
               ? StringUtils::GetLocalizedString(DesTextId, CompleteCondition.ShownNum(),
                                                 Config<RestaurantConfig>().GetNameByRestaurantId(condition))
               : StringUtils::GetLocalizedString(DesTextId, CompleteCondition.ShownNum());
}
const std::vector<Reward>& AchievementsEntry::Rewards() const {
    // Static, because a reference is returned: it has to outlive the call when there is no bundle.
    static const std::vector<Reward> None;
    const RewardBundleEntry* bundle = Config<RewardBundleConfig>().QueryById(AchievementRewards.ItemId);
    return bundle ? bundle->BundledRewards : None;
}

// The rows point into Entries and are not copies, so they are good only as long as the table keeps
// its entries in place.
AchievementsConfig::Rows AchievementsConfig::GetAchievementsByCondition(int condition) const {
    Rows tiers;
    for (const AchievementsEntry& row : Entries)
        if (row.CompleteCondition.Condition == condition) tiers.push_back(&row);
    std::ranges::sort(tiers, {}, &AchievementsEntry::Id);
    return tiers;
}

std::vector<int> AchievementsConfig::GetAllEnabledAchievementType() const {
    std::vector<int> conditions;
    for (const AchievementsEntry& row : Entries) {
        const int condition = row.CompleteCondition.Condition;
        if (IsShowAchievementsByCondition(condition) && std::ranges::find(conditions, condition) == conditions.end())
            conditions.push_back(condition);
    }
    return conditions;
}

bool AchievementsConfig::IsShowAchievementsByCondition(int condition) const {
    const Rows tiers = GetAchievementsByCondition(condition);
    // The first tier speaks for the whole achievement. Switching it off stops the counting in
    // AddNum, while a later tier that is off changes nothing here.
    return !tiers.empty() && tiers.front()->Flag != AchievementsEntry::Off;
}

int AchievementsConfig::GetMaxIdInSameCondition(int condition) const {
    const Rows tiers = GetAchievementsByCondition(condition);
    return tiers.empty() ? 0 : tiers.back()->Id;
}

const AchievementsEntry* AchievementsConfig::GetNextAchievementById(int id, int condition) const {
    // An id without a row has the number 0, so 0 leads to tier 1, and the id of tier 2 leads to
    // tier 3. Past the last tier no number matches and the answer is null.
    const int next = GetSerialNumberById(id) + 1;
    for (const AchievementsEntry* tier : GetAchievementsByCondition(condition))
        if (tier->SerialNumber == next) return tier;
    return nullptr;
}

int AchievementsConfig::GetSerialNumberById(int id) const {
    const AchievementsEntry* row = QueryById(id);
    return row ? row->SerialNumber : 0;
}

void AchievementsConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("33");
    for (const AchievementsEntry& row : Entries) {
        check.At(row);
        check.Needs<RewardBundleConfig>("AchievementRewards", row.AchievementRewards.ItemId);
        const Rows tiers = GetAchievementsByCondition(row.CompleteCondition.Condition);
        // The row is looked up by its address among its own tiers, so it is sure to be found; its
        // place counts from 0, the SerialNumber from 1.
        const auto tier = static_cast<size_t>(std::ranges::find(tiers, &row) - tiers.begin());
        check.That(row.SerialNumber == static_cast<int>(tier) + 1,
                   "needs the SerialNumber of its place among its tiers");
        // Equal targets fail as well: after a tier of 10 the next needs 11 or more. The first one
        // needs at least 1.
        check.That(row.CompleteCondition.Num > (tier == 0 ? 0 : tiers[tier - 1]->CompleteCondition.Num),
                   "needs a higher target than the tier before");
    }
}

}  // namespace Game
