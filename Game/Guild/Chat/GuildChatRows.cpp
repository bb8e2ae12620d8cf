/*
 * Draws the rows for what players write, for requests for hearts, for times and for changes of
 * members. Each Initialize passes the message up to its base, which stores it, and then sets its
 * own parts from MsgData, so the base must be called first. Rows are reused: sizes and styles that
 * a message changes are remembered in Constructed and worked out afresh from there. Hearts are
 * asked of the server by GiveHeart, which may finish after its row has moved on.
 */
#include "Game/Guild/Chat/GuildChatRows.h"

#include <algorithm>

#include "Engine/Data/Numbers.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Avatar/CommonAvatarItem.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/CompGuildHelpItem.h"
#include "Game/Guild/EmojiConfig.h"
#include "Game/Guild/GuildAvatar.h"
#include "Game/Guild/GuildChatCache.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Server/DataModels/Result.h"
#include "Game/Server/DataModels/Team.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {

UI_CLASS(GuildChatText);
UI_CLASS(GuildChatEmoji);
UI_CLASS(GuildChatRequest);
UI_CLASS(GuildChatTime);
UI_CLASS(GuildMemberChange);
UI_CLASS(GuildChatEmpty);
UI_CLASS(GuildChatLoading);

static bool IsOwn(const TeamMessage& message) {
    return message.SenderId == LoginUtils::GetBackendId();
}

// The avatar is created once and then only given another sender. Its parent is set at creation
// alone, so a later call with a different place doesn't move it.
void CompGuildChatBase::SetAvatar(std::string_view place, bool hideDefaultFrame) {
    auto graph = Find(place);
    if (!graph) return;
    if (!_avatar) {
        _avatar = CommonAvatarItem::CreateInstance();
        _avatar->SetParent(graph);
    }
    ShowGuildAvatar(*_avatar, MsgData->SenderId, hideDefaultFrame);
}

// What the players say

void GuildChatPlayerMessage::Constructed() {
    CompGuildChatBase::Constructed();
    // Taken before any message has touched the field, so it holds the authored style that
    // CheckSetPlayerGoldName is given for every later sender.
    _plainName = GTextFieldProfile(Need<UIText>("NameText"));
}

// Estimates 25 units a letter instead of measuring, and counts characters, not bytes. A width of
// 250 fits 10: a name of 10 stays whole, one of 12 becomes its first 9 and three dots. At least 1
// is taken to fit, since with 0 the subtraction below would wrap around to a huge length.
std::string GuildChatPlayerMessage::FittingName(std::string name, float width) {
    constexpr float LetterWidth = 25;
    const auto fitting = static_cast<size_t>(std::max(1.0f, width / LetterWidth));
    return CharacterCount(name) > fitting ? std::string(Substring(name, 0, fitting - 1)) + "..." : name;
}

void GuildChatPlayerMessage::Initialize(std::shared_ptr<TeamMessage> message) {
    CompGuildChatBase::Initialize(std::move(message));
    SetAvatar("PlayerAvatarGraph", true);
    auto field = Need<UIText>("NameText");
    // A message without a sender's name gets a fixed substitute, so the field isn't left empty.
    const std::string name = FittingName(MsgData->SenderName.empty() ? ";cv;" : MsgData->SenderName, field->Width());
    GuildManager& guild = GuildManager::Instance();
    std::shared_ptr<UserProfile> sender = guild.GetMemberById(MsgData->SenderId);
    // Temporary profiles are asked only for other people who aren't members. Without any profile
    // the frame counts as 0.
    if (!sender && !IsOwn(*MsgData)) sender = guild.GetTempUserProfile(MsgData->SenderId);
    TextFieldUitls::CheckSetPlayerGoldName(field, MsgData->SenderId, name, sender ? sender->AvatarFrame : 0,
                                           _plainName);
}

void GuildChatText::Constructed() {
    GuildChatPlayerMessage::Constructed();
    auto text = Need("MessageText"), bubble = Need("Bubble");
    // Initialize moves and resizes these parts, so their authored places must be kept first.
    // Working from the current ones would add up the changes each time the row is reused.
    _text = {text->X(), text->Y(), text->Width(), text->Height()};
    _bubble = {bubble->X(), bubble->Y(), bubble->Width(), bubble->Height()};
    _height = Height();
}

void GuildChatText::Initialize(std::shared_ptr<TeamMessage> message) {
    GuildChatPlayerMessage::Initialize(std::move(message));
    auto text = Need<UIText>("MessageText");
    auto bubble = Need("Bubble");
    text->SetText(ReadContent<MsgText>(*MsgData).value_or(MsgText()).Text);
    // The text must be set before it is measured. With an authored field of 400 by 40, a text 150
    // wide makes the bubble 250 narrower. A text 20 wide counts as 40, the field's height, so the
    // bubble is never slimmer than that allows.
    const float shorter = std::max(0.0f, _text.Width - std::max(text->TextWidth(), _text.Height));
    // Only growth counts: a text 100 high in a field of 40 adds 60 to the bubble and to the whole
    // row, while a lower one changes nothing.
    const float taller = std::max(0.0f, text->TextHeight() - _text.Height);
    // Own messages move right by as much as they get narrower, which keeps their right edge in
    // place. Those of others keep the left edge.
    const float shift = IsOwn(*MsgData) ? shorter : 0;
    bubble->SetPosition({_bubble.X + shift, _bubble.Y});
    bubble->SetSize({_bubble.Width - shorter, _bubble.Height + taller});
    text->SetPosition({_text.X + shift, _text.Y});
    SetHeight(_height + taller);
}

