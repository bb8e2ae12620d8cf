/*
 * Lists the players who want to join the guild and lets them be welcomed or refused, one by one or
 * all together. LoadRequests fills _requests and ShowRequests makes a row for each entry; a row's
 * buttons and the window's own both lead to Answer. Remove then takes an answered request from
 * _requests and from the list, so that the two stay in step.
 */
#include "Game/Guild/Find/GuildApplyWindow.h"

#include <algorithm>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/Avatar/CommonAvatarItem.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/Find/PlayerInfoWindow.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Server/DataModels/Team.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {

UI_CLASS(GuildApplyWindow);
UI_CLASS(CompApplyItem);

// Somebody at the door

void CompApplyItem::Initialize(std::shared_ptr<TeamRequest> request, Answer answer) {
    _request = std::move(request);
    Handle<CommonAvatarItem> avatar = CommonAvatarItem::CreateInstance();
    avatar->SetParent(Need("PlayerIcon"));
    avatar->SetAvatarFrame(_request->AvatarFrame, true);
    avatar->SetAvatar(_request->UserId, _request->AvatarUrl).Detach();
    Need("Title")->SetText(StringUtils::GetLocalizedString("GUILD_INTERFACE_TIPS_43", _request->DisplayName));
    for (const auto& [button, isWelcome] : {std::pair("AllowBtn", true), {"RefuseBtn", false}})
        Need(button)->OnClick.Set(this, [answer, isWelcome](UIEvent& touch) {
            // The buttons lie on the row, whose click would otherwise open the player's window
            // too.
            touch.StopPropagation();
            answer(isWelcome);
        });
    OnClick.Set(this, [this] { Windows().Open<PlayerInfoWindow>({.RoleInfo = _request}).Detach(); });
}

// The window

Task<> GuildApplyWindow::Initialize() {
    Messages().RegisterMessage(MessageKey::GuildSystem_CloseActiveWindow, this, &GuildApplyWindow::CloseWindow);
    _base = Content()->Need<UIComponent>("BaseNode");
    CloseWith(_base->Need<UIButton>("CloseBtn"));
    _base->Need("AllowBtn")->OnClick.Set(this, [this] { Answer(_requests, true).Detach(); });
    _base->Need("IgnoreBtn")->OnClick.Set(this, [this] { Answer(_requests, false).Detach(); });
    // Detached, so the window can open while the list is still loading.
    LoadRequests().Detach();
    return {};
}

void GuildApplyWindow::CloseWindow() {
    // Closing can be asked for by message, by button and by a failed load, so a second call does
    // nothing.
    if (IsClosing()) return;
    Messages().RemoveMessage(this);
    Close();
}

void GuildApplyWindow::ShowLoading(bool isLoading) {
    Content()->Need("Loading")->SetVisible(isLoading);
}

Task<> GuildApplyWindow::LoadRequests() {
    ShowLoading(true);
    GuildManager& guild = GuildManager::Instance();
    auto requests = co_await guild.GetGuildRequestJoinList(guild.TeamId());
    ShowLoading(false);
    // No list means the request failed, and the window closes. An empty list is a valid answer and
    // shows the Empty page.
    if (!requests) {
        NetworkHelper::TellIfOffline();
        co_return CloseWindow();
    }
    _requests = std::move(*requests);
    ShowRequests();
}

void GuildApplyWindow::ShowRequests() {
    auto list = _base->Need<UIList>("ApplyList/ApplyList");
    list->RemoveAll(true);
    // The row's callback holds its own share of the request, so it stays valid after _requests has
    // changed.
    for (const auto& request : _requests)
        list->AddItem().As<CompApplyItem>()->Initialize(
            request, [this, request](bool isWelcome) { Answer({request}, isWelcome).Detach(); });
    _base->SelectPage("State", _requests.empty() ? "Empty" : "List");
}

void GuildApplyWindow::Remove(const std::shared_ptr<TeamRequest>& answered) {
    std::erase(_requests, answered);
    auto list = _base->Need<UIList>("ApplyList/ApplyList");
    for (const auto& row : list->ChildrenOf<CompApplyItem>())
        if (row->MyRequest() == answered) list->Remove(*row, true);
    if (_requests.empty()) _base->SelectPage("State", "Empty");
}

// All at once. Whoever couldn't be answered stays, unless he doesn't ask any more.
Task<> GuildApplyWindow::Answer(Requests requests, bool areWelcome) {
    // The requests come by value: Remove erases from _requests while the loop below still walks
    // through this copy.
    if (requests.empty()) co_return;
    ShowLoading(true);
    GuildManager& guild = GuildManager::Instance();
    std::vector<Task<bool>> answers;
    for (const auto& request : requests)
        answers.push_back(areWelcome ? guild.GuildAcceptJoinRequest(request->UserId)
                                     : guild.GuildDenyJoinRequest(request->UserId));
    bool areAllDone = true;
    // answers[i] belongs to requests[i]. One failure doesn't stop the rest: if the second of three
    // fails, the first and third rows still go.
    for (size_t i = 0; i < answers.size(); ++i) {
        if (co_await answers[i])
            Remove(requests[i]);
        else
            areAllDone = false;
    }
    ShowLoading(false);
    // If the player is offline he is told so and the remaining rows stay. Otherwise the list is
    // loaded anew, which drops those who no longer ask.
    if (!areAllDone && !NetworkHelper::TellIfOffline()) co_await LoadRequests();
}

}  // namespace Game
