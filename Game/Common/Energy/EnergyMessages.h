#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(212, EnergyManager_UpdateEnergyState)
}  // namespace MessageKey

}  // namespace Game
