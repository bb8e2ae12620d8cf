/*
 * Initialize asks the identity provider whether it is supported and calls back before returning.
 */
#include "Game/Common/Login/FacebookClient.h"

#include "Game/Common/Login/IdentityProvider.h"

namespace Game {

void FacebookClient::Initialize(Callback completed) {
    _isInitialized = IdentityProvider::Of(IdentityKind::Facebook).IsSupported();
    if (completed) completed();
}

}  // namespace Game
