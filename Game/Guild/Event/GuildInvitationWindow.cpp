/*
 * Does the layout work for the Invite template in the header. TellOfPrize runs first and only when
 * a prize waits, to change the texts; LeadTo then wires the buttons and the countdown in both
 * cases.
 */
#include "Game/Guild/Event/GuildInvitationWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/TimeCore/Countdown.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/MainTown/TownWindowMessages.h"

namespace Game {

void GuildInvitationWindow::TellOfPrize(const char* part, const char* text) {
    auto base = Content()->Need<UIComponent>(part);
    base->SelectPage("Why", "PrizeWaits");
    base->Need("Report/TextReport")->SetText(StringUtils::GetLocalizedText(text));
    base->Need("BtnPlay")->SetText(StringUtils::GetLocalizedText("GUILD_PRIZE_FETCH"));
}

void GuildInvitationWindow::LeadTo(GuildCenterPage page, const char* part, DateTime end) {
    auto base = Content()->Need<UIComponent>(part);
    CloseWith(base->Need<UIButton>("BtnClose"));
    // The page is captured by value, because LeadTo has long returned when the button is touched.
    base->Need("BtnPlay")->OnClick.Set(this, [this, page] {
        Messages().DispatchMessage(MessageKey::ModalWindow_ClearQueue);
        Close();
        UIWindowHelper::OpenGuildWindow(page);
    });
    ShowCountdown(base->Need("Timer"), end);
}

}  // namespace Game