// Keeps only the digits, wherever they stand: "icon_5700001" is looked up as 5700001. A text
// without a usable number, a number too big for an int and an id the config doesn't know all end
// in the default picture.
std::string GuildChatEmoji::PictureOf(const std::string& emoji) {
    std::string digits = emoji;
    std::erase_if(digits, [](char letter) { return letter < '0' || letter > '9'; });
    const auto id = ReadInt64(digits);
    // The range is tested before the cast; a bigger number would otherwise be cut down and might
    // hit some other emoji.
    const EmojiEntry* row =
        id && *id <= std::numeric_limits<int>::max() ? Config<EmojiConfig>().QueryById(static_cast<int>(*id)) : nullptr;
    return row ? row->IconUrl() : "ui://GuildChatExtendPackage/icon_5500000";
}

void GuildChatEmoji::Initialize(std::shared_ptr<TeamMessage> message) {
    GuildChatPlayerMessage::Initialize(std::move(message));
    Need("EmojiImage")->SetIcon(PictureOf(ReadContent<MsgEmoji>(*MsgData).value_or(MsgEmoji()).Emoji));
}

// Hearts

void GuildChatRequest::Initialize(std::shared_ptr<TeamMessage> message) {
    GuildChatPlayerMessage::Initialize(std::move(message));
    const MsgHeartHelp request = ReadContent<MsgHeartHelp>(*MsgData).value_or(MsgHeartHelp());
    ShowHelpers(request);
    const int helpers = static_cast<int>(request.Helpers.size());
    const bool isOwn = IsOwn(*MsgData);
    const bool hasHelped = std::ranges::find(request.Helpers, LoginUtils::GetBackendId()) != request.Helpers.end();
    auto button = Need<UIComponent>("RequestButton");
    // GiveHeart turns the loading page on, so a reused or redrawn row must turn it off.
    button->SelectPage("Loading", 0);
    button->SetText(StringUtils::GetLocalizedText(isOwn ? "BUTTON_CLAIM" : "GUILD_TITLE_HELP_OTHER"));
    // The asker can take hearts while fewer are claimed than given: 3 helpers and 1 claimed leaves
    // the button on. Others can give while there is room below MaxHelp and they aren't yet among
    // the helpers.
    button->SetEnabled(isOwn ? request.HeartClaimed < helpers : helpers < request.MaxHelp && !hasHelped);
    // Only whose request it is gets fixed here; Claim and Help read MsgData at the tap.
    button->OnClick.Set(this, [this, isOwn] { isOwn ? Claim() : Help(); });
}

// Fills all five places, adding those the list lacks and clearing those without a helper. Hearts
// count as claimed in the order of the helpers: with 3 helpers and 1 claimed, the first shows a
// taken heart, two show waiting ones and two places are empty. Helpers beyond the fifth aren't
// drawn.
void GuildChatRequest::ShowHelpers(const MsgHeartHelp& request) {
    constexpr int Places = 5;
    const int helpers = static_cast<int>(request.Helpers.size());
    auto list = Need<UIList>("HelpList");
    for (int i = 0; i < Places; ++i) {
        auto place = (i < list->ChildCount() ? list->ChildAt(i) : list->AddItem()).As<CompHelpPlayer>();
        i < helpers ? place->Initialize(request.Helpers[static_cast<size_t>(i)], i < request.HeartClaimed)
                    : place->Clear();
    }
}

void GuildChatRequest::Claim() {
    if (NetworkHelper::TellIfOffline()) return;
    const EnergyManager& hearts = EnergyManager::Instance();
    // With full or unlimited hearts nothing is sent, so the given ones stay in the request for
    // later.
    if (hearts.IsFull() || hearts.IsSuperHeartTime())
        return UIWindowHelper::ShowTips(StringUtils::GetLocalizedText("GUILD_INTERFACE_TIPS_63"));
    const MsgHeartHelp request = ReadContent<MsgHeartHelp>(*MsgData).value_or(MsgHeartHelp());
    // Asks for no more than the player can use now: 4 helpers less 1 claimed leaves 3 waiting, but
    // if the energy manager counts only 2 to recover, 2 are claimed.
    const int waiting = static_cast<int>(request.Helpers.size()) - request.HeartClaimed;
    Messages().DispatchMessage(MessageKey::GuildSystem_ClaimHeartRequest, MsgData->MsgId,
                               std::min(waiting, hearts.GetWaitingRecoveryEnergyCount()),
                               Handle<UIObject>(Need("RequestButton")));
}

