#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(435, RizavEvir_StageUp, int)  // the stage
}  // namespace MessageKey

}  // namespace Game
