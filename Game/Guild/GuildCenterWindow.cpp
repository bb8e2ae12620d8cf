/*
 * Runs the window of the player's own guild: it builds a button and a view for the registered page
 * kinds, shows one view at a time, and does what is requested by message, such as covering the
 * page while loading, showing rewards and pulling guild data. AddPages fills _tabs, and
 * SwitchPage, CurrentView and the badges depend on it. After a pull the views are refreshed if the
 * player still has a guild; otherwise the window closes. Initialize opens the socket and
 * LeaveGuild closes it, once, whichever way the window ends.
 */
#include "Game/Guild/GuildCenterWindow.h"

#include <algorithm>
#include <utility>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/BWF/BWFObjectManager.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/GameComponent/HUD/CommonEnergyHudComponent.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/UI/WindowMessages.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/SkinResourceHelper.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"
#include "Game/Guild/GuildConfig.h"
#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildIconHelper.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Guild/GuildPage.h"
#include "Game/Guild/GuildWebSocketHandle.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(GuildCenterWindow);

Task<> GuildCenterWindow::Initialize(GuildCenterWindowParameter data) {
    // Messages are registered before the wait below, so a request to close that comes during it
    // isn't missed.
    Listen();
    GuildWebSocketHandle::Instance().SocketInit(LoginUtils::GetBackendId());
    co_await BWFObjectManager::Instance().CreateBWFObject();
    CloseWith(Content()->Need<UIButton>("CloseBtn"));
    _hearts = Content()->Need<CommonEnergyHudComponent>("EnergyHud");
    _hearts->HideAddButton();
    _purse = Content()->Need<CommonCurrencyHudComponent>("CompCurrencyHud");
    const int guildCoin = Config<CurrencyConfig>().GetCurrencyIdByType(CurrencyType::GuildCoin);
    _purse->SetData(std::vector<int>{guildCoin, CurrencyConfig::Gem}, true);
    ShowColours();
    AddPages();
    AddBadges();
    // The pages must exist by now. A DefaultPage without a tab falls back to GuildCenterPage.
    SwitchPage(TabOf(data.DefaultPage) ? data.DefaultPage : GuildCenterPage::GuildCenterPage);
    OnTouchBegin.Add(this, [this](UIEvent& touch) {
        if (auto view = CurrentView()) view->HideTips(touch);
    });
}

void GuildCenterWindow::Listen() {
    MessageManager& messages = Messages();
    messages.RegisterMessage(MessageKey::GuildSystem_CloseActiveWindow, this, &GuildCenterWindow::CloseWindow);
    messages.RegisterMessage(MessageKey::UIView_OnViewDidClose, this,
                             [this](const Handle<IUIView>&) { LookForNews(); });
    messages.RegisterMessage(MessageKey::GuildSystem_SwitchPage, this, &GuildCenterWindow::SwitchPage);
    messages.RegisterMessage(MessageKey::GuildCenterWnd_BecomeLeader, this, &GuildCenterWindow::BecomeLeader);
    // Each show needs one hide to match it, since ShowLoading counts them.
    messages.RegisterMessage(MessageKey::GuildSystem_ShowLoading, this, [this](const std::string&) { ShowLoading(1); });
    messages.RegisterMessage(MessageKey::GuildSystem_HideLoading, this, [this] { ShowLoading(-1); });
    messages.RegisterMessage(MessageKey::GuildSystem_RePullGuildInfo, this, [this] { RePullGuildInfo().Detach(); });
    messages.RegisterMessage(
        MessageKey::GuildSystem_ClaimRewards, this,
        [this](const Granted& rewards, const std::string&, bool rePullData,
               const std::shared_ptr<CommonRewardWindowData>& look) { ShowRewards(rewards, rePullData, look); });
    messages.RegisterMessage(
        MessageKey::GuildSystem_ClaimHeartRequest, this,
        [this](int msgId, int hearts, Handle<UIObject> from) { ClaimHeartHelp(msgId, hearts, from).Detach(); });
}

void GuildCenterWindow::ShowColours() {
    // Without guild data the room keeps its tint. RePullGuildInfo calls this again, so a changed
    // emblem colour shows as well.
    const auto& guild = GuildManager::Instance().GuildMainCache;
    if (guild && guild->MyTeamInfo)
        Content()
            ->Need("Kitchen/Room/Colour")
            ->SetTint(Config<GuildConfig>().GetLogoColorByIndex(guild->MyTeamInfo->Emblem.BgColor));
}

// The pages

static constexpr const char* TabTitles[] = {"GUILD_TITLE_LOBBY",  "GUILD_TITLE_GUILD_QUESTS",
                                            "GUILD_TITLE_CHAT",   "GUILD_TITLE_SHOP",
                                            "GUILD_TITLE_EVENTS", "GUILD_TITLE_OTHER_EVENTS"};

