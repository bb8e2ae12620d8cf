/*
 * Fills one list with guilds, either recommended ones on opening and on refresh or those found for
 * a typed name, and hands each answer to ShowGuilds. The State page goes to Loading before a
 * request and to List or Empty after it. Beside this, a loop started by Initialize pauses eight
 * seconds a round and then looks whether a guild has taken the player in; it ends when the window
 * closes. Closing lets go of the guild cache.
 */
#include "Game/Guild/Find/GuildSearchWindow.h"

#include <vector>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIInput.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/RoleLoader.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guild/Find/CompGuildItem.h"
#include "Game/Guild/Find/GuildEditWindow.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Guild/GuildSearchController.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {

UI_CLASS(GuildSearchWindow);

Task<> GuildSearchWindow::Initialize() {
    // Joining::ShowGuildAnew sends this message, so the window also goes away when the player has
    // got into a guild elsewhere.
    Messages().RegisterMessage(MessageKey::GuildSystem_CloseActiveWindow, this, &GuildSearchWindow::CloseWindow);
    _base = Content()->Need<UIComponent>("BaseNode");
    CloseWith(_base->Need<UIButton>("CloseBtn"));
    auto name = _base->Need<UIInput>("GuildIdInput");
    name->SetPrompt("[color=#CD9480]" + StringUtils::GetLocalizedText("GUILD_TITLE_ENTER_NAME") + "[/color]");
    name->OnSubmitted.Add(this, [this] { Search().Detach(); });
    _base->Need("SearchBtn")->OnClick.Set(this, [this] { Search().Detach(); });
    _base->Need("RefreshBtn")->OnClick.Set(this, [this] {
        if (!NetworkHelper::TellIfOffline()) LoadRecommended().Detach();
    });
    _base->Need("CreateBtn")->OnClick.Set(this, OpenWindow<GuildEditWindow>);
    // A player who already has a guild can still search, but neither founds one nor refreshes;
    // LoadRecommended returns early for the same reason.
    for (const char* button : {"CreateBtn", "RefreshBtn"})
        _base->Need(button)->SetVisible(!GuildManager::Instance().PlayerHasGuild());
    RudRoleLoaderData heroine;
    heroine.Scale = 112;
    heroine.Parent = new UIHolder;
    _base->Need<UIGraph>("SelfModel")->SetContent(heroine.Parent);
    RoleLoaderHelper::CreateSelfRud(std::move(heroine)).Detach();
    LoadRecommended().Detach();
    WaitForAnswers().Detach();
    return {};
}

void GuildSearchWindow::OnShown() {
    Window::OnShown();
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName});
}

// What it knew of guilds is old when the player comes again.
void GuildSearchWindow::CloseWindow() {
    // The button and the message can both lead here; a second call finds the window closing and
    // does nothing.
    if (IsClosing()) return;
    Close();
    Messages().RemoveMessage(this);
    GuildManager::Instance().ReleaseCache();
}

// Nobody tells a player without a guild what its leader has said at the door.
Task<> GuildSearchWindow::WaitForAnswers() {
    GuildManager& guild = GuildManager::Instance();
    while (!IsClosing()) {
        co_await Seconds(8);
        auto asked = _base->Need<UIList>("RecGuildList/RecGuildList")->ChildrenOf<CompGuildItem>();
        // Only rows where the player's request is pending stay. With none left, the round ends
        // without a server call.
        std::erase_if(asked, [](const auto& row) { return row->JoinType() != PanelShowType::CancelApply; });
        if (asked.empty() || !NetworkHelper::CheckConnections()) continue;
        if (co_await guild.GetPlayerGuildData() && guild.PlayerHasGuild() && !IsClosing())
            co_return Joining::ShowGuildAnew();
        // The list may have been refilled during the wait, so a row can be gone by now.
        for (const auto& row : asked)
            if (row) row->HearAnswer();
    }
}

// Nothing else can be asked for until the answer is there.

Task<> GuildSearchWindow::LoadRecommended() {
    if (GuildManager::Instance().PlayerHasGuild()) co_return;
    _base->SelectPage("State", "Loading");
    ShowGuilds(co_await GuildSearchController::GetRecommendGuilds(), "GUILD_NONE_TO_JOIN");
}

Task<> GuildSearchWindow::Search() {
    if (NetworkHelper::TellIfOffline()) co_return;
    auto input = _base->Need<UIInput>("GuildIdInput");
    const std::string name = input->Text();
    if (name.empty()) co_return input->RequestFocus();  // that is where it wants one
    _base->SelectPage("State", "Loading");
    ShowGuilds(co_await GuildSearchController::GetGuildByName(name), "GUILD_NONE_FOUND");
}

// An optional without a value means that no answer came, an empty vector that there are no such
// guilds. Both select Empty, but the first says GUILD_NO_ANSWER and the second the caller's text.
void GuildSearchWindow::ShowGuilds(const std::optional<Guilds>& guilds, const char* ifEmpty) {
    auto list = _base->Need<UIList>("RecGuildList/RecGuildList");
    list->RemoveAll(true);
    const bool hasSome = guilds && !guilds->empty();
    _base->SelectPage("State", hasSome ? "List" : "Empty");
    if (!hasSome)
        _base->Need("Empty/Words")->SetText(StringUtils::GetLocalizedText(guilds ? ifEmpty : "GUILD_NO_ANSWER"));
    if (!guilds) return;
    for (const auto& guild : *guilds) list->AddItem().As<CompGuildItem>()->Initialize(guild);
}

}  // namespace Game
