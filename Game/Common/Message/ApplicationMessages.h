#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(0, Application_Quit)
NUMBERED_MESSAGE(1, Application_Pause, bool)  // whether it sleeps
NUMBERED_MESSAGE(2, Application_Focus, bool)  // whether it has the keyboard
NUMBERED_MESSAGE(209, RuntimeUpdate_Frame)
NUMBERED_MESSAGE(210, RuntimeUpdate_Second)
NUMBERED_MESSAGE(211, RuntimeUpdate_Day)
}  // namespace MessageKey

}  // namespace Game
