/*
 * Finds the icon and the sentence for a level's goal. Names are built from the goal or a coin's
 * id, and Url turns a name into an atlas address.
 */
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/UI/Common/GoalIcons.h"

#include <algorithm>
#include <cctype>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game::GoalIcons {

std::string NameOf(const LevelInfo& level) {
    return level.LevelGoal() == LevelGoal::Gold ? CoinOf(level) : "Goal_" + EnumName(level.LevelGoal());
}

std::string CoinOf(const LevelInfo& level) {
    const auto& currencies = Config<CurrencyConfig>();
    // The town's coin needs the level's entry for its city; without one the current city's coin is
    // used. A coin with id 7 gives "Goal_7".
    bool isOfTown = level.Rules().FollowsTown && level.LevelEntry();
    return "Goal_" + std::to_string(isOfTown ? currencies.GetCityCoinId(level.LevelEntry()->CityId)
                                             : currencies.CurrentCityCoin());
}

std::string UrlOf(const LevelInfo& level) {
    return Url(NameOf(level));
}

std::string Url(std::string_view name) {
    // The prefix picks the folder: "Goal_7" is looked up in GoalIcon, a "Limit_" name in
    // LimitIcon.
    std::string folder = name.starts_with("Limit_") ? "LimitIcon/" : "GoalIcon/";
    return "atlas://Assets/Game/Restaurants/Common/Textures/" + folder + std::string(name) + ".png";
}

std::string SentenceOf(const LevelInfo& level) {
    std::string kind = EnumName(level.LevelGoal());
    // The text keys are in capitals, so Gold becomes LEVEL_GOAL_GOLD. The letter is unsigned
    // because toupper is undefined for negative values.
    std::ranges::transform(kind, kind.begin(), [](unsigned char letter) { return std::toupper(letter); });
    std::vector<int> stars = level.LevelGoalValue();
    // The sentence names the first star's value, or 0 when the level has none.
    return StringUtils::GetLocalizedString("LEVEL_GOAL_" + kind, stars.empty() ? 0 : stars.front());
}

}  // namespace Game::GoalIcons
