#include "Game/Guild/Center/CompGuildCenter.h"

#include "Engine/Toolkit/UIList.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/TimeCore/Countdown.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/Center/CompGuildLevel.h"
#include "Game/Guild/Center/CompGuildMemberList.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"
#include "Game/Guild/Find/CompGuildBadge.h"
#include "Game/Guild/Find/GuildApplyWindow.h"
#include "Game/Guild/Find/GuildInfoWindow.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildDonateWindow.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Guild/GuildRankWindow.h"
#include "Game/Guild/GuildSignWindow.h"
#include "Game/Restaurant/UI/Common/PropToolTipComponent.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {

UI_CLASS(CompGuildCenter);
REGISTER(GuildPageKind{GuildCenterPage::GuildCenterPage, "ui://GuildWindowPackage/CompGuildCenterPage"});

// What each order is called, and what its number means.
struct SortTexts {
    const char *Title, *Explanation;
};
static SortTexts TextsOf(MemberSortType type) {
    static constexpr SortTexts texts[] = {
        {"GUILD_TITLE_LOBBY_LEAGUE_POINTS_RANKING", "GUILD_RANKING_EXPLANATION_LEAGUE_POINTS"},
        {"GUILD_TITLE_LOBBY_ACTIVITY_RANKING", "GUILD_RANKING_EXPLANATION_ACTIVITY"},
        {"GUILD_TITLE_LOBBY_LEVEL_RANKING", "GUILD_RANKING_EXPLANATION_LEVELS"},
        {"GUILD_TITLE_LOBBY_AID_RANKING", "GUILD_RANKING_EXPLANATION_HELP"},
        {"GUILD_TITLE_LOBBY_LIKES_RANKING", "GUILD_RANKING_EXPLANATION_LIKES"}};
    return texts[static_cast<size_t>(type)];
}

void CompGuildCenter::Initialize() {
    _members = Need<CompGuildMemberList>("CenterBottom/MemberList");
    _tip = Need<PropToolTipComponent>("BubbleTip");
    Need("CenterBottom/WhatsRankBtn")->OnClick.Set(this, [this] { ExplainSort(); });
    AddSortButtons();
    RefreshGuildInfo();
}

void CompGuildCenter::Open() {
    _members->SetClosed(false);
    _members->RefreshRole();
}
void CompGuildCenter::Leave() {
    _members->SetClosed(true);
    _tip->HideTips();
}
void CompGuildCenter::HideTips(UIEvent&) {
    _tip->HideTips();
}

void CompGuildCenter::RefreshGuildInfo() {
    const auto& guild = GuildManager::Instance().GuildMainCache;
    if (!guild || !guild->MyTeamInfo) return;
    ShowCard();
    AddButtons();
    const MemberSortType sort = _members->CurrentSortType();
    _members->Initialize(guild->MyTeamInfo, guild->TeamMembers);
    if (sort == MemberSortType::None)
        Need<UIList>("CenterBottom/RankBtnList")->ChildAt(0)->FireClick();
    else
        _members->MemberReSortBy(sort, true);
    Need("CenterBottom/Alone")->SetVisible(guild->TeamMembers.size() < 2);
}

void CompGuildCenter::ShowCard() {
    const MyTeamProfile& guild = *GuildManager::Instance().GuildMainCache->MyTeamInfo;
    auto card = Need<UIComponent>("CenterTop");
    card->Need<CompGuildBadge>("GuildBadge")->Initialize(guild.Emblem);
    card->Need("GuildNameText")->SetText(guild.Name);
    card->Need("GuildInfoValue")->SetText(Format(" {0}/{1}", guild.Size, guild.MaxSize));
    card->Need<CompGuildLevel>("GuildLevel")->Refresh();
    card->Need("Motto")->SetText(guild.Description);
}

// What waits

Handle<UIComponent> CompGuildCenter::AddButton(const char* picture, const char* title, Callback act) {
    auto button = Need<UIList>("CenterTop/BtnList")->AddItem().As<UIComponent>();
    button->SetName(picture);
    button->SetIcon(std::string("ui://GuildWindowPackage/Home_") + picture);
    button->SetText(StringUtils::GetLocalizedText(title));
    button->OnClick.Set(this, std::move(act));
    return button;
}

template <class OnlineWindow>
static void OpenOnline() {
    if (!NetworkHelper::TellIfOffline()) OpenWindow<OnlineWindow>();
}

