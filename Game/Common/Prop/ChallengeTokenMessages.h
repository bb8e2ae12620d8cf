// A token buys hit points in a wave challenge.
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(91, ConsumablesData_ChallengeToken)
}  // namespace MessageKey

}  // namespace Game
