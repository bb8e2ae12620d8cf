#pragma once

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

// An item with a count, for tips that explain one.
struct PropItem : DataEntry {
    int Count = 0;

    PropItem() = default;
    PropItem(int id, int count) : Count(count) { Id = id; }

    CLASS(PropItem, DataEntry, Count)
};

}  // namespace Game
