/*
 * Shows the guild's chat and sends text, emojis and requests for hearts. Messages go from
 * GuildManager's cache through RefreshChatList into _messages, which the virtual list's provider
 * and renderer read by index, so RefreshChatPage sets the list's count right after each rebuild.
 * Initialize fetches the first page once, while each Open runs ShowPage, which waits for that
 * fetch and for the icon packages before anything is shown. Until then _isShown keeps refreshes
 * away from the list; _visit ends openings that have been overtaken, and _isLoadingOlder admits
 * one load of older messages at a time.
 */
#include "Game/Guild/Chat/CompGuildChat.h"

#include <algorithm>

#include "Engine/Toolkit/UIInput.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/DizivezuveFun/DizivezuveFunProfile.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/BWF/BWFObjectManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/IconLoad/IconLoadHelper.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guild/Chat/CompEmojiList.h"
#include "Game/Guild/Chat/GuildChatRows.h"
#include "Game/Guild/EmojiConfig.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/Guild/GuildGiftsWindow.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Server/DataModels/Result.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {

UI_CLASS(CompGuildChat);
REGISTER(GuildPageKind{GuildCenterPage::GuildChatPage, "ui://GuildWindowPackage/CompGuildChatPage"});

static void Tell(std::string_view key) {
    UIWindowHelper::ShowTips(StringUtils::GetLocalizedText(key));
}

void CompGuildChat::Constructed() {
    GuildPage::Constructed();
    _list = Need<UIList>("ChatList/ChatList");
    _input = Need<UIInput>("MessageInput");
    _older = Need<GuildChatLoading>("ChatList/Older");
    // The provider picks a row's template and the renderer fills it, both by the same index into
    // _messages. Rows that are not a CompGuildChatBase stay as authored.
    _list->SetProvider([this](int index) { return GetChatItemPath(index); });
    _list->SetRenderer([this](int index, const Handle<UIObject>& row) {
        if (auto fitting = row.As<CompGuildChatBase>()) fitting->Initialize(_messages[static_cast<size_t>(index)]);
    });
    _list->MakeVirtual();
    _list->Scroll()->OnScroll.Add(this, &CompGuildChat::ListScrolled);
    _list->Scroll()->OnTouchEnd.Add(this, [this] { LoadOlder().Detach(); });
    _list->Scroll()->OnScrollEnd.Add(this, [this] { LoadOlder().Detach(); });  // a long throw reaches the top by itself
    Need("NewsBtn")->OnClick.Set(this, [this] { _list->Scroll()->ScrollToBottom(true); });
    Need("EmojiBtn")->OnClick.Set(this, [this] { ShowEmojiPanel(); });
    Need("RequestBtn")->OnClick.Set(this, [this] { RequestHearts(); });
    Need("GiftsBtn")->OnClick.Set(this, [] { Windows().Open<GuildGiftsWindow>().Detach(); });
    Need("InputBtn")->OnClick.Set(this, [this] { _input->RequestFocus(); });
    _input->SetPrompt(StringUtils::GetLocalizedText("GUILD_CHAT_WRITE"));
    // Whoever ends typing sends, as the phone's keyboard closes with it.
    _input->OnFocusOut.Add(this, [this](UIEvent&) {
        // The text is copied and the field cleared before Say runs, because Say gives a failed
        // message back only to an empty field.
        std::string typed = _input->Text();
        _input->SetText("");
        Say(std::move(typed)).Detach();
    });
}

void CompGuildChat::Initialize() {
    if (auto badge = RedPointEventSystem::Instance().Init(RedPointEventType::GuildHeartRequestOrGift,
                                                          Need<UIComponent>("GiftsBtn")))
        badge->Notify();
    RefreshRequestBtn();
    FetchFirstPage().Detach();
}

Task<> CompGuildChat::FetchFirstPage() {
    _isReached = co_await GuildManager::Instance().GetGuildChatData();
    if (!_isReached) NetworkHelper::TellIfOffline();
    // Set after a failed fetch as well, since ShowPage waits for it and would otherwise never show
    // the offline state.
    _isFetched = true;
    MessageManager& messages = Messages();
    // Registered only after the first fetch has ended, so no arriving message makes the page
    // rebuild its list before that.
    messages.RegisterMessage(MessageKey::GuildSystem_ReceivedMsg, this, &CompGuildChat::MessageCame);
    messages.RegisterMessage(MessageKey::GuildSystem_SendMsg, this, &CompGuildChat::ScrollToBottom);
    messages.RegisterMessage(MessageKey::GuildGiftsWindow_Close, this, [this](bool hasChanged) {
        if (hasChanged) RefreshChatPage(true);
    });
}

