// The way to the magic wheel, with what the next turn costs.
#pragma once

#include "Game/Common/GameComponent/Shop/ShopItems.h"

namespace Game {

class MagicWheelItem : public AbstractShopItemBase {
public:
    static bool IsOffered();
    void Init();
    void RefreshDisplay() override;
};

}  // namespace Game
