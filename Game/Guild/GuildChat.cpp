// The guild's chat: what the player says there, what the others do, and how a page shows it.
#include <algorithm>
#include <cstdlib>

#include "Engine/Toolkit/UIPackage.h"
#include "Game/Activity/DizivezuveFun/DizivezuveFunProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/GuildChatCache.h"
#include "Game/Guild/GuildConfig.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Guild/GuildServer.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

using GuildServer::Ask;
using GuildServer::AskFor;

// The cache is replaced even when the server doesn't answer. An empty one still takes new
// messages, while GuildChatAdditionMessage drops whatever comes as long as there is none.
Task<bool> GuildManager::GetGuildChatData() {
    auto page = co_await Ask(ServerHttpApi::GetMessages, {.TeamId = TeamId()});
    GuildChatCache = page ? std::make_shared<Game::GuildChatCache>(*page) : std::make_shared<Game::GuildChatCache>();
    co_return bool(page);
}

Task<bool> GuildManager::GetMoreGuildChatData() {
    const int oldest = GuildChatCache ? GuildChatCache->MessageIdMin : 0;
    auto page = co_await Ask(ServerHttpApi::GetMessages, {.TeamId = TeamId(), .MsgId = oldest, .Past = true});
    if (page && GuildChatCache) GuildChatCache->InsertMessage(page->Messages);
    co_return bool(page);
}

// After a pause of the line. Who has missed more than a page, or had none yet, begins anew.
Task<> GuildManager::GetMissedChatData() {
    // Held across the wait to tell whether another load has put a new cache in its place; the
    // answer then belongs to the old one and is dropped.
    const std::shared_ptr<Game::GuildChatCache> known = GuildChatCache;
    if (!known) co_return;
    // Messages still waiting for the server carry LocalMsgId, which is negative, so starting at 0
    // leaves them out.
    int newest = 0;
    for (const auto& message : known->ChatList()) newest = std::max(newest, message->MsgId);
    const GetMessagesRequest missed{.TeamId = TeamId(), .MsgId = newest};
    auto page = co_await Ask(ServerHttpApi::GetMessages, missed);
    if (!page || GuildChatCache != known) co_return;
    // A page that isn't full closes the gap, and its messages go the same way as live ones. With a
    // Limit of 20, 19 messages are all that was missed, but 20 may be only a part.
    if (newest > 0 && static_cast<int>(page->Messages.size()) < missed.Limit) {
        for (const TeamMessage& message : page->Messages) GuildChatReceiveMessage(message);
        co_return;
    }
    GuildChatCache = std::make_shared<Game::GuildChatCache>(*page);
    Messages().DispatchMessage(MessageKey::GuildSystem_ReceivedMsg, true);
}

// What the player says

static std::shared_ptr<TeamMessage> OwnMessage(MsgTypes type, Json content) {
    auto message = std::make_shared<TeamMessage>();
    message->MsgId = Game::GuildChatCache::LocalMsgId;
    message->MsgType = type;
    message->SenderId = LoginUtils::GetBackendId();
    message->SenderName = GuildManager::Instance().GetPlayerName();
    message->SendTime = TimeKit::GetServerUnixTime();
    message->Content = std::move(content);
    return message;
}

// Shows the message before the server has answered. The cache and this coroutine share one object,
// so the id written into it afterwards is the cache's too, and Find knows the message by it from
// then on.
Task<bool> GuildManager::GuildChatSendMessage(MsgTypes msgType, std::string content) {
    const bool isEmoji = msgType == MsgTypes::EMOJI;
    if (!NetworkHelper::CheckConnections() || (!isEmoji && msgType != MsgTypes::TEXT)) co_return false;
    auto message = OwnMessage(
        msgType, isEmoji ? TeamMessage::ToContent(MsgEmoji{content}) : TeamMessage::ToContent(MsgText{content}));
    auto sending = isEmoji ? Ask(ServerHttpApi::SendEmojiMessage, {.TeamId = TeamId(), .Emoji = content})
                           : Ask(ServerHttpApi::SendTextMessage, {.TeamId = TeamId(), .Text = content});
    GuildChatAdditionMessage(message);
    if (auto sent = co_await sending) {
        message->MsgId = sent->MsgId;
        Did(Deed::SpokeInGuild);
        co_return true;
    }
    // By the object and not by its id, since several messages that wait for the server all have
    // LocalMsgId.
    if (GuildChatCache) GuildChatCache->Remove(message);
    Messages().DispatchMessage(MessageKey::GuildSystem_ReceivedMsg, false);
    NetworkHelper::TellIfOffline();
    co_return false;
}