Task<> GuildChatRequest::GiveHeart(Handle<GuildChatRequest> row, std::shared_ptr<TeamMessage> request) {
    row->Need<UIComponent>("RequestButton")->SelectPage("Loading", 1);
    const auto answer = co_await GuildManager::Instance().GuildChatHelpTarget(request->MsgId);
    if (answer) {
        PlaySound(SoundEffect::GoalLikeAndHeart);
        Messages().DispatchMessage(MessageKey::GuildSystem_ClaimRewards, *answer, "GuildChatSendHelp", false,
                                   std::make_shared<CommonRewardWindowData>());
        co_return;
    }
    // The row matters only from here on; the reward of a success is announced above whether the
    // row still exists or not.
    if (!row) co_return;
    // Drawing the same request again ends the loading page and works out the button anew. A row
    // that shows another message by now has already been set up for it.
    if (row->MsgData == request) row->Initialize(request);
    // These two answers mean the request takes no more hearts and get their own tip; other
    // failures get the general one.
    const bool isOver =
        answer.Says(ServerErrorCodes::ReachHelpRequestLimit) || answer.Says(ServerErrorCodes::RequirementNotMet);
    if (NetworkHelper::CheckConnections())
        UIWindowHelper::ShowTips(
            StringUtils::GetLocalizedText(isOver ? "GUILD_CHAT_HAS_ENOUGH_HEARTS" : "GUILD_INTERFACE_GUILD_PACK_25"));
}

void GuildChatRequest::Help() {
    // Passes the message along with the row, so GiveHeart can later tell whether the row still
    // shows it.
    if (!NetworkHelper::TellIfOffline() && GuildManager::Instance().CanHelpTarget()) GiveHeart(this, MsgData).Detach();
}

// What happens

void GuildChatSystemMessage::ShowText(std::string text) {
    constexpr float Margins = 90;
    auto field = Need<UIText>("ContentText");
    field->SetText(std::move(text));
    // The back follows the text but not beyond the field: in a field of 500, a text of 200 gives
    // 290, and one of 800 gives 590.
    Need("Back")->SetWidth(std::min(field->TextWidth(), field->Width()) + Margins);
}

// Days are the player's own, whatever zone the server lives in.
static std::string DayAndTime(int64_t unixTime) {
    // Both times become local before their dates are compared, so midnight is the player's. A
    // message from 23:50 read at 00:10 is already yesterday's, though only 20 minutes old.
    const DateTime now = TimeKit::ToLocalTime(TimeKit::GetServerTimeUtc());
    const DateTime then = TimeKit::ToLocalTime(TimeKit::GetDateTime(unixTime));
    const std::string time = then.ToText("HH:mm");
    if (then.Date() == now.Date()) return StringUtils::GetLocalizedString("GUILD_CHAT_TODAY", time);
    if (then.Date() == now.Date().AddDays(-1)) return StringUtils::GetLocalizedString("GUILD_CHAT_YESTERDAY", time);
    // Everything else lands here, also a time that falls after today by this clock.
    return TimeKit::GetDateText(then);
}
void GuildChatTime::Initialize(std::shared_ptr<TeamMessage> message) {
    CompGuildChatBase::Initialize(std::move(message));
    ShowText(DayAndTime(MsgData->SendTime));
}

void GuildMemberChange::Initialize(std::shared_ptr<TeamMessage> message) {
    CompGuildChatBase::Initialize(std::move(message));
    const auto change = ReadContent<MsgMemberChange>(*MsgData);
    auto keyOf = [](MemberChangeEvent event) -> const char* {
        switch (event) {
            case MemberChangeEvent::JOIN: return "GUILD_INTERFACE_TIPS_64";
            case MemberChangeEvent::LEAVE: return "GUILD_INTERFACE_TIPS_65";
            case MemberChangeEvent::NEW_OWNER: return "GUILD_TRANSFER_OWNER_MESSAGE";
        }
        // Reached by an event value outside the three cases, as a message may carry one.
        return nullptr;
    };
    const char* key = change ? keyOf(change->Event) : nullptr;
    // Content that can't be read, or an unknown event, gives an empty line instead of a wrong
    // sentence.
    ShowText(key ? StringUtils::GetLocalizedString(key, change->UserName) : "");
}

// Older messages

void GuildChatLoading::SizeChanged() {
    UIComponent::SizeChanged();
    // Must be pulled beyond its height: authored at 80, it isn't ready at 80 but is at 81. Once
    // ready it stays so while it shrinks back, because letting go makes it smaller before anything
    // is loaded; only ShowLoading(false) resets it.
    if (_isReady || Height() <= AuthoredSize().Y) return;
    _isReady = true;
    Need("LoadImage")->SetVisible(true);
}
void GuildChatLoading::ShowLoading(bool isLoading) {
    if (!isLoading) _isReady = false;
    Need("LoadImage")->SetVisible(isLoading);
}

}  // namespace Game
