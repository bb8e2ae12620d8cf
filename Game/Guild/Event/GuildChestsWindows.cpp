/*
 * Sets up the guild chests' three small windows: an invitation to the guild's activity page, a
 * help window that also closes when the guild system tells its windows to, and a splash that times
 * its own end.
 */
#include "Game/Guild/Event/GuildChestsWindows.h"

#include "Engine/Motion/Tween.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Guild/Event/GuildChestsProfile.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/Guild/GuildMessages.h"

namespace Game {

UI_CLASS(GuildChestsPreviewWindow);
UI_CLASS(GuildChestsHelpWindow);
UI_CLASS(GuildChestsSplashWindow);

Task<> GuildChestsPreviewWindow::Initialize() {
    Invite(Profile<GuildChestsProfile>(), "CompBase", GuildCenterPage::GuildActivityPage, "GUILD_CHEST_ROSA_WAITS");
    return {};
}

Task<> GuildChestsHelpWindow::Initialize() {
    Messages().RegisterMessage(MessageKey::GuildSystem_CloseActiveWindow, this, [this] { Close(); });
    return RankHelpWindow::Initialize();
}

void GuildChestsSplashWindow::OnShown() {
    Window::OnShown();
    // CloseWindow does nothing for this window, so without this delay the splash would stay open.
    Tween::Delay(
        1.2f, [this] { Close(); }, this);
}

}  // namespace Game