void GuildCenterWindow::AddPages() {
    std::vector<GuildPageKind> kinds = Registered<GuildPageKind>::All();
    // The order of registration doesn't matter: sorting by the Page value gives the order of the
    // buttons.
    std::ranges::sort(kinds, {}, &GuildPageKind::Page);
    auto list = Content()->Need<UIList>("BG/SwitchBtnList");
    auto place = Content()->Need<UIComponent>("BG/Pages");
    for (const GuildPageKind& kind : kinds) {
        auto view = UIPackage::Create<GuildPage>(kind.Url);
        // A page whose view can't be created gets no button either, so the list and _tabs keep the
        // same positions.
        if (!view) continue;
        view->SetName(EnumName(kind.Page));
        view->SetVisible(false);
        place->Add(view);
        auto button = list->AddItem().As<UIComponent>();
        // The title goes by enum value, not by position, so a skipped page doesn't shift the
        // others' titles. A new page needs its title at the matching place in TabTitles.
        button->SetText(StringUtils::GetLocalizedText(TabTitles[static_cast<size_t>(kind.Page)]));
        button->SetIcon("ui://GuildWindowPackage/Tab_" + EnumName(kind.Page));
        button->OnClick.Set(this, [this, page = kind.Page] { SwitchPage(page); });
        _tabs.push_back({kind.Page, button, view});
        // The views share the window's two displays and get them before Initialize, which may
        // already use them.
        view->Purse = _purse;
        view->Hearts = _hearts;
        view->Initialize();
    }
}

void GuildCenterWindow::AddBadges() {
    const std::pair<GuildCenterPage, RedPointEventType> badges[] = {
        {GuildCenterPage::GuildTaskPage, RedPointEventType::GuildTask},
        {GuildCenterPage::GuildChatPage, RedPointEventType::GuildHeartRequestOrGift},
        {GuildCenterPage::GuildEventsPage, RedPointEventType::GuildEventLabel},
        {GuildCenterPage::GuildActivityPage, RedPointEventType::GuildChests}};
    for (auto [page, badge] : badges)
        if (const Tab* tab = TabOf(page))
            if (auto point = RedPointEventSystem::Instance().Init(badge, tab->Button, RedPointType::Normal, -70, 4))
                point->Notify();
}

// Null for a page that wasn't built. The pointer leads into _tabs and holds only as long as that
// vector doesn't grow.
const GuildCenterWindow::Tab* GuildCenterWindow::TabOf(GuildCenterPage page) const {
    auto tab = std::ranges::find(_tabs, page, &Tab::Page);
    return tab == _tabs.end() ? nullptr : &*tab;
}
Handle<GuildPage> GuildCenterWindow::CurrentView() const {
    const Tab* tab = TabOf(_current);
    return tab ? tab->View : nullptr;
}

void GuildCenterWindow::SwitchPage(GuildCenterPage page) {
    const Tab* next = TabOf(page);
    if (!next || !GuildManager::Instance().PlayerHasGuild()) return;  // removed meanwhile, the window is about to close
    // On the first call the views are still hidden, so none is told to leave. Choosing the page
    // already shown makes it leave and open again.
    if (auto view = CurrentView(); view && view->IsVisible()) view->Leave();
    _current = page;
    Content()->SelectPage("GuildPage", EnumName(page));
    for (const Tab& tab : _tabs) tab.View->SetVisible(tab.Page == page);
    // The index is the distance from the start of _tabs: 2 for the third tab, even if a skipped
    // page makes its enum value higher.
    Content()->Need<UIList>("BG/SwitchBtnList")->Select(static_cast<int>(next - _tabs.data()));
    next->View->Open();
}

// Counts waits: two starts and one end give 1, and the cover stays. An end without a start stops
// at 0, so it can't swallow the next start. Visibility is read before it is set, so that Come
// plays only when the cover appears.
void GuildCenterWindow::ShowLoading(int by) {
    _waiting = std::max(0, _waiting + by);
    auto cover = Content()->Need<UIComponent>("BG/Loading");
    if (!cover->IsVisible() && _waiting > 0) cover->Transition("Come").Play();
    cover->SetVisible(_waiting > 0);
}

// Its life

void GuildCenterWindow::DoShowAnimation() {
    Window::DoShowAnimation();
    LookForNews();
}

// What the player did in a window above may have changed the guild.
void GuildCenterWindow::LookForNews() {
    // The flag is read and cleared in one step, so one change causes one pull however many views
    // close. A window that is closing leaves the flag as it is.
    if (IsClosing() || !std::exchange(GuildManager::Instance().GuildInfoNeedRefresh, false)) return;
    RePullGuildInfo().Detach();
}

void GuildCenterWindow::OnShown() {
    Window::OnShown();
    if (_current == GuildCenterPage::GuildCenterPage) CheckGuides();
}

