// One worn piece each, as saves keep it and the game server passes it on to other players.
#pragma once

#include <string>

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

struct ClothingEntry;
struct CustomizationEntry;
struct PetClothingEntry;

// A row may have gone with an update: its item then has no entry and no category.
struct ClothingItem {
    int Id = 0;
    const ClothingEntry* QueryEntry() const;
    std::string QueryCategory() const;
    RECORD(ClothingItem, Id)
};

struct CustomizationItem {
    int Id = 0;
    int ColorIndex = 0;  // within its category; -1: as it was drawn
    const CustomizationEntry* QueryEntry() const;
    std::string QueryCategory() const;
    RECORD(CustomizationItem, Id, ColorIndex)
};

struct PetClothingItem {
    int Id = 0;
    int PetId = 0;
    const PetClothingEntry* QueryEntry() const;
    std::string QueryCategory() const;
    RECORD(PetClothingItem, Id, PetId)
};

}  // namespace Game
