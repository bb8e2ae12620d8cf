// The mailbox.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class MailWindow : public UnbuiltWindow<> {
    WINDOW(MailWindow)
};

}  // namespace Game