// Unlike text, a request joins the chat only once the server has given it an id: with LocalMsgId,
// CheckIsOldHeartRequest would find it below MessageIdMin and drop it. MaxHelp goes into the
// content because RemoveMsg keeps the player's request until that many hearts are claimed.
Task<ServerAnswer<SendHeartHelpRequestResult>> GuildManager::GuildChatRequestHeart() {
    auto answer = co_await Ask(ServerHttpApi::SendHeartHelpRequest, {.TeamId = TeamId()});
    if (!answer) co_return answer;
    constexpr int MaxHelp = 5;
    auto message = OwnMessage(MsgTypes::HEART_REQUEST, TeamMessage::ToContent(MsgHeartHelp{.MaxHelp = MaxHelp}));
    message->MsgId = answer->MsgId;
    GuildChatAdditionMessage(message);
    Profile<GuildInformationProfile>()->SaveHeartRequestTime();
    Did(Deed::AskedForHearts);
    co_return answer;
}

// One help at a time: while an answer is awaited, another call is refused without asking the
// server. The deed is counted in the ClaimSettled below, which goes by the channel's name, so the
// two names must stay the same.
Task<ServerAnswer<Granted>> GuildManager::GuildChatHelpTarget(int msgId) {
    if (std::exchange(_isHelping, true)) co_return GuildServer::Refused();
    const int guildCoin = Config<CurrencyConfig>().GetCurrencyIdByType(CurrencyType::GuildCoin);
    const auto thanks =
        co_await AskFor({.Brings = {{guildCoin, Config<GuildConfig>().HelpGetCoin}}, .Channel = "GuildChatSendHelp"},
                        ServerHttpApi::SendHeartHelp, {.MsgId = msgId, .TeamId = TeamId()});
    _isHelping = false;
    thanks.Answer ? GuildChatTryRemoveRequest(msgId) : void(NetworkHelper::TellIfOffline());
    co_return thanks.Paid();
}
REGISTER(ClaimSettled{"GuildChatSendHelp", [](int) { Did(Deed::HelpedGuildmate); }});

Task<bool> GuildManager::GuildChatHeartClaim(int msgId, int helpCount) {
    const auto [answer, _] =
        co_await AskFor({.Brings = {{Boosters::Heart, helpCount}}, .Channel = "GuildChatHearts"},
                        ServerHttpApi::ClaimHeartHelp, {.MsgId = msgId, .TeamId = TeamId(), .Helps = helpCount});
    if (!answer) {
        NetworkHelper::TellIfOffline();
        co_return false;
    }
    // Set before GuildChatTryRemoveRequest, so that whoever hears its message already finds the
    // new count.
    if (GuildChatCache) GuildChatCache->HeartRequestLimit = answer->MessageCountWithHearts;
    GuildChatTryRemoveRequest(msgId);
    co_return true;
}

Task<ServerAnswer<Granted>> GuildManager::GuildChatClaimMessage(std::shared_ptr<TeamMessage> message) {
    const auto gifts = co_await AskFor({.Brings = message->Gifts, .Channel = "GuildChatGifts"},
                                       ServerHttpApi::ClaimMessageGifts, {.MsgId = message->MsgId, .TeamId = TeamId()});
    if (gifts.Answer) {
        message->GiftsClaimed = true;
        // The cache may have been rebuilt during the wait and hold another object for the same
        // message, so both are marked.
        if (auto same = GuildChatCache ? GuildChatCache->Find(message->MsgId) : nullptr) same->GiftsClaimed = true;
        CheckGuildShowRedPoint();
    }
    co_return gifts.Paid();
}

Task<bool> GuildManager::GuildChatLikeMessage(std::shared_ptr<TeamMessage> message) {
    if (!co_await Ask(ServerHttpApi::LikeMessage, {.MsgId = message->MsgId, .TeamId = TeamId()})) co_return false;
    // Both taps may get a yes from the server, but only the first finds Liked false, so 4 likes
    // become 5 and not 6.
    if (std::exchange(message->Liked, true)) co_return true;  // by two quick taps
    ++message->Likes;
    Did(Deed::LikedGuildNews);
    co_return true;
}

bool GuildManager::CheckCanRequestHelp() const {
    constexpr int MostRequests = 3;
    return GuildChatCache && GuildChatCache->HeartRequestLimit < MostRequests;
}

// What comes

void GuildManager::GuildChatReceiveMessage(TeamMessage message) {
    // The player's own request for hearts passes both tests below and goes on with its known id;
    // TryAddNewMessage then only refreshes its content.
    if (message.SenderId == LoginUtils::GetBackendId()) {
        if (message.MsgType == MsgTypes::MEMBER_CHANGE) return ProcessMemberChangeMessage(message);
        if (message.MsgType == MsgTypes::TEXT || message.MsgType == MsgTypes::EMOJI) return;  // there since it was sent
    }
    GuildChatAdditionMessage(std::make_shared<TeamMessage>(std::move(message)));
}

