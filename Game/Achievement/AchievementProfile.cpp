/*
 * Keeps one record for each condition and decides when a tier is reached and when it is claimed.
 * The message handlers at the end count through AchievementsManager instead of calling AddNum
 * directly, because the manager also queues newly reached tiers for announcement. Claiming climbs
 * the tiers one by one: ClaimedMaxId tells which comes next, and Reached whether it may be taken
 * yet.
 */
#include "Game/Achievement/AchievementProfile.h"

#include <algorithm>

#include "Game/Achievement/AchievementsConfig.h"
#include "Game/Achievement/AchievementsManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyDisplayMessages.h"

namespace Game {

REGISTER_CLASS(AchievementProfile);
REGISTER(UncountedProfile{AchievementProfile::SimpleName});

using RecordRef = std::shared_ptr<AchievementRecord>;

RecordRef AchievementProfile::Find(int condition) const {
    auto found = std::ranges::find(Achievements, condition, [](const RecordRef& record) { return record->Condition; });
    return found == Achievements.end() ? nullptr : *found;
}
RecordRef AchievementProfile::GetOrCreateByType(int condition) {
    if (RecordRef record = Find(condition)) return record;
    Achievements.push_back(std::make_shared<AchievementRecord>(AchievementRecord{.Condition = condition}));
    return Achievements.back();
}
int AchievementProfile::GetNum(int condition) const {
    RecordRef record = Find(condition);
    return record ? record->Num : 0;
}
int AchievementProfile::GetClaimedIdByCondition(int condition) const {
    RecordRef record = Find(condition);
    return record ? record->ClaimedMaxId : 0;
}

// Nothing counts beyond the last tier, nor once that is claimed.
void AchievementProfile::AddNum(int condition, int value, bool isAdd) {
    const AchievementsConfig& table = Config<AchievementsConfig>();
    if (!table.IsShowAchievementsByCondition(condition)) return;
    RecordRef record = GetOrCreateByType(condition);
    const AchievementsEntry* top = table.QueryById(table.GetMaxIdInSameCondition(condition));
    if (!top || record->ClaimedMaxId == top->Id) return;
    // Added in 64 bits, so a large sum can't overflow before it is cut to the last tier's target.
    // With a target of 100 and 95 counted, adding 10 leaves 100.
    const int64_t num = isAdd ? int64_t{record->Num} + value : value;
    record->Num = static_cast<int>(std::min<int64_t>(num, top->CompleteCondition.Num));
    // Reached is the greater of the new Num and the old Best, so Best can rise here but not fall.
    // A streak of 5 that is set to 0 keeps a Best of 5.
    record->Best = record->Reached();
    SaveToCache();
}

// Claiming

static const AchievementsEntry* NextReachedTier(const AchievementRecord& record) {
    // With nothing claimed ClaimedMaxId is 0, which leads to the first tier. The target is
    // compared with Reached, not Num, so a broken streak doesn't take back a tier that is still to
    // be claimed.
    const AchievementsEntry* next =
        Config<AchievementsConfig>().GetNextAchievementById(record.ClaimedMaxId, record.Condition);
    return next && record.Reached() >= next->CompleteCondition.Num ? next : nullptr;
}

// The id must be that of the very next tier, so no tier can be skipped. A second call with the
// same id answers false, as the next tier is a later one by then. The rewards are left to the
// caller.
bool AchievementProfile::RecordClaim(int condition, int id) {
    RecordRef record = Find(condition);
    const AchievementsEntry* tier = record ? NextReachedTier(*record) : nullptr;
    if (!tier || tier->Id != id) return false;
    record->ClaimedMaxId = id;
    SaveToCache();
    return true;
}

std::vector<Reward> AchievementProfile::RecordAllClaims() {
    std::vector<Reward> rewards;
    // Each turn moves ClaimedMaxId one tier up, which ends the loop at the first tier that isn't
    // reached. With targets of 10, 50 and 100 and 60 reached, two tiers are claimed. Their rewards
    // are appended one after the other, without adding up equal ones.
    for (const RecordRef& record : Achievements)
        while (const AchievementsEntry* tier = NextReachedTier(*record)) {
            record->ClaimedMaxId = tier->Id;
            std::ranges::copy(tier->Rewards(), std::back_inserter(rewards));
        }
    if (!rewards.empty()) SaveToCache();
    return rewards;
}

int AchievementProfile::CountClaimable() const {
    int tiers = 0;
    for (const RecordRef& one : Achievements) {
        // Claims on a copy of the record, so the same steps as in RecordAllClaims can be counted
        // without changing the profile.
        AchievementRecord record = *one;
        for (; const AchievementsEntry* tier = NextReachedTier(record); ++tiers) record.ClaimedMaxId = tier->Id;
    }
    return tiers;
}

int AchievementProfile::GetCompleteNumOfAchievements() const {
    int tiers = 0;
    // Tiers are numbered from 1 and claimed in order, so the number of the last claimed one is
    // also how many were claimed: 3 for the third tier, 0 when there is none.
    for (const RecordRef& record : Achievements)
        tiers += Config<AchievementsConfig>().GetSerialNumberById(record->ClaimedMaxId);
    return tiers;
}

void AchievementProfile::FinishedAll() {
    // Adding every tier's target brings the sum to the highest one at least, and AddNum cuts off
    // the rest. Targets of 10 and 50 give 10 first, then 60, kept as 50.
    for (const AchievementsEntry& tier : Config<AchievementsConfig>().AllEntries())
        if (tier.Flag != AchievementsEntry::Off)
            AddNum(tier.CompleteCondition.Condition, tier.CompleteCondition.Num, true);
}

void AchievementProfile::SetLastUploadPlayerAchievementCount(int count) {
    if (LastUploadPlayerAchievementCount == count) return;
    LastUploadPlayerAchievementCount = count;
    SaveToCache();
}

// Counting

void AchievementProfile::RegisterMessages() {
    Messages().RegisterMessage(MessageKey::LevelManager_LevelComplete, this,
                               &AchievementProfile::RecordLevelAchievement);
    Messages().RegisterMessage(MessageKey::UserResources_CurrencyChange, this, &AchievementProfile::OnCurrencyChanged);
}
void AchievementProfile::RemoveMessages() {
    Messages().RemoveMessage(this);
}

void AchievementProfile::OnCurrencyChanged(CurrencyType currency, int num, bool) {
    // Numbers below 1 are passed over, so what a collector has gathered can't shrink here.
    if (num < 1) return;
    AchievementsManager& achievements = AchievementsManager::Instance();
    if (currency == CurrencyType::CityCoin) achievements.RecordNum(AchievementType::CoinCollector, num);
    if (currency == CurrencyType::Gem) achievements.RecordNum(AchievementType::GemCollector, num);
}

void AchievementProfile::RecordLevelAchievement(const std::shared_ptr<LevelStatistics>& reached,
                                                const std::shared_ptr<LevelInfo>& level) {
    using enum AchievementType;
    AchievementsManager& achievements = AchievementsManager::Instance();
    // These four count for a lost level as well; everything after the check of the result needs a
    // win.
    achievements.RecordNum(MasterOfFood, reached->CurDishCount);
    achievements.RecordNum(LikeCollector, reached->CurLikeCount);
    achievements.RecordNum(SpecialistOfCombo, reached->CurRecordCombo);
    achievements.RecordNum(ServiceSpecialist, reached->CurServerCustomerCount);
    // A wave challenge tells of its end also when it was lost.
    if (level->GameResult != GameResult::Win) return achievements.SetNum(SuperStarChef, 0);
    achievements.RecordNum(LevelMaster, 1);
    achievements.RecordNum(SuperStarChef, 1);
    // Each of these four asks for a level in which its statistic stayed at 0.
    if (reached->UsePropItem < 1) achievements.RecordNum(Conqueror, 1);
    if (reached->CurLostCustomerCount < 1) achievements.RecordNum(MasterOfSincerity, 1);
    if (reached->ThrowCount < 1) achievements.RecordNum(MasterOfFrugality, 1);
    if (reached->BurntCount < 1) achievements.RecordNum(MasterOfCooking, 1);
    const int restaurant = AchievementsManager::StarsOfRestaurant(level->Region());
    // Set from the restaurant's total instead of added to, so winning the same level again doesn't
    // count its stars twice. The division drops the remainder: 8 stars count as 2.
    achievements.SetNum(restaurant, AchievementsManager::StarsFor(restaurant) / AchievementsManager::StarsThatCountOne);
}

}  // namespace Game
