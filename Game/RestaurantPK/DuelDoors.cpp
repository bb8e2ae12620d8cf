#include "Game/Activity/EventWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/RestaurantPK/RestaurantPKMainWindow.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"
#include "Game/Server/DataModels/Matchmaking.h"
#include "Game/Server/EventKind.h"

namespace Game {

REGISTER(EventKind::Of<RestaurantPKProfile, CookingPvpConfig>());
REGISTER(EventWindow::Of<RestaurantPKProfile>(OpenWindow<RestaurantPKMainWindow>));

static bool IsDuelNews() {
    Handle<RestaurantPKProfile> duel = Profile<RestaurantPKProfile>();
    ActivityStatus status = duel->GetStatus();
    return status == ActivityStatus::SettledAndWaitReceiveRewards ||
           (status == ActivityStatus::IsActive && !duel->PlayerCheckedEnterButton);
}
REGISTER(Badge{RedPointEventType::RestaurantPK, {SubjectType::ENET_RestaurantPK}, IsDuelNews});

}  // namespace Game
