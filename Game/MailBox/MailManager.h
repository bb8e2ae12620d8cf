// The mailbox.
#pragma once

#include "Game/Common/Utilities/Singleton.h"

namespace Game {

class MailManager : public Singleton<MailManager> {
public:
    bool canShowRedPoint = false;  // as the last look into the mailbox found it

    void Init();  // at the boot
};

}  // namespace Game
