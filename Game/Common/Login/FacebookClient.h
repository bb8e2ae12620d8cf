// The social network's own client on the device.
#pragma once

#include "Game/Common/Utilities/Singleton.h"
#include "Game/Engine.h"

namespace Game {

class FacebookClient : public Singleton<FacebookClient> {
public:
    bool IsInitialized() const { return _isInitialized; }
    void Initialize(Callback completed);  // calls back once it is ready, or when it can't be had
    void ActivateApp() {}  // the network hears that the game is played; the one of this computer doesn't want to

private:
    bool _isInitialized = false;
};

}  // namespace Game
