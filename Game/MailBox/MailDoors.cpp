#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/RedPoint/RedPointEventUtil.h"
#include "Game/MailBox/MailManager.h"

namespace Game {

bool RedPointEventUtil::CheckMainMailBtn() {
    return MailManager::Instance().canShowRedPoint;
}
REGISTER(Badge{RedPointEventType::MainMailBtn, {SubjectType::ENET_MainMailBtn}, RedPointEventUtil::CheckMainMailBtn});

}  // namespace Game
