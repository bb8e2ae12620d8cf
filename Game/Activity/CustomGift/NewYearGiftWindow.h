// The offer of the new year.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class NewYearGiftWindow : public UnbuiltWindow<> {
    WINDOW(NewYearGiftWindow)
};

}  // namespace Game
