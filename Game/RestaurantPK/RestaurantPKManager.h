// Where the restaurant duel begins: what the player has chosen for his next match, and the one session of this run.
//
//     RestaurantPKEvent& session = RestaurantPKManager::Instance().ResPKEvent();
//     if (co_await session.StartMatchmaking()) …
//     session.RuntimeData->OpponentRestaurantScore();
#pragma once

#include <memory>
#include <vector>

#include "Game/Common/Utilities/Singleton.h"
#include "Game/RestaurantPK/DuelTypes.h"

namespace Game {

class RestaurantPKEvent;
class RestaurantPKRuntimeData;
struct LevelEntry;

class RestaurantPKManager : public Singleton<RestaurantPKManager> {
public:
    int PlayerSelectedPetId = -1;  // -1: not chosen yet, 0: none
    std::vector<int> PlayerSelectedPropsId;
    RestaurantPKMatchmakingWay MatchmakingWay = RestaurantPKMatchmakingWay::Free;
    bool WantsRevenge = false;  // back in the lobby, the next search begins by itself

    // For developers
    int RegionTestId = -1;  // the next match takes this restaurant's level from the device instead of the server's
    Game::RestaurantSkillTriggerType RestaurantSkillTriggerType = Game::RestaurantSkillTriggerType::Combo;

    RestaurantPKEvent& ResPKEvent();
    std::shared_ptr<RestaurantPKRuntimeData> RuntimeData() const;  // of the last match; null before the first
    std::shared_ptr<LevelEntry> GetLevelEntryDeepCopy() const;     // of the running duel; null while there is none

private:
    friend class Singleton<RestaurantPKManager>;
    RestaurantPKManager();
    ~RestaurantPKManager();
    std::unique_ptr<RestaurantPKEvent> _resPKEvent;
};

}  // namespace Game
