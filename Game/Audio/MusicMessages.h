#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(52, BgMusic_RestoreNormal)
}  // namespace MessageKey

}  // namespace Game
