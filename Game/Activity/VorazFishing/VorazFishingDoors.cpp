/*
 * Registers the fishing profile as an activity and as a kind of server event, and ties to it the
 * window that opens for it, its red point and its popup in town.
 */
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Activity/VorazFishing/VorazFishingProfile.h"
#include "Game/Activity/VorazFishing/VorazFishingWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/Server/DataModels/MiniGames.h"
#include "Game/Server/EventKind.h"

namespace Game {

REGISTER(GameActivity{[] { return Profile<VorazFishingProfile>(); }});
REGISTER(EventKind::Of<VorazFishingProfile, VorazFishingConfig>());
REGISTER(EventWindow::Of<VorazFishingProfile>(OpenWindow<VorazFishingWindow>));

// Notified by the profile's RefreshBadge at the fifth win and again when the final reward is
// taken.
REGISTER(Badge{RedPointEventType::FishingActivityBtn, {SubjectType::ENET_FishingActivity_CanGetReward}, [] {
                   return Profile<VorazFishingProfile>()->IsWaitClaimFinalReward();
               }});

REGISTER(TownPopup::When<VorazFishingWindow>([] {
             Handle<VorazFishingProfile> fishing = Profile<VorazFishingProfile>();
             return fishing->CanAutoOpenWindow() && fishing->IsAssetExists();
         }).Owed());

}  // namespace Game
