#include "Game/Activity/Wheel/MagicActivityWheelDataController.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/RedPoint/RedPointEventUtil.h"

namespace Game {

bool RedPointEventUtil::CheckMagicWheel() {
    MagicActivityWheelDataController wheel(MagicActivityWheelDataController::MagicWheelActivityId);
    return wheel.CheckIsUnlock() && wheel.IsFree();
}
REGISTER(Badge{
    RedPointEventType::ShopHotSaleTab, {SubjectType::ENET_Shop_HotSaleTab}, RedPointEventUtil::CheckMagicWheel});
REGISTER(Badge{RedPointEventType::ShopFreeItem_MagicWheel, {}, RedPointEventUtil::CheckMagicWheel});

}  // namespace Game
