// The social network's own client on the device.
#pragma once

#include "Game/Common/Utilities/Singleton.h"
#include "Game/Engine.h"

namespace Game {

class FacebookClient : public Singleton<FacebookClient> {
public:
    bool IsInitialized() const;
    void Initialize(Callback completed);  // calls back once it is ready, or when it can't be had
    void ActivateApp();                   // tells the network that the game is being played
};

}  // namespace Game
