// Pieces of boosters for an advert, or for a ticket that stands for one.
#pragma once

#include "Game/Common/GameComponent/Shop/ShopItems.h"

namespace Game {

class AdsItem : public AbstractShopItemBase {
public:
    static bool IsOffered();  // the player has come so far, and there are adverts
    void Init();
    void RefreshDisplay() override { CheckAdsItemState(); }

private:
    enum AdsItemState { Nomal, Cooling, HaveSpecialProp, LoadingAds };  // pages of "AdsItemCtr"
    AdsItemState StateNow() const;
    void CheckAdsItemState();
    void ShowTimeLeft();
    void StartWatchAds();
    void UseSpecialProp();

    TimerRef _timer;
    bool _isOffered = false;  // an advert, since the last time that there was none
};

}  // namespace Game
