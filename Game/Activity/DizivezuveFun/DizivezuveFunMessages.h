#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(433, DizivezuveFun_StageUp, int)
NUMBERED_MESSAGE(434, DizivezuveFun_StageDown, int, int)
}  // namespace MessageKey

}  // namespace Game
