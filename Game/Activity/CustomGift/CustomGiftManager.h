// Offers whose pictures come from a server.
#pragma once

#include "Game/Common/Utilities/Singleton.h"

namespace Game {

class CustomGiftManager : public Singleton<CustomGiftManager> {
public:
    void Init();             // at the boot
    void RequestGiftData();  // fetches the pictures that are missing
};

}  // namespace Game
