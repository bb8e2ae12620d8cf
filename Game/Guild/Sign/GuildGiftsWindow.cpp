/*
 * Two pages share one inbox here: requests for hearts and presents. After the first pull ShowFirst
 * picks a page, and RefreshUI then rebuilds the rows, count and buttons from what the inbox holds.
 * Claims go to the server first, and the page is drawn anew once they have been dealt with.
 * Presents take a longer way: TakeAll sends off the sum, and the claimed rows leave when a reward
 * window reports that it has closed. _waiting keeps a second claim from starting during a wait,
 * and _hasChanged tells the listeners at closing whether something was taken.
 */
#include "Game/Guild/GuildGiftsWindow.h"

#include <algorithm>
#include <vector>

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/CommonRewardUI/RewardMessages.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/GameComponent/HUD/CommonEnergyHudComponent.h"
#include "Game/Common/IconLoad/IconLoadHelper.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/Chat/GuildChatNotices.h"
#include "Game/Guild/CompGuildHelpItem.h"
#include "Game/Guild/GuildChatCache.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Guild/GuildPage.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {

UI_CLASS(GuildGiftsWindow);

using StringUtils::GetLocalizedText;

Task<> GuildGiftsWindow::Initialize() {
    // Comes before the first wait, so a message to close the window is heard even while the
    // package is loading.
    Listen();
    // The rows named by RowFor lie in this package, so it has to be there before a page of
    // presents is built.
    co_await ToolkitUtils::AddPackage(IconLoadHelper::GuildIconPath, "GuildChatExtendPackage");
    _base = Content()->Need<UIComponent>("BaseNode");
    _hearts = _base->Need<CommonEnergyHudComponent>("EnergyHud");
    _hearts->HideAddButton();
    CloseWith(_base->Need<UIButton>("CloseBtn"));
    _base->Need("AcceptAllBtn")->OnClick.Set(this, [this] { TakeAll().Detach(); });
    auto tabs = _base->Need<UIList>("SwitchBtns");
    // The value of the page serves as the index of its tab, so the tabs must stand in the order of
    // the enum.
    for (GuildGiftsPage page : {GuildGiftsPage::Help, GuildGiftsPage::Gift})
        tabs->ChildAt(static_cast<int>(page))->OnClick.Set(this, [this, page] { RefreshUI(page, false); });
    tabs->Select(0);
}

void GuildGiftsWindow::Listen() {
    MessageManager& messages = Messages();
    messages.RegisterMessage(MessageKey::GuildSystem_CloseActiveWindow, this, &GuildGiftsWindow::CloseWindow);
    // Other reward windows may report here too; TakeClaimedAway ends early when no row is claimed.
    messages.RegisterMessage(MessageKey::CommonRewardWindow_Close, this, [this] { TakeClaimedAway().Detach(); });
    messages.RegisterMessage(MessageKey::GuildSystem_ShowLoading, this, [this](const std::string&) { ShowLoading(1); });
    messages.RegisterMessage(MessageKey::GuildSystem_HideLoading, this, [this] { ShowLoading(-1); });
}

void GuildGiftsWindow::CloseWindow() {
    // A second call would otherwise dispatch the closing message twice.
    if (IsClosing()) return;
    Messages().RemoveMessage(this);
    Messages().DispatchMessage(MessageKey::GuildGiftsWindow_Close, _hasChanged);
    Close();
}

void GuildGiftsWindow::ShowLoading(int by) {
    // Waits may overlap, so they are counted: 1, 2, 1, 0 keeps the sign up until the last has
    // ended. The floor at 0 stops a stray hide from leaving -1, which would swallow the next show.
    _waiting = std::max(0, _waiting + by);
    Content()->Need("Loading")->SetVisible(_waiting > 0);
}

