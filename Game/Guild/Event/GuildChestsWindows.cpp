#include "Game/Guild/Event/GuildChestsWindows.h"

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/Countdown.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/Event/GuildChestsProfile.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/MainTown/TownWindowMessages.h"

namespace Game {

UI_CLASS(GuildChestsPreviewWindow);
UI_CLASS(GuildChestsHelpWindow);
UI_CLASS(GuildChestsSplashWindow);

Task<> GuildChestsPreviewWindow::Initialize() {
    Handle<GuildChestsProfile> event = Profile<GuildChestsProfile>();
    event->ChangeAutoOpenWindow(false);
    auto base = Content()->Need<UIComponent>("CompBase");
    CloseWith(base->Need<UIButton>("BtnClose"));
    if (event->IsPrizeWaiting()) {
        event->LedToPrizeOf = event->EventId;
        event->SaveToCache();
        base->SelectPage("Why", "PrizeWaits");
        base->Need("Report/TextReport")->SetText(StringUtils::GetLocalizedText("GUILD_CHEST_ROSA_WAITS"));
        base->Need("BtnPlay")->SetText(StringUtils::GetLocalizedText("GUILD_PRIZE_FETCH"));
    }
    base->Need("BtnPlay")->OnClick.Set(this, [this] {
        Messages().DispatchMessage(MessageKey::ModalWindow_ClearQueue);
        Close();
        UIWindowHelper::OpenGuildWindow(GuildCenterPage::GuildActivityPage);
    });
    ShowCountdown(base->Need("Timer"), event->EndDateTime());
    return {};
}

Task<> GuildChestsHelpWindow::Initialize() {
    Messages().RegisterMessage(MessageKey::GuildSystem_CloseActiveWindow, this, [this] { Close(); });
    return RankHelpWindow::Initialize();
}

void GuildChestsSplashWindow::OnShown() {
    Window::OnShown();
    Tween::Delay(
        1.2f, [this] { Close(); }, this);
}

}  // namespace Game
