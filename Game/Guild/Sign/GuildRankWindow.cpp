/*
 * Switches one list between the global board and that of the country or region. Each touch on a
 * tab starts a Load, which empties the list, asks the server and fills the list with the answer.
 * Loads can overlap, and _question decides whose answer counts.
 */
#include "Game/Guild/GuildRankWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Guild/GuildRankController.h"
#include "Game/Guild/Sign/GuildRankList.h"
#include "Game/Server/DataModels/Team.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {

UI_CLASS(GuildRankWindow);

Task<> GuildRankWindow::Initialize() {
    Messages().RegisterMessage(MessageKey::GuildSystem_CloseActiveWindow, this, &GuildRankWindow::CloseWindow);
    _base = Content()->Need<UIComponent>("BaseNode");
    _list = _base->Need<GuildRankList>("RankList");
    CloseWith(_base->Need<UIButton>("CloseBtn"));
    auto tabs = _base->Need<UIList>("AreaBtnList");
    for (const auto& [index, title] : {std::pair(0, "GUILD_TITLE_GLOBAL"), {1, "GUILD_TITLE_COUNTRY_REGION"}}) {
        auto tab = tabs->ChildAt(index).As<UIComponent>();
        for (const char* text : {"TitleNormal", "TitleSelected"})
            tab->Need(text)->SetText(StringUtils::GetLocalizedText(title));
        tab->OnClick.Set(this, [this, isLocal = index == 1] { Load(isLocal).Detach(); });
    }
    tabs->Select(0);
    // Not awaited, so Initialize is done without the server's answer.
    Load(false).Detach();
    return {};
}

void GuildRankWindow::CloseWindow() {
    if (IsClosing()) return;
    Messages().RemoveMessage(this);
    Close();
}

Task<> GuildRankWindow::Load(bool isLocal) {
    // Touch local while global is still loading and the numbers are 1 and 2: the first answer
    // finds _question at 2 and is dropped, leaving the loading sign to the second.
    const int question = ++_question;
    _base->Need("Loading")->SetVisible(true);
    // Otherwise the old board would stand under the newly chosen tab during the wait.
    _list->ResetList();
    const auto board =
        co_await (isLocal ? GuildRankController::GetGuildRankInLocal() : GuildRankController::GetGuildRankInGlobal());
    if (question != _question) co_return;
    _base->Need("Loading")->SetVisible(false);
    if (board) co_return _list->Initialize(*board);
    // Without a local board the window closes; a failed global one leaves it open with an empty
    // list.
    if (isLocal) CloseWindow();
    if (!NetworkHelper::TellIfOffline()) UIWindowHelper::ShowTips(StringUtils::GetLocalizedText("GUILD_NO_ANSWER"));
}

}  // namespace Game
