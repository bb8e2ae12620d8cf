// How windows and the display show what a level wants. A goal in coins has the coin of the level's city.
#pragma once

#include <string>
#include <string_view>

namespace Game {

struct LevelInfo;

namespace GoalIcons {

std::string NameOf(const LevelInfo& level);  // "Goal_Like", "Goal_1100301"
std::string CoinOf(const LevelInfo& level);  // "Goal_1100301", also where something else is wanted
std::string UrlOf(const LevelInfo& level);
std::string Url(std::string_view name);  // of "Goal_Time" or "Limit_NoTrash"
std::string SentenceOf(const LevelInfo& level);  // "Serve 6 dishes"

}  // namespace GoalIcons
}  // namespace Game
