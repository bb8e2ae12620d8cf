/*
 * Fills the tournament's help, a book of two pages: a tap on the right page turns it, one on the
 * left page closes the window. It lists the seven leagues from the lowest up and marks the guild's
 * own.
 */
#include "Game/Guild/Event/GuildEventHelpWindow.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Guild/Event/GuildEventController.h"
#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"

namespace Game {

UI_CLASS(GuildEventHelpWindow);

Task<> GuildEventHelpWindow::Initialize(GuildEventHelpWindowParameter) {
    // Has to match the number of names in GetLeagueName, which returns an empty text beyond them.
    constexpr int Leagues = 7;
    Messages().RegisterMessage(MessageKey::GuildSystem_CloseActiveWindow, this, &GuildEventHelpWindow::CloseWindow);
    const auto& guild = GuildManager::Instance().GuildMainCache;
    // The server counts leagues from 1 and the rows from 0, so league 3 marks row 2. Without guild
    // data, -1 matches no row.
    const int own = guild && guild->MyTeamInfo ? guild->MyTeamInfo->League - 1 : -1;
    auto base = Content()->Need<UIComponent>("BaseNode");
    base->Need("EventHelpRightPage")->OnClick.Set(this, [base] { base->SelectPage("c1", 1); });
    base->Need("EventHelpLeftPage")->OnClick.Set(this, [this] { CloseWindow(); });
    auto list = base->Need<UIList>("EventHelpRightPage/LeagueList");
    for (int league = 0; league < Leagues; ++league) {
        auto row = list->AddItem().As<UIComponent>();
        row->Need("League")->SetIcon(Format("ui://GuildWindowPackage/league_{0}", league));
        row->Need("LeagueName")->SetText(GuildEventController::GetLeagueName(league));
        row->SelectPage("IsSelf", league == own);
    }
    return {};
}

}  // namespace Game
