#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"

#include <algorithm>

#include "Game/HotUpdate/HotUpdaterConfigHelper.h"

namespace Game {

REGISTER_CLASS(AmusementParkConfig);

std::vector<std::string> AmusementParkConfig::GetRestaurantsLabel() const {
    std::vector<std::string> labels;
    for (const AmusementParkEntry& park : Entries) {
        for (int restaurant : park.Restaurants) {
            std::string label = HotUpdaterConfigHelper::RestaurantLabel + std::to_string(restaurant);
            if (std::find(labels.begin(), labels.end(), label) == labels.end()) labels.push_back(std::move(label));
        }
    }
    return labels;
}

std::vector<std::string> AmusementParkConfig::GetAllLabel() const {
    std::vector<std::string> labels = GetRestaurantsLabel();
    labels.push_back("Label_AmusementPark");
    return labels;
}

}  // namespace Game
