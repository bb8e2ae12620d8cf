// The goods of the mysterious merchant.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class MysteryMerchantWindow : public UnbuiltWindow<> {
    WINDOW(MysteryMerchantWindow)
};

}  // namespace Game
