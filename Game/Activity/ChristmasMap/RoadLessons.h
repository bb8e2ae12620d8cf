// The steps of GuideConfig.Road.txt that the road to the hut asks for.
#pragma once

namespace Game::Lessons {

inline constexpr int RoadEntry = 3220584;

}  // namespace Game::Lessons
