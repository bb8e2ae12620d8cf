#include "Game/Common/GameComponent/Shop/ShopProfile.h"

#include "Game/Common/GameComponent/Shop/ShopConfig.h"
#include "Game/Common/TimeCore/TimeKit.h"

namespace Game {

REGISTER_CLASS(ShopConfig);
REGISTER_CLASS(ShopProfile);

bool ShopProfile::CheckNowIsInTime(int itemId) const {
    auto item = FindById(TimedItems, itemId);
    return item && item->RecordTime > TimeKit::GetServerUnixTime();
}

}  // namespace Game
