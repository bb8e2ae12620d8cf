#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(227, WorldMap_ExitWorldMapScene)
NUMBERED_MESSAGE(228, WorldMap_CityOnClick, int)  // the town
}  // namespace MessageKey

}  // namespace Game