void GuildGiftsWindow::OnShown() {
    Window::OnShown();
    // The exchange gives back the old value, so the first showing starts ShowFirst and later ones
    // leave the page as it is.
    if (!std::exchange(_isReady, true)) ShowFirst().Detach();
}
Task<> GuildGiftsWindow::ShowFirst() {
    {
        // The inner block ends this wait as soon as the pull is done, before the page is drawn.
        GuildWait wait;
        co_await _inbox.PullDataRequest();
    }
    const bool hasPresents = Profile<GuildInformationProfile>()->NeedShowGiftCanClaimRedPoint;
    const GuildGiftsPage page = hasPresents ? GuildGiftsPage::Gift : GuildGiftsPage::Help;
    _base->Need<UIList>("SwitchBtns")->Select(static_cast<int>(page));
    // Forced, because _page may already equal the chosen page, and an unforced call would then
    // draw nothing.
    RefreshUI(page, true);
    // Comes last, so without a connection the player still sees what the inbox holds.
    NetworkHelper::TellIfOffline();
}

// The pages

void GuildGiftsWindow::RefreshUI(GuildGiftsPage page, bool force) {
    // Touching the open tab again costs nothing; callers whose data has changed pass force.
    if (page == _page && !force) return;
    _page = page;
    _base->SelectPage("Type", EnumName(page));
    const GuildGiftsController::Messages messages = _inbox.GetMessagesByType(page);
    _inbox.ShowGuildGiftsWindowHandler(page);
    for (const char* list : {"HelpItemList/HelpItemList", "GiftItemList/GiftItemList"})
        _base->Need<UIList>(list)->RemoveAll(true);
    const bool isHelp = page == GuildGiftsPage::Help;
    // Two requests read "2/3", two presents just "2".
    _base->Need("CountText")->SetText(std::to_string(messages.size()) + (isHelp ? "/3" : ""));
    // A lone present needs no button for taking several, and the page of hearts never has it.
    _base->Need("AcceptAllBtn")->SetVisible(!isHelp && messages.size() > 1);
    auto empty = _base->Need("Empty/Words");
    _base->Need("Empty")->SetVisible(messages.empty());
    empty->SetText(GetLocalizedText(isHelp ? "GUILD_GIFTS_NO_HEARTS" : "GUILD_GIFTS_NO_PRESENTS"));
    isHelp ? ShowHearts(messages) : ShowPresents(messages);
}

void GuildGiftsWindow::ShowHearts(const GuildGiftsController::Messages& requests) {
    auto list = _base->Need<UIList>("HelpItemList/HelpItemList");
    // The row hands back the id of its message, and ClaimMsgHeart looks that up again, so a
    // request that has gone meanwhile is noticed.
    for (const auto& request : requests)
        list->AddItem().As<CompGuildHelpItem>()->Initialize(
            *request, [this](int msgId, const Handle<UIObject>& source) { ClaimMsgHeart(msgId, source).Detach(); });
}

// Picks the row by the kind of message. An empty answer means there is no row for it, and
// ShowPresents passes over such a message.
static std::string RowFor(const TeamMessage& message) {
    const std::string package = "ui://GuildChatExtendPackage/";
    if (message.MsgType == MsgTypes::TEAM_LEVEL_UP) return package + "GuildChatLvUp";
    if (message.MsgType != MsgTypes::PURCHASE) return {};
    // Content that can't be read counts as an empty product, which ends up as a season pass below.
    const std::string product = ReadContent<MsgPurchase>(message).value_or(MsgPurchase()).Product;
    return package +
           (product.find("GUILD_SALE") != std::string::npos ? "GuildChatPurchaseGuildGift" : "GuildChatSeasonPass");
}

void GuildGiftsWindow::ShowPresents(const GuildGiftsController::Messages& messages) {
    auto list = _base->Need<UIList>("GiftItemList/GiftItemList");
    for (const auto& message : messages) {
        const std::string url = RowFor(*message);
        auto row = url.empty() ? nullptr : list->AddItem(url).As<CompGuildChatBase>();
        if (!row) continue;
        row->Initialize(message);
        // TakeClaimedAway reads the message back from here by exactly this pointer type; stored as
        // another type, the row would never be taken away.
        row->Data = message;
        if (auto gift = row.As<GuildChatPurchaseGuildGiftNotice>()) gift->HideLikeButton();
    }
}

// Taking

