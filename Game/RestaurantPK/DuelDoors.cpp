#include "Game/Activity/EventWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/RedPoint/RedPointEventUtil.h"
#include "Game/RestaurantPK/RestaurantPKMainWindow.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"

namespace Game {

REGISTER(EventWindow{"cooking_pvp", OpenWindow<RestaurantPKMainWindow>});

bool RedPointEventUtil::CheckRestaurantPK() {
    Handle<RestaurantPKProfile> duel = Profile<RestaurantPKProfile>();
    ActivityStatus status = duel->GetStatus();
    return status == ActivityStatus::SettledAndWaitReceiveRewards ||
           (status == ActivityStatus::IsActive && !duel->PlayerCheckedEnterButton);
}
REGISTER(Badge{
    RedPointEventType::RestaurantPK, {SubjectType::ENET_RestaurantPK}, RedPointEventUtil::CheckRestaurantPK});

}  // namespace Game
