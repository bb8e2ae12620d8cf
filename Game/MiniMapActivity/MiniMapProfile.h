// The player's way over the map of the event restaurants.
#pragma once

#include <memory>
#include <vector>

#include "Game/Activity/BaseActivity.h"
#include "Game/Server/DataModels/SeasonalEvents.h"

namespace Game {

class MiniMapProfile : public ServerActivity {
public:
    std::shared_ptr<MiniMapConfig> EventConfig;  // none until the server has sent it

    MiniMapProfile() { ActivityName = "food_festival"; }
    bool CheckIsActive() const;
    bool CheckIsNeedShowDecoration() const;             // buttons and levels are dressed up for it
    std::vector<int> GetFestivalRestaurants() const;    // their numbers, while the event runs
    void SetPassedLevel(int levelId);                   // from which the player comes back
    void AddProgress(int region);                       // a level of that restaurant was won
    void SetRestaurantKayByRestaurantIndex(int index);  // gives the key of one of its restaurants, from 0

protected:
    void UpdateLocalData(const InGameEvent& event) override;

    CLASS(MiniMapProfile, ServerActivity, EventConfig)
};

}  // namespace Game
