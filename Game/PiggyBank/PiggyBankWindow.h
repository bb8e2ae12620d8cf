// The piggy bank that wins have filled.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class PiggyBankWindow : public UnbuiltWindow<> {
    WINDOW(PiggyBankWindow)
};

}  // namespace Game
