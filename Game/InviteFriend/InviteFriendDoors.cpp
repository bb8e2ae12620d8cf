#include "Game/Activity/EventWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/RedPoint/RedPointEventUtil.h"
#include "Game/InviteFriend/InviteFriendProfile.h"
#include "Game/InviteFriend/InviteFriendWindow.h"

namespace Game {

REGISTER(EventWindow{"invite_friend", OpenWindow<InviteFriendWindow>});

bool RedPointEventUtil::CheckInviteFriendEntryRedPoint() {
    return Profile<InviteFriendProfile>()->CanShowRedPoint();
}
REGISTER(Badge{RedPointEventType::InviteFriend,
               {SubjectType::ENET_InviteFriend},
               RedPointEventUtil::CheckInviteFriendEntryRedPoint});

}  // namespace Game
