// The way to the magic wheel, with what the next turn costs.
#pragma once

#include "Game/Common/GameComponent/Shop/ShopItems.h"

namespace Game {

class MagicWheelSmallItem : public AbstractShopItemBase {
public:
    static bool IsOffered();
    virtual void Init();
    void RefreshDisplay() override;
};

// With all that can be won
class MagicWheellBigItem : public MagicWheelSmallItem {
public:
    void Init() override;
};

}  // namespace Game
