// The base of windows whose feature is not built yet. Opening one shows nothing, and whoever opened it goes on with an
// absent window, as if it had been closed at once.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class UnbuiltWindow : public UIWindowView {};

}  // namespace Game
