// The base of windows whose feature is not built yet. Opening one shows nothing, and whoever opened it goes on with an
// absent window, as if it had been closed at once.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

struct UnbuiltWindowTag {};

template <class Record = void>
class UnbuiltWindow : public Window<Record>, public UnbuiltWindowTag {};

}  // namespace Game
