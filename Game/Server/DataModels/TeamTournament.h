// What guilds compete in.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

ENUM(TeamTournamentTypes, Heart, Dish, Customer, Gold, Like)

}  // namespace Game
