/*
 * Shows one guild as a card with its members ranked below, and offers what suits the player's
 * relation to it. Initialize copies the profile and settles the page first, because the card shows
 * experience just for the player's own guild, and then builds the rows and binds the buttons.
 * Joining, applying, taking back and leaving go out as messages with the guild, for a listener to
 * carry out. Members go out as a message too when a leader touches them, and otherwise open a
 * window about the player.
 */
#include "Game/Guild/Find/GuildInfoPanel.h"

#include <algorithm>
#include <cstdlib>
#include <functional>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Common/Avatar/CommonAvatarItem.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/StoryCook.h"
#include "Game/Guild/Find/CompGuildBadge.h"
#include "Game/Guild/Find/GuildEditWindow.h"
#include "Game/Guild/Find/PlayerInfoWindow.h"
#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"

namespace Game {

UI_CLASS(CompMemberItem);
UI_CLASS(CompInfoPanel);

using StringUtils::GetLocalizedString;
using StringUtils::GetLocalizedText;

// A member

void CompMemberItem::Constructed() {
    UIButton::Constructed();
    // Taken before Initialize styles the name, and handed over there as the edge of a plain one.
    _nameEdge = Need<UIText>("MemberName")->Edge();
}

std::string CompMemberItem::PresenceOf(const TeamMemberProfile& member) {
    if (member.Online) return GetLocalizedText("GUILD_TITLE_ONLINE");
    constexpr int64_t Minute = 60, Hour = 60 * Minute, Day = 24 * Hour, Year = 365 * Day;
    // The distance counts, not its sign, so a last visit slightly ahead of the server's clock
    // still reads as a short time ago.
    const int64_t away = std::abs(TimeKit::GetServerUnixTime() - member.LastOnlineTime);
    std::string text = GetLocalizedText("GUILD_TITLE_JUST_AGO");
    // Goes from the largest unit down and stops at the first that fits, rounding down: 9000
    // seconds are less than a day, and 9000 / 3600 gives 2 hours. Below a minute the first text
    // stays. There are no months, so 40 days read as 40 days.
    for (const auto& [unit, key] : {std::pair(Year, "GUILD_TITLE_YEARS_AGO"),
                                    {Day, "GUILD_TITLE_DAYS_AGO"},
                                    {Hour, "GUILD_TITLE_HOURS_AGO"},
                                    {Minute, "GUILD_TITLE_MINUTES_AGO"}}) {
        if (away < unit) continue;
        text = GetLocalizedString(key, away / unit);
        break;
    }
    return "[color=#9c9480]" + text + "[/color]";
}

void CompMemberItem::Initialize(std::shared_ptr<TeamMemberProfile> member, int rank, const std::string& leaderId) {
    const bool isLeader = member->UserId == leaderId;
    Need("MemberRank")->SetText(std::to_string(rank));
    GTextFieldProfile plain;
    // Fills just the edge part of the profile; the rest keeps its defaults.
    static_cast<UITextEdge&>(plain) = _nameEdge;
    TextFieldUitls::CheckSetPlayerGoldName(Need<UIText>("MemberName"), member.get(), plain);
    Need("MemberPos")->SetText(GetLocalizedText(isLeader ? "GUILD_TITLE_LEADER" : "GUILD_TITLE_MEMBER"));
    Need("IsLeader")->SetVisible(isLeader);
    Need("MemberOnline")->SetText(PresenceOf(*member));
    Need("HelpText")->SetText(std::to_string(member->Helps));
    Need("ActiveText")->SetText(std::to_string(member->Activity));
    // Each call adds another avatar, so a row is to be initialized once, as ShowMembers does with
    // those it has just added.
    Handle<CommonAvatarItem> avatar = CommonAvatarItem::CreateInstance();
    avatar->SetParent(Need("MemberAvatar"));
    // The player's own picture and frame are not taken from the member's data.
    if (member->UserId == LoginUtils::GetBackendId()) {
        avatar->SetSelfAvatarFrame(true);
        avatar->SetSelfAvatar().Detach();
    } else {
        avatar->SetAvatarFrame(member->AvatarFrame, true);
        avatar->SetAvatar(member->UserId, member->AvatarUrl).Detach();
    }
}

// The guild

static PanelShowType TypeOf(const GetTeamDetailsResult& details) {
    const std::string& me = LoginUtils::GetBackendId();
    using enum PanelShowType;
    // The list of members decides first, so the player's own guild never reaches the tests below,
    // where having a guild means having another one.
    if (std::ranges::find(details.TeamMembers, me, &TeamMemberProfile::UserId) != details.TeamMembers.end())
        return details.TeamProfile.OwnerId == me ? AsLeader : AsMember;
    if (GuildManager::Instance().PlayerHasGuild()) return None;
    // An open guild offers to join even if a request is pending; the request matters just for a
    // closed one.
    if (Joining::IsOpen(details.TeamProfile)) return Join;
    return details.IsRequested ? CancelApply : ApplyJoin;
}

void CompInfoPanel::Initialize(const GetTeamDetailsResult& details) {
    // A copy of its own, since the messages of the buttons carry it long after details may be
    // gone.
    _guild = std::make_shared<TeamProfile>(details.TeamProfile);
    // Before ShowCard, which reads the type.
    ChangePanelType(TypeOf(details));
    ShowCard();
    ShowMembers(details);
    BindButtons();
}

void CompInfoPanel::ChangePanelType(PanelShowType type) {
    _type = type;
    // The pages of the layout must be named like the enumerators.
    SelectPage("ShowType", EnumName(type));
}

void CompInfoPanel::ShowCard() {
    Need<CompGuildBadge>("GuildBadge")->Initialize(_guild->Emblem);
    Need("GuildName")->SetText(_guild->Name);
    Need("GuildLvText")->SetText(std::to_string(_guild->Lv));
    Need("GuildActivityText")->SetText(std::to_string(_guild->Activity));
    Need("GuildApplyText")
        ->SetText(GetLocalizedText(Joining::IsOpen(*_guild) ? "GUILD_TITLE_PUBLIC" : "GUILD_TITLE_PRIVATE"));
    // A requirement of 0 is shown as 1.
    Need("GuildRequiredText")->SetText(std::to_string(std::max(1, _guild->Requirement)));
    Need("GuildDescText")->SetText(_guild->Description);
    Need("GuildMemberText")
        ->SetText(Format("{0}:  {1}/{2}", GetLocalizedText("GUILD_TITLE_MEMBERS"), _guild->Size, _guild->MaxSize));
    // Leagues count from 1 and their icons from 0, so league 1 shows league_0.
    Need("TeamLeague")->SetIcon(Format("ui://GuildWindowPackage/league_{0}", _guild->League - 1));
    if (_type == PanelShowType::AsMember || _type == PanelShowType::AsLeader) ShowExperience();
}

void CompInfoPanel::ShowExperience() {
    const auto& lobby = GuildManager::Instance().GuildMainCache;
    // The numbers come from the cache of the player's guild, not from the details; without it the
    // bar stays as it is.
    if (!lobby || !lobby->MyTeamInfo) return;
    const MyTeamProfile& guild = *lobby->MyTeamInfo;
    const bool isTop = guild.NextLvXp <= 0;
    auto bar = Need<UIProgressBar>("GuildExp");
    // With no next level the bar is full: 500 points show as 500 of 500, with 500 as the text. At
    // least 1 keeps the maximum from being 0.
    bar->SetMax(isTop ? std::max(1, guild.Xp) : guild.NextLvXp);
    bar->SetValue(guild.Xp);
    if (isTop) bar->SetText(std::to_string(guild.Xp));
}

void CompInfoPanel::ShowMembers(const GetTeamDetailsResult& details) {
    _members = Shared(details.TeamMembers);
    // The most active come first, and among equals the player: with 30 for one, 50 for another and
    // 50 for the player, the order is player, other, 30. Being stable, the sort leaves further
    // ties in the order received. Ranks just count on, so equal activity still gets different
    // ranks.
    std::ranges::stable_sort(_members, std::greater(), [](const std::shared_ptr<TeamMemberProfile>& member) {
        return std::pair(member->Activity, member->UserId == LoginUtils::GetBackendId());
    });
    auto list = Need<UIList>("Members/GuildMemberList");
    list->RemoveAll(true);
    int rank = 0;
    for (const auto& member : _members) {
        auto row = list->AddItem().As<CompMemberItem>();
        row->Initialize(member, ++rank, _guild->OwnerId);
        row->OnClick.Set(this, [this, member, row] { TouchMember(member, row); });
    }
    list->ResizeToFit();
}

std::string CompInfoPanel::NameOf(const std::string& userId) const {
    auto member = std::ranges::find(_members, userId, &TeamMemberProfile::UserId);
    // An id that isn't in the list gives an empty name.
    return member == _members.end() ? "" : (*member)->DisplayName;
}

bool CompInfoPanel::HasOtherPeople() const {
    // The town's cooks don't count, so a leader with none but cooks around him is alone. The
    // window picks its question about leaving by this.
    return std::ranges::any_of(_members, [](const auto& member) {
        return !IsTownCook(member->UserId) && member->UserId != LoginUtils::GetBackendId();
    });
}

void CompInfoPanel::TouchMember(const std::shared_ptr<TeamMemberProfile>& member, const Handle<UIObject>& row) const {
    const std::string& me = LoginUtils::GetBackendId();
    // A leader gets the choice of what to do with another member. Touching himself, or touching
    // anyone without being leader, opens the player's information.
    if (_guild->OwnerId == me && member->UserId != me)
        Messages().DispatchMessage(MessageKey::GuildInfoWnd_TouchMember, member->UserId, row);
    else
        Windows().Open<PlayerInfoWindow>({.RoleInfo = member}).Detach();
}

void CompInfoPanel::BindButtons() {
    auto tell = [this](const char* button, const auto& message) {
        // _guild is read at the click, so the message carries the guild of the latest Initialize.
        Need(button)->OnClick.Set(this, [this, message] { Messages().DispatchMessage(message, _guild); });
    };
    // Gets no guild from here; the editor takes it from the cache.
    Need("EditBtn")->OnClick.Set(this, OpenWindow<GuildEditWindow>);
    tell("LeaveBtn", MessageKey::GuildInfoWnd_QuitGuild);
    tell("ApplyJoinBtn", MessageKey::GuildInfoWnd_ApplyGuild);
    tell("CancelApplyBtn", MessageKey::GuildInfoWnd_CancelApplyGuild);
    tell("JoinTeamBtn", MessageKey::GuildInfoWnd_JoinGuild);
}

}  // namespace Game
