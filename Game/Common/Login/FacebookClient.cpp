#include "Game/Common/Login/FacebookClient.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

bool FacebookClient::IsInitialized() const {
    return false;
}

void FacebookClient::Initialize(Callback completed) {
    NotBuilt("FacebookClient::Initialize");
    if (completed) completed();
}

void FacebookClient::ActivateApp() {
    NotBuilt("FacebookClient::ActivateApp");
}

}  // namespace Game
