// The steps of GuideConfig.Feast.txt that the feast map asks for. Each feast gives them anew.
#pragma once

namespace Game::Lessons {

inline constexpr int FeastEntry = 3220636, FeastMap = 3220637, FeastLadder = 3220639, FeastClothes = 3220763,
                     FeastClothesShown = 3220640;

}  // namespace Game::Lessons
