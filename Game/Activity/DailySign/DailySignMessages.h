// The daily sign-in.
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(93, DailySignWindow_Close)
}  // namespace MessageKey

}  // namespace Game