void GuildCenterWindow::CheckGuides() {
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName});
    constexpr double WorthIt = 2 * 3600;
    Handle<GuildTournamentProfile> tournament = Profile<GuildTournamentProfile>();
    // The tournament guide needs an event, so an EventId other than -1, that has started, is
    // active and has at least two hours to go; with 7199 seconds left it is passed over.
    if (tournament->EventId != -1 && TimeKit::CheckDateExceededUtcTime(tournament->StartDateTime()) &&
        TimeKit::GetTimeSpanByDate(tournament->EndDateTime()) >= WorthIt &&
        tournament->GetStatus() == ActivityStatus::IsActive)
        Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"GuildEventOpened_Step2"});
}

void GuildCenterWindow::CloseWindow() {
    if (IsClosing()) return;
    LeaveGuild();
    Close();
}

void GuildCenterWindow::OnDispose() {
    Window::OnDispose();
    // This covers a window disposed of without CloseWindow; after CloseWindow it does nothing.
    LeaveGuild();
    GuildIconHelper::ReleasePackage();
    SkinResourceHelper::Instance().UnloadUnusedAssets(true, 0.2f).Detach();
}

// The next window may have opened the line again before this one is gone.
void GuildCenterWindow::LeaveGuild() {
    // The flag is set before anything else, so a second call returns at once and can't close a
    // socket that now serves another window.
    if (std::exchange(_hasLeft, true)) return;
    Messages().RemoveMessage(this);
    if (auto view = CurrentView()) view->Leave();
    GuildWebSocketHandle::Instance().SocketClose();
    GuildManager::Instance().CheckGuildShowRedPoint();
}

// What its pages ask for

Task<> GuildCenterWindow::RePullGuildInfo() {
    GuildManager& guild = GuildManager::Instance();
    ShowLoading(1);
    const bool isKnown = co_await guild.GetPlayerGuildData();
    ShowLoading(-1);
    if (isKnown && guild.PlayerHasGuild()) {
        ShowColours();
        for (const Tab& tab : _tabs) tab.View->RefreshGuildInfo();
        co_return;
    }
    // Reached when the pull failed or the player has no guild. Both close the window, and isKnown
    // picks the tip: GUILD_NO_MEMBER_ANY_MORE is said only when the pull succeeded.
    CloseWindow();
    if (!NetworkHelper::TellIfOffline())
        UIWindowHelper::ShowTips(
            StringUtils::GetLocalizedText(isKnown ? "GUILD_NO_MEMBER_ANY_MORE" : "GUILD_INTERFACE_GUILD_PACK_25"));
}

void GuildCenterWindow::BecomeLeader() {
    System()
        .Open<CommonTipsWindow>({.Title = StringUtils::GetLocalizedText("GUILD_TRANSFER_OWNER_BECOME_OWNER"),
                                 .Tips = StringUtils::GetLocalizedText("GUILD_TRANSFER_OWNER_BECOME_OWNER_TIPS"),
                                 .CloseCallback =
                                     [window = Handle<GuildCenterWindow>(this)] {
                                         // The pull waits until the tip is closed, and by then the
                                         // guild window may be gone.
                                         if (window) window->RePullGuildInfo().Detach();
                                     },
                                 .ShowConfirmButton = true})
        .Detach();
}

void GuildCenterWindow::ShowRewards(Granted rewards, bool rePullData, std::shared_ptr<CommonRewardWindowData> look) {
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_GuildTaskCanComplete);
    if (!look) look = std::make_shared<CommonRewardWindowData>();
    // The caller's own callback is moved into the new one and runs first, so that setting ours
    // doesn't lose it.
    if (rePullData)
        look->CloseCallBack = [window = Handle<GuildCenterWindow>(this), further = std::move(look->CloseCallBack)] {
            if (further) further();
            if (window) window->RePullGuildInfo().Detach();
        };
    // With nothing to show, no reward window opens whose closing could run the callback, so it
    // runs here and a pull that was asked for still takes place.
    if (rewards.IsEmpty() && look->CustomTipAtShowEnd.empty()) {
        if (look->CloseCallBack) look->CloseCallBack();
        return;
    }
    look->CurrencyHud = _purse;
    look->EnergyHud = _hearts;
    RewardHelper::Show(std::move(rewards), std::move(look)).Detach();
}

Task<> GuildCenterWindow::ClaimHeartHelp(int msgId, int hearts, Handle<UIObject> from) {
    ShowLoading(1);
    const bool isTaken = co_await GuildManager::Instance().GuildChatHeartClaim(msgId, hearts);
    ShowLoading(-1);
    // The object the hearts come from can be gone after the wait. Then the display isn't changed
    // here, but the red point is still checked.
    if (isTaken && from) _hearts->ChangeDisplay(hearts, from, true);
    if (isTaken) GuildManager::Instance().CheckGuildShowRedPoint();
}

}  // namespace Game