// Opening

Task<> CompGuildChat::LoadResPackage() {
    std::vector<const ItemEntry*> emojis;
    for (const EmojiEntry& emoji : Config<EmojiConfig>().AllEntries()) emojis.push_back(&emoji);
    auto houses = ToolkitUtils::AddPackage("UI/Extend/", "RestaurantIconPackage");
    auto notices = ToolkitUtils::AddPackage(IconLoadHelper::GuildIconPath, "GuildChatExtendPackage");
    co_await IconLoadHelper::LoadPackage(emojis);
    // ShowPage goes on only when all three loads are done, whichever finishes first.
    co_await houses;
    co_await notices;
}

void CompGuildChat::Open() {
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_GuildHeartOrGiftCanClaim);
    ShowPage().Detach();
}

Task<> CompGuildChat::ShowPage() {
    // Open and Leave both raise _visit, so a run that wakes up with an old number knows it is
    // stale. Open, Leave, Open gives 1, 2, 3: the first run finds 3 instead of its own 1 and stops
    // before it can touch the second one's wait sign.
    const int visit = ++_visit;
    _wait = std::make_unique<GuildWait>();
    Need("ChatList")->SetVisible(false);
    co_await LoadResPackage();
    co_await Until([this] { return _isFetched; });
    if (visit != _visit) co_return;
    // exchange returns the old value, so isFirst is true just once. _isShown has to be set before
    // RefreshChatPage, which leaves the list alone without it.
    const bool isFirst = !std::exchange(_isShown, true);
    RefreshChatPage(true);
    if (isFirst) co_await Milliseconds(500);  // the faces are coming
    // Checked again because the player may have left during the half second.
    if (visit != _visit) co_return;
    Need("ChatList")->SetVisible(true);
    _wait.reset();
    ScrollToBottom();
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({"CompGuildChat"});
}

void CompGuildChat::Leave() {
    ++_visit;
    _wait.reset();
    Need("EmojiPanel")->SetVisible(false);
}

void CompGuildChat::RefreshGuildInfo() {
    // Draws the rows again from the same _messages; nothing is fetched or reordered.
    if (_isShown) _list->Refresh();  // names and faces may have changed
}

// The list

static std::string Row(const std::string& name) {
    return "ui://GuildWindowPackage/GuildChatPage" + name;
}
static std::string Notice(const std::string& name) {
    return "ui://GuildChatExtendPackage/GuildChat" + name;
}
std::string CompGuildChat::GetChatItemPath(int index) const {
    // Unknown kinds and bad indices get an empty row instead of being left out, which keeps the
    // list's indices in step with _messages.
    if (index >= static_cast<int>(_messages.size())) return Row("Empty");
    const TeamMessage& message = *_messages[static_cast<size_t>(index)];
    const std::string side = message.SenderId == LoginUtils::GetBackendId() ? "Self" : "Other";
    switch (message.MsgType) {
        case GuildChatTimeMsg::Type: return Row("Time");
        case MsgTypes::TEXT: return Row("Message" + side);
        case MsgTypes::EMOJI: return Row("Emoji" + side);
        case MsgTypes::MEMBER_CHANGE: return Row("Join");
        case MsgTypes::HEART_REQUEST: return Row("Request" + side);
        case MsgTypes::NEW_LEVEL_RECORD: return Notice("WorldBest");
        case MsgTypes::ALL_STAR_RESTAURANT: return Notice("ResAllStar");
        case MsgTypes::TEAM_LEVEL_UP: return Notice("LvUp");
        case MsgTypes::TEAM_LEAGUE_CHANGE: return Notice("LeagueChange");
        case MsgTypes::PURCHASE: {
            // Content that can't be read counts as a default MsgPurchase. GUILD_SALE anywhere in
            // the product's name selects the gift row, and other products get the season pass row.
            const std::string product = ReadContent<MsgPurchase>(message).value_or(MsgPurchase()).Product;
            return Notice(product.find("GUILD_SALE") != std::string::npos ? "PurchaseGuildGift" : "SeasonPass");
        }
        case MsgTypes::INGAME_EVENT: {
            auto event = ReadContent<MsgInGameEvent>(message);
            const bool isCake = event && event->EventName == Profile<DizivezuveFunProfile>()->ActivityName;
            return isCake ? Notice("DizivezuveFun") : Row("Empty");
        }
        default: return Row("Empty");
    }
}