// Called for the player's own changes alone. The team id is cleared before the window is told to
// close, so whatever closes with it no longer finds the old guild. Other events and unreadable
// content do nothing.
void GuildManager::ProcessMemberChangeMessage(const TeamMessage& message) {
    auto change = ReadContent<MsgMemberChange>(message);
    if (change && change->Event == MemberChangeEvent::LEAVE) {
        Profile<GuildInformationProfile>()->SetTeamId(-1);
        Messages().DispatchMessage(MessageKey::GuildSystem_CloseActiveWindow);
        UIWindowHelper::ShowTips(StringUtils::GetLocalizedText("GUILD_NO_MEMBER_ANY_MORE"));
    } else if (change && change->Event == MemberChangeEvent::NEW_OWNER) {
        Messages().DispatchMessage(MessageKey::GuildCenterWnd_BecomeLeader);
    }
}

// Single messages, sent or received, join the list here. The dispatch doesn't depend on what
// TryAddNewMessage returns, because a message that was already there may have new content.
void GuildManager::GuildChatAdditionMessage(std::shared_ptr<TeamMessage> message) {
    if (!GuildChatCache || GuildChatCache->HasPlayerHelped(*message) ||
        GuildChatCache->CheckIsOldHeartRequest(*message) || !GuildChatCache->IsCanAdditionMessage(*message))
        return;
    GuildChatCache->TryAddNewMessage(std::move(message));
    Messages().DispatchMessage(MessageKey::GuildSystem_ReceivedMsg, true);
}

void GuildManager::GuildChatTryRemoveRequest(int msgId) {
    if (GuildChatCache) GuildChatCache->RemoveMsg(msgId);
    Messages().DispatchMessage(MessageKey::GuildSystem_ReceivedMsg, false);
}

// What a page shows

void GuildManager::CheckAddTimeline(ChatMessages& messages) {
    // The first message always gets a time in front of it below, so a time at the front means that
    // the list is done, and a second call changes nothing.
    if (messages.empty() || messages.front()->MsgType == GuildChatTimeMsg::Type) return;
    const int64_t interval = Config<GuildConfig>().ChatTimelineInterval;
    ChatMessages withTimes;
    const TeamMessage* last = nullptr;
    for (const auto& message : messages) {
        const bool isTime = message->MsgType == GuildChatTimeMsg::Type;
        // Measured from the message before, not from the last time shown. With an interval of 300,
        // messages at 1000, 1100 and 1500 get a time before the first, which has no predecessor,
        // and before the third, 400 later. A gap of exactly 300 gets none.
        if (!isTime && (!last || std::abs(message->SendTime - last->SendTime) > interval))
            withTimes.push_back(std::make_shared<GuildChatTimeMsg>(message->SendTime));
        if (!isTime) last = message.get();
        withTimes.push_back(message);
    }
    messages = std::move(withTimes);
}

static bool HasRow(const std::string& name) {
    return UIPackage::Exists("ui://GuildChatExtendPackage/" + name);
}
// Says whether a page can show the message. Where a kind's content is read here, unreadable
// content hides it, and some kinds also need a row in the UI package. Kinds without a case are
// left out.
bool GuildManager::CheckMessageAvailability(const TeamMessage& message) {
    switch (message.MsgType) {
        case GuildChatTimeMsg::Type:
        case MsgTypes::TEXT:
        case MsgTypes::EMOJI:
        case MsgTypes::MEMBER_CHANGE:
        case MsgTypes::HEART_REQUEST:
        case MsgTypes::TEAM_LEVEL_UP: return true;
        case MsgTypes::ALL_STAR_RESTAURANT: {
            constexpr int FirstUnknown = 35026;
            auto restaurant = ReadContent<MsgAllStarRestaurant>(message);
            return restaurant && restaurant->RestaurantId < FirstUnknown;
        }
        case MsgTypes::TEAM_LEAGUE_CHANGE:
            return ReadContent<MsgTeamLeagueChange>(message) && HasRow("GuildChatLeagueChange");
        case MsgTypes::PURCHASE: {
            auto purchase = ReadContent<MsgPurchase>(message);
            // A guild sale passes by its name alone; any other product needs a row called exactly
            // like it.
            return purchase && (purchase->Product.find("GUILD_SALE") != std::string::npos || HasRow(purchase->Product));
        }
        case MsgTypes::INGAME_EVENT: {
            auto event = ReadContent<MsgInGameEvent>(message);
            return event && event->EventName == Profile<DizivezuveFunProfile>()->ActivityName && HasRow("GuildChatDizivezuveFun");
        }
        default: return false;
    }
}

}  // namespace Game
