// The way to the magic wheel, with what the next turn costs.
#pragma once

#include <optional>

#include "Game/Common/GameComponent/Shop/ShopItems.h"

namespace Game {

class MagicWheelSmallItem : public AbstractShopItemBase {
public:
    static bool IsOffered();
    void Init();
    void RefreshDisplay() override;

private:
    TimerRef _timer;
};

// With all that the next turn can win
class MagicWheellBigItem : public MagicWheelSmallItem {
public:
    void RefreshDisplay() override;

private:
    std::optional<bool> _listsFreeTurn;
};

}  // namespace Game