void CompGuildChat::RefreshChatList() {
    GuildManager& guild = GuildManager::Instance();
    _messages = guild.GuildChatCache ? guild.GuildChatCache->ChatList() : ChatMessages();
    std::erase_if(_messages, [](const auto& message) { return !GuildManager::CheckMessageAvailability(*message); });
    // Taken after the filter and before the time rows go in, so it is a message that is really
    // shown, or null when there is none.
    _newest = _messages.empty() ? nullptr : _messages.back();
    GuildManager::CheckAddTimeline(_messages);
    guild.CheckGuildShowRedPoint();
}

void CompGuildChat::RefreshChatPage(bool toEnd) {
    if (!_isShown) return GuildManager::Instance().CheckGuildShowRedPoint();
    // Place and end must be read before RefreshChatList: FirstInView looks up the rows on screen
    // in _messages, and after the rebuild the same index may mean another message.
    const Place place = FirstInView();
    toEnd |= IsAtEnd();
    RefreshChatList();
    _list->SetCount(static_cast<int>(_messages.size()));
    toEnd ? ScrollToBottom() : ScrollTo(place);
    ShowState();
}

void CompGuildChat::MessageCame(bool isNew) {
    // Both are noted first, because the refresh replaces _newest and may scroll. Somebody else's
    // message then shows the news button if the player was reading further up; his own always
    // takes him to the bottom, without the sound.
    const std::shared_ptr<TeamMessage> before = _newest;
    const bool isReadingAbove = !IsAtEnd();
    RefreshChatPage(false);
    if (!isNew || !_newest || _newest == before) return;
    const bool isOwn = _newest->SenderId == LoginUtils::GetBackendId();
    if (isReadingAbove && !isOwn) return Need("NewsBtn")->SetVisible(true);
    ScrollToBottom();
    if (!isOwn && IsVisible()) PlaySound(SoundEffect::Bubble);
}

void CompGuildChat::ScrollToBottom() {
    if (_list->Count() > 1) _list->ScrollToItem(_list->Count() - 1);
    Need("NewsBtn")->SetVisible(false);
}

bool CompGuildChat::IsAtEnd() const {
    constexpr float Near = 160;  // about a line
    // With a range of 2000, a target of 1900 is 100 from the end and counts as there, while 1800
    // is 200 away and doesn't.
    return _list->Scroll()->Range().Y - _list->Scroll()->Target().Y < Near;
}

CompGuildChat::Place CompGuildChat::FirstInView() const {
    for (int i = 0; i < _list->ChildCount(); ++i) {
        auto row = _list->ChildAt(i);
        // Measured from the top edge of the view. A row at -30 with a height of 80 still shows its
        // lower 50, so it is taken, and its -30 is kept for ScrollTo.
        const float y = row->Y() + _list->Scroll()->ChildOffset().Y;
        const int index = _list->ChildToItem(i);
        if (y + row->Height() <= 0 || index < 0 || index >= static_cast<int>(_messages.size())) continue;
        const auto& message = _messages[static_cast<size_t>(index)];
        if (message->MsgType != GuildChatTimeMsg::Type) return {message, y};  // times are made anew each time
    }
    return {};
}
void CompGuildChat::ScrollTo(const Place& place) {
    // Messages are matched by pointer, not by content. With an empty place, or a message that is
    // no longer in the list, the scroll position stays as it is.
    auto found = std::ranges::find(_messages, place.Message);
    if (!place.Message || found == _messages.end()) return;
    const int index = static_cast<int>(found - _messages.begin());
    // A virtual list has objects only for rows near the view, so the row is scrolled to first and
    // then measured. One now at 900 that was seen at -30 gives a scroll of 930.
    _list->ScrollToItem(index, false, true);
    if (auto row = _list->ItemAt(index)) _list->Scroll()->SetY(row->Y() - place.Y);
}

