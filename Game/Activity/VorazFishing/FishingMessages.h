#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(391, VorazFishingWindowOnShown)
}  // namespace MessageKey

}  // namespace Game
