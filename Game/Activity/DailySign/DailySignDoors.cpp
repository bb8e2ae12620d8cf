/*
 * Offers the sign-in window in town while a day can be signed or a box opened.
 */
#include "Game/Activity/DailySign/DailyRewardsWindow.h"
#include "Game/Activity/DailySign/DailySignProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/MainTown/TownPopups.h"

namespace Game {

REGISTER(TownPopup::When<DailyRewardsWindow>([] { return Profile<DailySignProfile>()->IsShowWindow(); }, 3));

}  // namespace Game
