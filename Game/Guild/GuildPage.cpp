/*
 * Ties the loading cover to a scope: the constructor's message shows it, the destructor's hides
 * it, early returns included.
 */
#include "Game/Guild/GuildPage.h"

#include "Game/Common/Message/MessageManager.h"
#include "Game/Guild/GuildMessages.h"

namespace Game {

GuildWait::GuildWait() {
    Messages().DispatchMessage(MessageKey::GuildSystem_ShowLoading, std::string());
}
GuildWait::~GuildWait() {
    Messages().DispatchMessage(MessageKey::GuildSystem_HideLoading);
}

}  // namespace Game
