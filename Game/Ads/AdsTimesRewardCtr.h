// The event that offers coins for adverts to a player who has just lost a level and can't afford an upgrade.
#pragma once

namespace Game {

class AdsTimesRewardCtr {
public:
    bool IsActivated() const;    // it runs now
    bool CheckUserGold() const;  // the player has fewer coins than it would bring
    void AddAdsRewardTimePopCount();
    int GetAdsRewardTimePopCount() const;  // 1: the town has yet to show it
    void Restart();                        // from now on, as if it had never run
};

}  // namespace Game
