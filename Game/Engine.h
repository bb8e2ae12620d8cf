// The engine's vocabulary is the game's own: Handle, Task, Vec2 and the rest are used without a prefix.
#pragma once

#include <functional>

namespace Engine {}

namespace Game {
using namespace Engine;
using Callback = std::function<void()>;
}  // namespace Game
