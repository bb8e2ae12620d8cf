/*
 * Shows a guild as a row and lets the player join it, ask to join or take the request back.
 * CheckJoinBtn finds out which of these applies and stores it in _joinType; Join acts on that and
 * then updates it. Both wait for the server, so the counter _check decides whose result may still
 * touch the button. Initialize must come first, as the other steps read _guild.
 */
#include "Game/Guild/Find/CompGuildItem.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/Find/CompGuildBadge.h"
#include "Game/Guild/Find/GuildInfoWindow.h"
#include "Game/Guild/GuildManager.h"

namespace Game {

UI_CLASS(CompGuildItem);

int CompGuildItem::TeamId() const {
    // 0 stands for a row that has no guild yet.
    return _guild ? _guild->TeamId : 0;
}

void CompGuildItem::Initialize(std::shared_ptr<TeamProfile> guild) {
    _guild = std::move(guild);
    ShowCard();
    SetJoinBtn();
    Need("JoinBtn")->OnClick.Set(this, [this](UIEvent& touch) {
        // The button lies on the row, whose own click would otherwise open the guild's window as
        // well.
        touch.StopPropagation();
        Join().Detach();
    });
    OnClick.Set(this, [this] {
        Windows()
            .Open<GuildInfoWindow>({.GuildId = TeamId(),
                                    .CloseCallback =
                                        [row = Handle<CompGuildItem>(this)] {
                                            // The row may be gone when the window closes, hence
                                            // the handle. If it still exists it looks again, since
                                            // the player may have joined or asked in the window.
                                            if (row) row->SetJoinBtn();
                                        }})
            .Detach();
    });
}

void CompGuildItem::ShowCard() {
    Need<CompGuildBadge>("GuildBadge")->Initialize(_guild->Emblem);
    Need("GuildNameText")->SetText(_guild->Name);
    Need("MemberText")->SetText(Format("{0}/{1}", _guild->Size, _guild->MaxSize));
    Need("GuildLvText")->SetText(std::to_string(_guild->Lv));
    Need("ActivityText")->SetText(std::to_string(_guild->Activity));
    // Leagues count from 1 and their pictures from 0, so league 1 shows league_0.
    Need("TeamLeague")->SetIcon(Format("ui://GuildWindowPackage/league_{0}", _guild->League - 1));
    Need("RequestImg")->SetVisible(!Joining::IsOpen(*_guild));
    // A requirement of 0 reads as level 1.
    Need("RequiredText")
        ->SetText(StringUtils::GetLocalizedString("GUILD_FROM_LEVEL", std::max(1, _guild->Requirement)));
}

// What joining takes

void CompGuildItem::SetJoinType(PanelShowType type) {
    _joinType = type;
    using enum PanelShowType;
    // None has no text, which leaves the button blank.
    const char* key = type == CancelApply ? "GUILD_TITLE_GUILD_DETAILS_JOIN"
                      : type == Join      ? "GUILD_TITLE_JOIN"
                      : type == ApplyJoin ? "GUILD_TITLE_REQUEST_TO_JOIN"
                                          : nullptr;
    auto button = Need<UIComponent>("JoinBtn");
    button->SetText(key ? StringUtils::GetLocalizedText(key) : "");
    button->SelectPage("Kind", EnumName(type));
}

void CompGuildItem::SetWaiting(bool isWaiting) {
    auto button = Need<UIComponent>("JoinBtn");
    button->SetEnabled(!isWaiting);
    button->SelectPage("Loading", isWaiting ? 1 : 0);
}

Task<> CompGuildItem::CheckJoinBtn(bool showsWait) {
    // Each check takes a number. If check 5 starts while 4 still waits, 4 finds a different _check
    // afterwards and leaves the button alone.
    const int check = ++_check;
    GuildManager& manager = GuildManager::Instance();
    // An open guild needs no look at the requests, so a player without a guild can join without
    // waiting for the server.
    if (!manager.PlayerHasGuild() && Joining::IsOpen(*_guild)) {
        SetWaiting(false);
        SetJoinType(PanelShowType::Join);
        co_return;
    }
    if (showsWait) SetWaiting(true);
    auto requests = co_await manager.GetGuildRequestJoinList(TeamId());
    // A silent check that fails leaves the button as it is. One that showed the wait has to go on
    // and end it.
    if (check != _check || (!requests && !showsWait)) co_return;
    SetWaiting(false);
    if (!requests) {
        SetJoinType(PanelShowType::None);
        Need("JoinBtn")->SetEnabled(false);
        co_return;
    }
    const bool hasAsked = std::ranges::any_of(*requests, [](const std::shared_ptr<TeamRequest>& request) {
        return request->UserId == LoginUtils::GetBackendId();
    });
    SetJoinType(hasAsked ? PanelShowType::CancelApply : PanelShowType::ApplyJoin);
}

Task<> CompGuildItem::Join() {
    using enum PanelShowType;
    // Taking a request back is exempt from the conditions for joining.
    if (_joinType == None || (_joinType != CancelApply && !Joining::MayJoin(*_guild))) co_return;
    // Kept apart, because _joinType may change during the wait.
    const PanelShowType wish = _joinType;
    // Outdates a check that is still on its way, so its older answer can't overwrite the result of
    // this.
    ++_check;
    SetWaiting(true);
    const bool isDone = wish == ApplyJoin     ? co_await Joining::Ask(TeamId())
                        : wish == CancelApply ? co_await Joining::TakeBack(TeamId())
                                              : co_await Joining::Join(TeamId());
    SetWaiting(false);
    if (isDone && wish == PanelShowType::Join) co_return Joining::ShowGuildAnew();
    // The button turns to the opposite: after asking it offers to take back, and after that to ask
    // again. A failure leaves it unchanged.
    if (isDone) SetJoinType(wish == ApplyJoin ? CancelApply : ApplyJoin);
}

}  // namespace Game
