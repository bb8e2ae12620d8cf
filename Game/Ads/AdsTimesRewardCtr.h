// "Pan money": whoever has lost a level and can't afford the next upgrade may earn its price with six adverts within
// twelve hours. The rules; what is kept of it stands in AdsTimesRewardProfile.
#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Engine.h"

namespace Game {

class AdsTimesRewardProfile;

class AdsTimesRewardCtr {
public:
    static constexpr int MaxItemNum = 6;
    AdsTimesRewardCtr();

    int GetRewardGold() const;                                 // for all six; 0 when nothing is left to upgrade
    static int CalculateItemPrice(int rewardGold, int index);  // of one step, from 0
    bool IsActivated() const;                                  // it runs now
    bool CheckUserGold() const;                                // the player has fewer coins than it would bring
    void AddAdsRewardTimePopCount();
    int GetAdsRewardTimePopCount() const;  // 1: the town has yet to show it
    void Restart();                        // from now on, as if it had never run

    // One more advert was watched. Answers the coins that it brings, which are the caller's to grant.
    int PayStep();

private:
    Handle<AdsTimesRewardProfile> _adProfile;
};

}  // namespace Game
