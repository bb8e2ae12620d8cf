#include "Game/MailBox/MailManager.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

void MailManager::Init() {
    NotBuilt("MailManager::Init");
}

}  // namespace Game
