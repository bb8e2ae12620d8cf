// Dish groups whose plates are drawn anew when they fly into a customer's bubble.
#pragma once

#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

class ProductEntityTypeConfig : public DataCollection<DataEntry> {
public:
    std::vector<int> MenuTypeEntityDishGroups;
    std::string IdPrefix() const override { return "ProductEntityTypeConfig"; }
    CLASS(ProductEntityTypeConfig, DataCollection<DataEntry>, MenuTypeEntityDishGroups)
};

}  // namespace Game
