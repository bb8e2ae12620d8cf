/*
 * Registers two badges that share one test: the magic wheel is unlocked and has a free turn. The
 * test builds its own controller each time it is asked.
 */
#include "Game/Activity/Wheel/MagicActivityWheelDataController.h"
#include "Game/Common/RedPoint/Badge.h"

namespace Game {

static bool IsWheelFree() {
    MagicActivityWheelDataController wheel(MagicActivityWheelDataController::MagicWheelActivityId);
    return wheel.CheckIsUnlock() && wheel.IsFree();
}
REGISTER(Badge{RedPointEventType::ShopHotSaleTab, {SubjectType::ENET_Shop_HotSaleTab}, IsWheelFree});
REGISTER(Badge{RedPointEventType::ShopFreeItem_MagicWheel, {}, IsWheelFree});

}  // namespace Game
