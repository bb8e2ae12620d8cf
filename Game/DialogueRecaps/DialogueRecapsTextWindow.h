// All that was said so far in the story that runs. The callback is called when it has closed.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class DialogueRecapsTextWindow : public UnbuiltWindow<Callback> {
    WINDOW(DialogueRecapsTextWindow)
};

}  // namespace Game
