// The rows of DialogueConfig that code asks for.
#pragma once

namespace Game::Stories {

inline constexpr int TheKey = 3700069;    // comes whatever else is asked, and reaches the disk at once
inline constexpr int OldHouse = 3700071;  // only in the first city
inline constexpr int TheLastPage = 3700057;

}  // namespace Game::Stories
