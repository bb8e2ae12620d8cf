// The wave challenges.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct AmusementParkEntry : DataEntry {
    std::vector<int> Restaurants;  // in which it can be played
    CLASS(AmusementParkEntry, DataEntry, Restaurants)
};

class AmusementParkConfig : public DataCollection<AmusementParkEntry> {
public:
    std::vector<std::string> GetRestaurantsLabel() const;  // the downloads of all these restaurants
    std::vector<std::string> GetAllLabel() const;          // and of everything else that the challenges need

    CLASS(AmusementParkConfig, DataCollection<AmusementParkEntry>)
};

}  // namespace Game
