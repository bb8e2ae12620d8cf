// Whether there is something behind a button yet. The displays leave out what leads nowhere, and have it by themselves
// once its window is built.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

template <class WindowOrScene>
inline constexpr bool IsBuilt = !std::derived_from<WindowOrScene, UnbuiltWindowTag>;

}  // namespace Game
