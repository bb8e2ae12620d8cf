/*
 * Makes the invitation known to the activities, the event windows and the red points; each entry
 * looks the profile up when it is called, not when it is registered.
 */
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/InviteFriend/InviteFriendProfile.h"
#include "Game/InviteFriend/InviteFriendWindow.h"

namespace Game {

REGISTER(GameActivity{[] { return Profile<InviteFriendProfile>(); }});
REGISTER(EventWindow::Of<InviteFriendProfile>(OpenWindow<InviteFriendWindow>));

REGISTER(Badge{RedPointEventType::InviteFriend, {SubjectType::ENET_InviteFriend}, [] {
                   return Profile<InviteFriendProfile>()->CanShowRedPoint();
               }});

}  // namespace Game
