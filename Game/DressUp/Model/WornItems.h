// One worn piece each, as saves keep it and the game server passes it on to other players.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

struct ClothingItem {
    int Id = 0;
    RECORD(ClothingItem, Id)
};

struct CustomizationItem {
    int Id = 0;
    int ColorIndex = 0;
    RECORD(CustomizationItem, Id, ColorIndex)
};

struct PetClothingItem {
    int Id = 0;
    int PetId = 0;
    RECORD(PetClothingItem, Id, PetId)
};

}  // namespace Game
