// From one wave to the next, and from restaurant to restaurant.
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(244, Challenge_AddWave, int)  // how many
NUMBERED_MESSAGE(254, Challenge_Statements)
NUMBERED_MESSAGE(255, Challenge_StopChallenge)
NUMBERED_MESSAGE(256, Challenge_PlayNextWave)
NUMBERED_MESSAGE(257, Challenge_ChangeRestaurantDone)
NUMBERED_MESSAGE(259, Challenge_WatchAdWheelAd)
NUMBERED_MESSAGE(273, Challenge_ChangeRestaurant)
NUMBERED_MESSAGE(284, Challenge_WaveFinish)
}  // namespace MessageKey

}  // namespace Game
