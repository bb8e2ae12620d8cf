#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(288, Dialogue_Start, int)  // the story
NUMBERED_MESSAGE(289, Dialogue_End)
}  // namespace MessageKey

}  // namespace Game