void CompGuildCenter::AddButtons() {
    GuildManager& manager = GuildManager::Instance();
    const GuildDataCache& guild = *manager.GuildMainCache;
    Need<UIList>("CenterTop/BtnList")->RemoveAll(true);
    auto gift = AddButton("Gift", "GUILD_LOBBY_TITLE_REWARDS", [this] { ClaimWeeklyGift().Detach(); });
    if (guild.TeamWeeklyRewards)
        guild.TeamWeeklyRewards->Claimed ? WaitUntil(gift, guild.TeamWeeklyRewards->ResetTime)
                                         : gift->SelectPage("State", "Ready");
    auto checkIn = AddButton("CheckIn", "GUILD_LOBBY_TITLE_LOGIN", OpenOnline<GuildSignWindow>);
    if (guild.TeamDailyCheckin && !guild.TeamDailyCheckin->CanCheckin)
        WaitUntil(checkIn, guild.TeamDailyCheckin->ResetTime);
    if (auto badge = RedPointEventSystem::Instance().Init(RedPointEventType::GuildCheckinReward, checkIn,
                                                          RedPointType::Normal, -70, 0))
        badge->Notify();
    AddButton("Donate", "GUILD_LOBBY_TITLE_DONATE", OpenOnline<GuildDonateWindow>);
    if (manager.IsLeaderInGuild())
        ShowWhoAsks(AddButton("Requests", "GUILD_LOBBY_TITLE_REQUEST", OpenOnline<GuildApplyWindow>)).Detach();
    AddButton("About", "GUILD_LOBBY_TITLE_VIEW",
              [] {
                  if (NetworkHelper::TellIfOffline()) return;
                  Windows().Open<GuildInfoWindow>({.GuildId = GuildManager::Instance().TeamId()}).Detach();
              });
    AddButton("Ranking", "GUILD_LOBBY_TITLE_RANK", OpenOnline<GuildRankWindow>);
}

Task<> CompGuildCenter::ShowWhoAsks(Handle<UIComponent> button) {
    GuildManager& guild = GuildManager::Instance();
    auto requests = co_await guild.GetGuildRequestJoinList(guild.TeamId());
    if (button && requests && !requests->empty()) button->SelectPage("State", "Ready");
}

void CompGuildCenter::WaitUntil(const Handle<UIComponent>& button, int64_t unixTime) {
    button->SelectPage("State", "Waiting");
    ShowCountdown(button->Need("TimerText"), TimeKit::GetDateTime(unixTime));
}

Task<> CompGuildCenter::ClaimWeeklyGift() {
    GuildManager& guild = GuildManager::Instance();
    if (!guild.PlayerHasGuild()) co_return;
    const auto& gift = guild.GuildMainCache->TeamWeeklyRewards;
    if (!gift) co_return;
    if (gift->Claimed) {  // its next week may have begun meanwhile
        if (gift->ResetTime <= TimeKit::GetServerUnixTime())
            Messages().DispatchMessage(MessageKey::GuildSystem_RePullGuildInfo);
        co_return;
    }
    GuildWait wait;
    auto answer = co_await guild.GuildClaimWeeklyReward();
    if (answer)
        Messages().DispatchMessage(MessageKey::GuildSystem_ClaimRewards, *answer, "GuildWeeklyRewards", true, nullptr);
    else if (!NetworkHelper::TellIfOffline())
        Messages().DispatchMessage(MessageKey::GuildSystem_RePullGuildInfo);
}

// The members' order

void CompGuildCenter::AddSortButtons() {
    auto list = Need<UIList>("CenterBottom/RankBtnList");
    using enum MemberSortType;
    for (MemberSortType type : {RankByEvent, RankByActive, RankByLevel, RankByHelp, RankByLike}) {
        if (type == RankByEvent && Profile<GuildTournamentProfile>()->GetStatus() != ActivityStatus::IsActive) continue;
        auto button = list->AddItem();
        button->SetIcon(MemberSortIcon(type));
        button->OnClick.Set(this, [this, type] { SortBy(type); });
    }
}

void CompGuildCenter::SortBy(MemberSortType type) {
    _members->MemberReSortBy(type, false);
    Need("CenterBottom/RankByText")->SetText(StringUtils::GetLocalizedText(TextsOf(type).Title));
}

void CompGuildCenter::ExplainSort() {
    _tip->ShowTips(StringUtils::GetLocalizedText(TextsOf(_members->CurrentSortType()).Explanation));
}

}  // namespace Game
