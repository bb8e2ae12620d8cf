// What the player has bought, and when the waiting times of timed goods end.
#pragma once

#include <memory>
#include <vector>

#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/UserData/PersistentStateProfile.h"

namespace Game {

class ShopProfile : public PersistentScriptableObject {
public:
    std::vector<std::shared_ptr<PersistentStateEntity>> TimedItems;  // Unix seconds
    bool HasEntered = false;
    std::vector<int> BoughtItems;  // whose extra gems were paid

    bool CheckNowIsInTime(int itemId) const;         // the player still has to wait for it
    int64_t QueryTimeById(int itemId) const;         // 0 without a waiting time
    void BeginWaiting(int itemId, int64_t seconds);  // and forgets what is over
    void SetEntered(bool entered);
    void RecordFirstBuy(int itemId);
    bool IsFirstBuy(int itemId) const;

    CLASS(ShopProfile, PersistentScriptableObject, TimedItems, HasEntered, BoughtItems)
};

}  // namespace Game