void CompGuildChat::ShowState() {
    // Messages win over a failed fetch: Offline appears only when there is nothing to show and the
    // first fetch failed.
    SelectPage("State", !_messages.empty() ? "Talk" : _isReached ? "Silent" : "Offline");
}

// Older messages

void CompGuildChat::ListScrolled() {
    if (IsAtEnd()) Need("NewsBtn")->SetVisible(false);
    // Pulling past the top makes the position negative, so -120 opens the loading row to 120, and
    // any place further down closes it. During a load LoadOlder sets the height itself.
    if (!_isLoadingOlder) _older->SetHeight(std::max(0.0f, -_list->Scroll()->Position().Y));
}

Task<> CompGuildChat::LoadOlder() {
    // Touch end and scroll end can both arrive for one pull; the flag turns the second away.
    if (_isLoadingOlder || !_older->IsReadyToRefresh()) co_return;
    _isLoadingOlder = true;
    const float room = _older->AuthoredSize().Y;
    UIScrollPane& scroll = *_list->Scroll();
    // Moves margin and content by the same amount. With a room of 80, the first call sets the
    // margin to 80 and shifts by 80; the later call with -80 clamps the margin to 0 and shifts
    // back.
    auto holdOpen = [&](float by) {  // the messages stay where they are
        scroll.SetMargins(0, std::max(0.0f, by), 0, 0);
        scroll.ShiftContent({0, by});
    };
    auto count = [] {
        const auto& chat = GuildManager::Instance().GuildChatCache;
        return chat ? chat->ChatList().size() : 0;
    };
    const size_t before = count();
    _older->SetHeight(room);
    _older->ShowLoading(true);
    holdOpen(room);
    scroll.SetY(0, true);
    const bool isThere = co_await GuildManager::Instance().GetMoreGuildChatData();
    // Nothing was added, so the view glides past the loading row and comes to rest before that row
    // is closed.
    if (count() == before) {
        scroll.SetY(room, true);
        co_await While([&scroll] { return scroll.IsMoving(); });
    }
    // Taken while the loading row is still open. RefreshChatPage restores a place of its own,
    // measured after the closing, so this one is applied last to have the final word.
    const Place place = FirstInView();
    _older->ShowLoading(false);
    _older->SetHeight(0);
    holdOpen(-room);
    _isLoadingOlder = false;
    if (count() != before) {
        RefreshChatPage(false);
        ScrollTo(place);
    }
    if (!isThere) NetworkHelper::TellIfOffline();
}

// Talking

Task<> CompGuildChat::Say(std::string typed) {
    std::string text = BWFObjectManager::Instance().MaskBadWords(Trim(typed));
    if (text.empty()) co_return;
    auto giveBack = [&] {  // so that nobody has to write it again
        // Gives back the words as typed, not the masked ones, and only when the player hasn't
        // begun something new in the field.
        if (_input->Text().empty() && !_input->HasFocus()) _input->SetText(typed);
    };
    if (NetworkHelper::TellIfOffline()) {
        giveBack();
        co_return;
    }
    auto sending = GuildManager::Instance().GuildChatSendMessage(MsgTypes::TEXT, std::move(text));
    // Sent before the answer is awaited, so the page's own handler scrolls to the bottom without
    // waiting for the server.
    Messages().DispatchMessage(MessageKey::GuildSystem_SendMsg);
    PlaySound(SoundEffect::BubbleBreak);
    if (co_await sending) co_return;
    giveBack();
    if (NetworkHelper::CheckConnections()) Tell("GUILD_CHAT_NOT_SENT");
}

Task<> CompGuildChat::SendEmoji(std::string emoji) {
    // The panel closes before the connection is checked, so it also goes away when nothing can be
    // sent.
    HideEmojiPanel();
    if (NetworkHelper::TellIfOffline()) co_return;
    auto sending = GuildManager::Instance().GuildChatSendMessage(MsgTypes::EMOJI, std::move(emoji));
    Messages().DispatchMessage(MessageKey::GuildSystem_SendMsg);
    PlaySound(SoundEffect::BubbleBreak);
    if (!co_await sending && NetworkHelper::CheckConnections()) Tell("GUILD_CHAT_NOT_SENT");
}

