// The cake event: levels won in a row raise its stage.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class DizivezuveFunMainWindow : public UnbuiltWindow<> {
    WINDOW(DizivezuveFunMainWindow)
};

}  // namespace Game
