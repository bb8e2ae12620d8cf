#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(355, PiggyBank_End)
}  // namespace MessageKey

}  // namespace Game