void CompGuildChat::ShowEmojiPanel() {
    auto panel = Need<CompEmojiList>("EmojiPanel");
    // While the closing transition plays the panel still counts as visible, so a tap on the button
    // in that time does nothing.
    if (panel->IsVisible()) return;
    panel->SetVisible(true);
    panel->SetTouchable(true);
    Transition("ShowEmoji").Play();
    panel->Initialize([this](std::string emoji) { SendEmoji(std::move(emoji)).Detach(); });
}

void CompGuildChat::HideEmojiPanel() {
    auto panel = Need("EmojiPanel");
    if (!panel->IsVisible()) return;
    panel->SetTouchable(false);  // one tap sends one picture
    Transition("ShowEmoji").PlayReverse([panel] { panel->SetVisible(false); });
}

// Its sets and pictures can be touched and scrolled; a chosen picture closes it, and so does a touch anywhere else.
void CompGuildChat::HideTips(UIEvent& touch) {
    auto panel = Need<UIComponent>("EmojiPanel");
    if (!panel->IsVisible()) return;
    for (const char* part : {"EmojiKindList", "EmojiItemList"}) {
        auto list = panel->Need(part);
        // The list's own rectangle is converted to root coordinates, the ones the touch position
        // is compared in.
        if (list->ToRoot(Rect{0, 0, list->Width(), list->Height()}).Contains(touch.Position)) return;
    }
    HideEmojiPanel();
}

// Hearts

void CompGuildChat::RefreshRequestBtn() {
    // Each run sets up the next one a second later. Cancelling first keeps a single chain going
    // when Initialize or SendRequest calls this in between.
    Timer::Cancel(_countdown);
    bool needsAdvert = false;
    const int left = Profile<GuildInformationProfile>()->GetHeartRequestLeftTime(needsAdvert);
    auto button = Need<UIComponent>("RequestBtn");
    const bool isReady = AdsProvider::Instance().IsRewardedAdReady(AdPlacement::AdsRewardTime);
    button->SetTouchable(left < 1);
    // Waiting comes before the question of adverts. In the NoAdvert state the button can still be
    // touched, and RequestHearts then explains why nothing happens.
    button->SelectPage("BtnState", left >= 1 ? "Waiting" : !needsAdvert ? "Free" : isReady ? "Advert" : "NoAdvert");
    button->SetText(left >= 1 ? TimeKit::GetLeftTimeText(left) : StringUtils::GetLocalizedText("GUILD_TITLE_REQUEST"));
    // Adverts become ready by themselves, too.
    _countdown = Timer::Register(1, [this] { RefreshRequestBtn(); }, {.UsesRealTime = true, .LinkedObject = this});
}

void CompGuildChat::RequestHearts() {
    if (NetworkHelper::TellIfOffline()) return;
    if (!GuildManager::Instance().CheckCanRequestHelp()) return Tell("GUILD_INTERFACE_SEND_LIVES_6");
    bool needsAdvert = false;
    Profile<GuildInformationProfile>()->GetHeartRequestLeftTime(needsAdvert);
    // Holds a handle instead of this, since the advert may call it after the page has gone.
    auto ask = [page = Handle<CompGuildChat>(this)] { SendRequest(page).Detach(); };
    if (!needsAdvert) return ask();
    AdsProvider& adverts = AdsProvider::Instance();
    if (adverts.IsRewardedAdReady(AdPlacement::AdsRewardTime))
        adverts.ShowRewardedAd(AdPlacement::AdsRewardTime, ask);
    else
        Tell("GUILD_CHAT_NO_ADVERT");
}

// Also when the page has gone behind the advert.
Task<> CompGuildChat::SendRequest(Handle<CompGuildChat> page) {
    GuildWait wait;
    const auto answer = co_await GuildManager::Instance().GuildChatRequestHeart();
    // The request has been made by now either way; without its page there is no button to update
    // and no tip to show.
    if (!page) co_return;
    if (answer) {
        page->RefreshRequestBtn();
        PlaySound(SoundEffect::BubbleBreak);
    } else if (answer.Says(ServerErrorCodes::ReachHelpRequestLimit)) {
        Tell("GUILD_INTERFACE_SEND_LIVES_6");
    } else if (!NetworkHelper::TellIfOffline()) {
        Tell("GUILD_CHAT_NOT_SENT");
    }
}

}  // namespace Game
