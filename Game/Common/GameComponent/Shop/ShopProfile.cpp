#include "Game/Common/GameComponent/Shop/ShopProfile.h"

#include "Game/Common/GameComponent/Shop/ShopConfig.h"
#include "Game/Common/TimeCore/TimeKit.h"

namespace Game {

REGISTER_CLASS(ShopConfig);
REGISTER_CLASS(ShopProfile);

bool ShopProfile::CheckNowIsInTime(int itemId) const {
    for (const auto& item : TimedItems)
        if (item->Id == itemId) return item->RecordTime > TimeKit::GetServerUnixTime();
    return false;
}

}  // namespace Game
