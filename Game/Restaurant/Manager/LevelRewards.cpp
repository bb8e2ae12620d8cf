/*
 * Turns a won level into saved progress, coins and a list of further rewards. SettleWin picks the
 * way by the level's rules: levels with stars are settled apart, while others may be drawn levels,
 * event levels or both. Coins are paid during settling, but the rewards are only returned, and
 * nothing is granted until they are passed to GrantRewards. The LevelManager carries the input,
 * such as scores and statistics, and also receives the coin counts.
 */
#include "Game/Restaurant/Manager/LevelRewards.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/Restaurant/LevelGoalMessages.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/ExtraLevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/WorldMap/CityProfile.h"

namespace Game {

static const std::string Channel = "GameWinWindow";  // where the statistics look for what levels pay

static void AddPetCoins(const LevelStatistics& statistics) {
    const auto& skills = statistics.GetReservePetSkills();
    auto skill = skills.find(PetSkillType::GetCoinWhenGameWin);
    if (skill != skills.end() && !skill->second.empty())
        Messages().DispatchMessage(MessageKey::LevelManager_GetExtraGolds, static_cast<int>(skill->second[0]));
}

// The count is stored even when it is 0, but the player's currency is touched only for a positive
// amount.
static void PayCoins(LevelManager& level, int coins) {
    level.CoinRewardCount = coins;
    if (coins > 0) Profile<CurrencyProfile>()->AddCityCoin(coins, Channel);
}

// Coins come with the first win, and again with organic food.
static std::vector<Reward> SettleLevelWithStars(LevelManager& level) {
    const LevelInfo& info = *level.LevelInfo();
    const LevelStatistics& statistics = *level.LevelStatistics;
    std::vector<Reward> rewards;
    // Rewards are asked for only when the score beats the earlier best, and then for the step
    // between the two: with a best of 1 and a score of 3, the query runs from 1 to 3. An equal or
    // lower score leaves the list empty.
    if (level.HistoryLevelScore < level.LevelScore)
        rewards = Config<LevelConfig>().GetRewardById(info.LevelId(), level.HistoryLevelScore, level.LevelScore);
    Profile<RestaurantProfile>()->UpdatePassedLevel(info.LevelId(), level.LevelScore, level.LevelGoalReached(),
                                                    statistics.CurCombo);
    // Sent before the golds are summed, so that what a listener adds to the statistics still
    // counts.
    AddPetCoins(statistics);
    level.CoinRewardCountToShow = statistics.SumGolds();
    bool paysCoins = level.HistoryLevelScore <= 0 || info.LevelBuffs.CheckBuffEnable(EffectType::OrganicFood);
    // The count to show stays at the full sum even when a repeated win pays 0.
    PayCoins(level, paysCoins ? level.CoinRewardCountToShow : 0);
    return rewards;
}

// It pays a part of the coins, more of them while something can be upgraded with what the player has.
static void SettleDrawnLevel(LevelManager& level) {
    const LevelStatistics& statistics = *level.LevelStatistics;
    const auto& levels = Config<ExtraLevelConfig>();
    int id = level.LevelInfo()->LevelId(), region = level.LevelInfo()->Region(), city = levels.GetCityId(id);
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    int64_t coins = Profile<CurrencyProfile>()->GetCurrencyNumById(Config<CurrencyConfig>().CurrentCityCoin());

    // Only a win at the region's current difficulty limit is reported as progress, and this
    // happens before the next level is drawn.
    if (levels.GetDiffControl(id) == progress->GetRestaurantEntryByRegionId(region)->CurDiffLimit)
        progress->OnExtraLevelWin(region);
    Profile<CityProfile>()->SetLastPlayExtraTimeOfCity(city);
    progress->ReRandomExtraLevel(region);
    AddPetCoins(statistics);
    // The balance was read before this level pays, so its own coins don't affect the answer. It is
    // capped because the check takes an int while the balance has 64 bits.
    bool canUpgrade = progress->CheckAnyDeviceOrIngredientCanUpgradeOnCity(
        city, static_cast<int>(std::min<int64_t>(coins, std::numeric_limits<int>::max())));
    float percent = std::max(0.0f, levels.GetGoldTimes(id, canUpgrade));
    // The percentage applies to CurGolds alone, and ExtraGolds are added in full. With 33 percent,
    // 50 CurGolds and 5 ExtraGolds, 16.5 is cut to 16 and the level pays 21.
    level.CoinRewardCountToShow = statistics.ExtraGolds + static_cast<int>(percent * statistics.CurGolds / 100);
    PayCoins(level, level.CoinRewardCountToShow);
}

std::vector<Reward> SettleWin(LevelManager& level) {
    const LevelRules& rules = level.Rules();
    // This returns early, so EventRewards is not consulted for a level with stars. A drawn level
    // goes on to it after its coins are paid.
    if (rules.HasStars) return SettleLevelWithStars(level);
    if (rules.IsDrawnForPlayer) SettleDrawnLevel(level);
    return rules.EventRewards ? rules.EventRewards() : std::vector<Reward>();
}

Granted GrantRewards(std::vector<Reward> rewards) {
    std::ranges::stable_sort(rewards, {}, &Reward::Id);  // the order in which the window shows each kind
    Granted granted = RewardHelper::Grant(rewards, Channel);
    Profile<RestaurantProfile>()->SetNewKeyCount(granted.AmountOf(CurrencyConfig::RestaurantKey));
    return granted;
}

}  // namespace Game
