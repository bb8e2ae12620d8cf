#include "Game/Guild/Event/GuildEventPreviewWindow.h"

#include <algorithm>

#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/Countdown.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/Event/GuildEventController.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/Guild/GuildManager.h"
#include "Game/MainTown/TownWindowMessages.h"

namespace Game {

UI_CLASS(GuildEventPreviewWindow);

Task<> GuildEventPreviewWindow::Initialize() {
    Handle<GuildTournamentProfile> event = Profile<GuildTournamentProfile>();
    event->ChangeAutoOpenWindow(false);
    if (const auto& controller = GuildManager::Instance().EventController) controller->InitEventData().Detach();
    auto base = Content()->Need<UIComponent>("BaseNode");
    CloseWith(base->Need<UIButton>("BtnClose"));
    base->Need("BtnPlay")->OnClick.Set(this, [this] {
        Messages().DispatchMessage(MessageKey::ModalWindow_ClearQueue);
        Close();
        UIWindowHelper::OpenGuildWindow(GuildCenterPage::GuildEventsPage);
    });
    if (event->IsPrizeWaiting()) {
        event->LedToPrizeOf = event->EventId;
        event->SaveToCache();
        base->SelectPage("Why", "PrizeWaits");
        base->Need("Report/TextReport")->SetText(StringUtils::GetLocalizedText("GUILD_EVENT_NOTE_PRIZE"));
        base->Need("BtnPlay")->SetText(StringUtils::GetLocalizedText("GUILD_PRIZE_FETCH"));
        return {};
    }
    ShowCountdown(base->Need("Timer"), event->EndDateTime());
    Timer::Register(std::max(0.0, event->GetEndRemainTime()), [this] { CloseWindow(); },
                    {.UsesRealTime = true, .LinkedObject = this});
    return {};
}

}  // namespace Game
