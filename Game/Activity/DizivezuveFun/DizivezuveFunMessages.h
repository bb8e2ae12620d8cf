#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(433, DizivezuveFun_StageUp, int)  // the stage
NUMBERED_MESSAGE(434, DizivezuveFun_StageDown, int, int)  // the stage one falls to; the lost level
}  // namespace MessageKey

}  // namespace Game
