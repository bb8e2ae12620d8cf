// How the dishes of each group stand in an order bubble; authored beside a restaurant's scene.
#pragma once

#include <vector>

#include "Engine/Stage/DataObject.h"
#include "Game/Engine.h"

namespace Game {

struct OrderLayoutEntry {
    int Id = 0;      // of the dish group
    int Height = 0;  // of the bubble
    int Scale = 1;
    Vec2 Offset;
    RECORD(OrderLayoutEntry, Id, Height, Scale, Offset)
};

struct OrderLayout : DataObject {
    std::vector<OrderLayoutEntry> Entries;
    const OrderLayoutEntry* QueryById(int id) const;  // null when the group has none
    CLASS(OrderLayout, DataObject, Entries)
};

}  // namespace Game
