/*
 * Finds a dish group's bubble layout; the first entry with the id wins.
 */
#include "Game/Restaurant/Model/OrderLayout.h"

namespace Game {

REGISTER_CLASS(OrderLayout);

const OrderLayoutEntry* OrderLayout::QueryById(int id) const {
    for (const OrderLayoutEntry& entry : Entries)
        if (entry.Id == id) return &entry;
    return nullptr;
}

}  // namespace Game
