/*
 * Registers a town popup that queues the rating window.
 */
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/GameComponent/GameSetting/RateUsWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/MainTown/TownPopups.h"

namespace Game {

REGISTER(TownPopup{[](ModalWindowTrigger& town) -> Task<> {
                       RateUsParam why;
                       // Both must hold: a page to rate on, and a player profile that agrees. The
                       // latter is given OpenRateType, which goes on to the window.
                       if (RateUsWindow::HasPage() &&
                           Profile<PlayerBehaviorProfile>()->CheckAutoOpenRateUs(why.OpenRateType))
                           town.EnqueueWindow<RateUsWindow>(why);
                       return {};
                   },
                   39});

}  // namespace Game
