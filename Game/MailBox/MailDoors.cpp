#include "Game/Activity/EventWindow.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/MailBox/MailManager.h"
#include "Game/MailBox/MailWindow.h"
#include "Game/MainHud/HudFeature.h"

namespace Game {

REGISTER(HudFeature{"BtnMailbox", Systems::Mailbox, OpenWindow<MailWindow>, RedPointEventType::MainMailBtn});
REGISTER(Badge{RedPointEventType::MainMailBtn, {SubjectType::ENET_MainMailBtn}, [] {
                   return MailManager::Instance().GetRedPointStatus();
               }});

}  // namespace Game