Task<> GuildGiftsWindow::ClaimMsgHeart(int msgId, Handle<UIObject> source) {
    const EnergyManager& energy = EnergyManager::Instance();
    // Asked before the server is, so a heart that couldn't be used isn't spent.
    if (energy.IsFull() || energy.IsSuperHeartTime())
        co_return UIWindowHelper::ShowTips(GetLocalizedText("GUILD_INTERFACE_TIPS_63"));
    const auto requests = _inbox.GetMessagesByType(GuildGiftsPage::Help);
    const auto request = std::ranges::find(requests, msgId, &TeamMessage::MsgId);
    // The request may have gone since its row was drawn, and a second touch during a wait is
    // ignored.
    if (request == requests.end() || _waiting > 0) co_return;
    const MsgHeartHelp hearts = ReadContent<MsgHeartHelp>(**request).value_or(MsgHeartHelp());
    // No more than has been given and not yet claimed, and no more than is missing: 5 helpers with
    // 2 claimed leave 3, but with 2 hearts missing count is 2.
    const int count =
        std::min(static_cast<int>(hearts.Helpers.size()) - hearts.HeartClaimed, energy.GetWaitingRecoveryEnergyCount());
    // Lives to the end of the method, so the new pull below is covered as well.
    GuildWait wait;
    const bool isTaken = co_await GuildManager::Instance().GuildChatHeartClaim(msgId, count);
    if (isTaken) {
        _hasChanged = true;
        _hearts->ChangeDisplay(count, source, true);
    }
    // Pulled after a refusal too, so that the list shows what the server holds.
    co_await _inbox.PullHeartHelpRequest();
    RefreshUI(_page, true);
}

// Each is the player's when the server has agreed to it, however far this gets.
Task<> GuildGiftsWindow::TakeAll() {
    if (_waiting > 0 || NetworkHelper::TellIfOffline()) co_return;
    Granted all;
    {
        GuildWait wait;
        // One after the other, adding up what is granted. A refusal with an HTTP code skips just
        // that present: of three with the second refused, the first and third are in the sum.
        for (const auto& message : _inbox.GetMessagesByType(GuildGiftsPage::Gift)) {
            const auto answer = co_await GuildManager::Instance().GuildChatClaimMessage(message);
            if (answer)
                all.Add(*answer);
            else if (answer.Error->HttpCode == 0)
                break;  // nobody is there
        }
    }
    if (all.IsEmpty()) co_return UIWindowHelper::ShowTips(GetLocalizedText("GUILD_NO_ANSWER"));
    auto look = std::make_shared<CommonRewardWindowData>();
    look->IsShowGiftBox = true;
    look->GiftType = GiftType::Red;
    // The rows stay for now; TakeClaimedAway removes them and sets _hasChanged once the reward
    // window has closed.
    Messages().DispatchMessage(MessageKey::GuildSystem_ClaimRewards, all, std::string(ClassViewName), false, look);
}

Task<> GuildGiftsWindow::TakeClaimedAway() {
    constexpr float Away = 1500, SlideSeconds = 0.25f, FoldSeconds = 0.2f;
    auto list = _base->Need<UIList>("GiftItemList/GiftItemList");
    std::vector<Handle<UIObject>> claimed;
    // Held until the method ends, through the slide, the fold and the rebuilding.
    TouchHold hold;
    for (const auto& row : list->Children()) {
        const auto* message = row->Data.As<std::shared_ptr<TeamMessage>>();
        if (!message || !(*message)->GiftsClaimed) continue;
        // Noted before the check of the view, so rows out of sight skip the slide but are still
        // folded.
        claimed.push_back(row);
        if (!list->Scroll()->IsInView(*row)) continue;
        Tween::FromTo<float>(row.Life(), row->X(), Away, SlideSeconds, [row](float x) { row->SetX(x); });
        // Starts the rows a little apart, so they leave one behind the other.
        co_await Milliseconds(100);
    }
    if (claimed.empty()) co_return;
    // With the 100 ms after the last start this makes 250 ms, the length of a slide, so no row is
    // hidden halfway.
    co_await Milliseconds(150);
    for (const auto& row : claimed) {
        row->SetVisible(false);
        Tween::FromTo<float>(row.Life(), row->Height(), 0, FoldSeconds,
                             [row](float height) { row->SetHeight(height); });
    }
    // As long as the fold; rebuilding sooner would cut it off.
    co_await Milliseconds(200);
    _hasChanged = true;
    RefreshUI(_page, true);
}

}  // namespace Game
