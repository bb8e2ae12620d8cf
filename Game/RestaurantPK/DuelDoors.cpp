/*
 * Registers what the town and the event system need to know about the duel season: its activity,
 * its windows, a badge, two popups and the condition of a lesson. The badge, the popups and the
 * lesson hand over functions that read RestaurantPKProfile when they are called, so their answers
 * follow the present state of the season.
 */
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Guide/GuideRules.h"
#include "Game/Guide/Lessons.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/RestaurantPK/RestaurantPKMainWindow.h"
#include "Game/RestaurantPK/RestaurantPKPreviewWindow.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"
#include "Game/Server/DataModels/Matchmaking.h"
#include "Game/Server/EventKind.h"
#include "Game/Server/Http/ServerOperation.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {

REGISTER(GameActivity{[] { return Profile<RestaurantPKProfile>(); }});
REGISTER(EventKind::Of<RestaurantPKProfile, CookingPvpConfig>());
REGISTER(EventWindow::Of<RestaurantPKProfile>(OpenWindow<RestaurantPKMainWindow>));
REGISTER(EventWindow::Of<RestaurantPKProfile>(OpenWindow<RestaurantPKPreviewWindow>, EventWindow::Preview));

static bool IsDuelNews() {
    Handle<RestaurantPKProfile> duel = Profile<RestaurantPKProfile>();
    // A settled season is news as long as its prize waits; a running one only until the player has
    // looked at the entrance.
    return duel->IsSettledAndWaitReceiveRewardsStatus() || (duel->IsActiveStatus() && !duel->PlayerCheckedEnterButton);
}
REGISTER(Badge{RedPointEventType::RestaurantPK, {SubjectType::ENET_RestaurantPK}, IsDuelNews});

// After a duel one is back in the lobby, and nothing else offers itself; at the season's end its prize waits there.
static bool IsLobbyDue() {
    Handle<RestaurantPKProfile> duel = Profile<RestaurantPKProfile>();
    // Kept in a variable because it is needed twice: only a return from a duel takes up the offer,
    // while CanAutoOpenWindow alone opens the lobby without doing so.
    const bool isBack = duel->CanAutoOpenWindowByReturnFromLevel();
    if (isBack) ModalWindowTrigger::TakeOffer();
    return isBack || duel->CanAutoOpenWindow();
}
REGISTER(TownPopup::When<RestaurantPKMainWindow>(IsLobbyDue, 1, [] {
             Profile<RestaurantPKProfile>()->SetShown();
         }).Owed());
REGISTER(TownPopup::When<RestaurantPKPreviewWindow>([] {
    Handle<RestaurantPKProfile> duel = Profile<RestaurantPKProfile>();
    // The lobby goes first: while it can open by itself, the preview stays away, even if it could
    // open too.
    return !duel->CanAutoOpenWindow() && duel->CanAutoOpenPreviewWindow();
}));

// The way there is shown while somebody can be met at its end.
REGISTER(GuideCondition{{Lessons::DuelDoor}, [] {
                            Handle<RestaurantPKProfile> duel = Profile<RestaurantPKProfile>();
                            return duel->IsActiveStatus() && !duel->PlayerCheckedEnterButton &&
                                   Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::WaveChallenges) &&
                                   NetworkHelper::CheckConnections() && ServerExchange::HasServer();
                        }});

}  // namespace Game
