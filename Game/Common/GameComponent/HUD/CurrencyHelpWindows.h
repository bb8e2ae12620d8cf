// What a currency is good for and where it comes from; a tap on it in the currency bar asks.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class DecorationStarGetWindow : public UnbuiltWindow<> {
    WINDOW(DecorationStarGetWindow)
};
class GoldCoinsHelpWindow : public UnbuiltWindow<> {
    WINDOW(GoldCoinsHelpWindow)
};
class ClothingTokenHelpWindow : public UnbuiltWindow<> {
    WINDOW(ClothingTokenHelpWindow)
};

}  // namespace Game
