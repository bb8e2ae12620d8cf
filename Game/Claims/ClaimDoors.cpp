#include "Game/Claims/Claims.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/MainTown/TownVisit.h"

namespace Game {

// The server may take its time: what it says too late for this visit is shown in the next one.
REGISTER(TownVisit{TownVisit::Building, []() -> Task<> {
                       Claims::Look().Detach();
                       return {};
                   }});

static Task<> ShowLateOnes(ModalWindowTrigger& town) {
    auto shown = std::make_shared<CommonRewardWindowData>();
    shown->Rewards = Claims::TakeLate();
    if (!shown->Rewards.IsEmpty()) town.EnqueueWindow<CommonRewardWindow>(shown, ModalWindowQueue::AtEnd, true);
    return {};
}
REGISTER(TownPopup{ShowLateOnes, 6, true});

}  // namespace Game
