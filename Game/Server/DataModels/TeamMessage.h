// A guild's chat: what its members write, ask for and give, and what the game tells them there.
#pragma once

#include <string>
#include <vector>

#include "Engine/Data/Records.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Restaurant/Model/LevelType.h"
#include "Game/Server/DataModels/ClientRequest.h"
#include "Game/Server/Http/ServerOperation.h"

namespace Game {

// The type decides which of the records below fits TeamMessage::Content. A new type needs a record
// of its own and a place wherever the content is read.
ENUM(MsgTypes, TEXT, EMOJI, MEMBER_CHANGE, HEART_REQUEST, NEW_LEVEL_RECORD, ALL_STAR_RESTAURANT, TEAM_LEVEL_UP,
     TEAM_LEAGUE_CHANGE, PURCHASE, INGAME_EVENT)

ENUM(MemberChangeEvent, JOIN, LEAVE, NEW_OWNER)

// What a message holds, by its type.
struct MsgText {
    std::string Text;
    RECORD(MsgText, Text)
};

struct MsgEmoji {
    std::string Emoji;  // its digits are the emoji's id
    RECORD(MsgEmoji, Emoji)
};

// One record serves all three events; for NEW_OWNER and LEAVE, too, UserName is the member
// concerned.
struct MsgMemberChange {
    std::string UserName;
    MemberChangeEvent Event = MemberChangeEvent::JOIN;
    RECORD(MsgMemberChange, UserName, Event)
};

// With three Helpers and HeartClaimed at 1, two hearts are still waiting for the player who asked.
// MaxHelp bounds how many can help.
struct MsgHeartHelp {
    std::vector<std::string> Helpers;  // who has given a heart
    int MaxHelp = 0;
    int HeartClaimed = 0;
    RECORD(MsgHeartHelp, Helpers, MaxHelp, HeartClaimed)
};

struct MsgNewLevelRecord {
    int LevelId = 0;
    // Game:: is needed in both places, since LevelGoal alone means the member inside this struct.
    Game::LevelGoal LevelGoal = Game::LevelGoal::Undefined;
    int LevelRecord = 0;
    RECORD(MsgNewLevelRecord, LevelId, LevelGoal, LevelRecord)
};

struct MsgAllStarRestaurant {
    int RestaurantId = 0;
    RECORD(MsgAllStarRestaurant, RestaurantId)
};

struct MsgTeamLevelUp {
    int Level = 0;
    RECORD(MsgTeamLevelUp, Level)
};

// Keeps both leagues, as nothing else in the message says where the guild came from; a change from
// 3 to 4 has PreLeague 3 and League 4.
struct MsgTeamLeagueChange {
    int PreLeague = 0;
    int League = 0;
    RECORD(MsgTeamLeagueChange, PreLeague, League)
};

struct MsgPurchase {
    std::string Product;
    RECORD(MsgPurchase, Product)
};

struct MsgInGameEvent {
    std::string EventName;
    RECORD(MsgInGameEvent, EventName)
};

// Everything that is common to all messages, with the part that depends on MsgType left as raw
// Json. It is read only when ConvertContent is called, so a message of an unfamiliar kind can
// still be held and listed.
struct TeamMessage {
    int MsgId = 0;  // newer messages have higher ones
    MsgTypes MsgType = MsgTypes::TEXT;
    std::string SenderId;
    std::string SenderName;
    Json Content;
    int64_t SendTime = 0;  // Unix seconds
    bool GiftsClaimed = false;
    int Likes = 0;
    // Likes counts those of everyone, while this is about the reader alone.
    bool Liked = false;
    std::vector<Reward> Gifts;

    // Ask only for the record that belongs to the type: another content throws RecordError.
    template <class T>
    T ConvertContent() const {
        T content;
        // A null content is replaced by the number 0, so that FromJson meets a value that can't be
        // a record, and a message without content doesn't pass for a record full of defaults.
        FromJson(Content.IsNull() ? Json(0) : Content, content);
        return content;
    }
    template <class T>
    static Json ToContent(const T& value) {
        // Goes through text, so Content gets the same form as one that came from the server, and
        // ConvertContent can read it back. MsgType isn't set here; the caller has to choose the
        // matching one.
        return Json::Parse(ToJsonText(value));
    }
    RECORD(TeamMessage, MsgId, MsgType, SenderId, SenderName, Content, SendTime, GiftsClaimed, Likes, Liked, Gifts)
};

// What the chat's line tells its guild's members: a message that is new, or one of the reader's that has changed. The line
// is called at "/chat?userId=" and the player's id; his session's ticket is the one thing that he says there.
struct WebSokectMessage {
    std::string Trigger;
    // Always a whole message. For one that has changed, find the held message with the same MsgId
    // and replace it; adding it would show it twice.
    TeamMessage Payload;
    RECORD(WebSokectMessage, Trigger, Payload)
};

// MsgId marks the place from which to read: with MsgId 50, Past set and Limit 20, the answer has
// at most 20 messages older than number 50. To go further back, pass the lowest MsgId received.
struct GetMessagesRequest : ClientRequest {
    int TeamId = 0;
    int MsgId = 0;  // 0: the newest
    int Limit = 20;
    bool Past = false;  // older than that one
    RECORD_FROM(GetMessagesRequest, ClientRequest, TeamId, MsgId, Limit, Past)
};

struct GetMessagesResult {
    std::vector<TeamMessage> Messages;  // the oldest first
    int MessageCountWithHearts = 0;     // of the player's own requests
    RECORD(GetMessagesResult, Messages, MessageCountWithHearts)
};

struct GetHelpRequestsRequest : ClientRequest {
    int TeamId = 0;
    RECORD_FROM(GetHelpRequestsRequest, ClientRequest, TeamId)
};

// Adds nothing to GetMessagesResult, so help requests can be handled by the code that takes
// ordinary messages.
struct GetHelpRequestResult : GetMessagesResult {
    RECORD_FROM(GetHelpRequestResult, GetMessagesResult)
};

struct SendTextMessageRequest : ClientRequest {
    int TeamId = 0;
    std::string Text;
    RECORD_FROM(SendTextMessageRequest, ClientRequest, TeamId, Text)
};

struct SendEmojiMessageRequest : ClientRequest {
    int TeamId = 0;
    std::string Emoji;
    RECORD_FROM(SendEmojiMessageRequest, ClientRequest, TeamId, Emoji)
};

// Only the id comes back, so the text and sender of the new message must come from what the game
// has sent or from the chat's line.
struct SendMessageResult {
    int MsgId = 0;
    RECORD(SendMessageResult, MsgId)
};

// Asks for hearts.
struct SendHeartHelpRequestRequest : ClientRequest {
    int TeamId = 0;
    RECORD_FROM(SendHeartHelpRequestRequest, ClientRequest, TeamId)
};

struct SendHeartHelpRequestResult : SendMessageResult {
    RECORD_FROM(SendHeartHelpRequestResult, SendMessageResult)
};

// Gives one.
struct SendHeartHelpRequest : ClientRequest {
    // The message that asked for hearts, whose MsgHeartHelp lists the helpers.
    int MsgId = 0;
    int TeamId = 0;
    RECORD_FROM(SendHeartHelpRequest, ClientRequest, MsgId, TeamId)
};

struct ClaimHeartHelpRequest : ClientRequest {
    int MsgId = 0;
    int TeamId = 0;
    int Helps = 0;
    RECORD_FROM(ClaimHeartHelpRequest, ClientRequest, MsgId, TeamId, Helps)
};

// The same count as in GetMessagesResult, brought up to date after the claim.
struct ClaimHeartHelpResult {
    int MessageCountWithHearts = 0;
    RECORD(ClaimHeartHelpResult, MessageCountWithHearts)
};

// The answer is a ResultEmpty, so the gifts to pay out are those in TeamMessage::Gifts of the
// message named here.
struct ClaimMessageGiftsRequest : ClientRequest {
    int MsgId = 0;
    int TeamId = 0;
    RECORD_FROM(ClaimMessageGiftsRequest, ClientRequest, MsgId, TeamId)
};

struct LikeMessageRequest : ClientRequest {
    int MsgId = 0;
    int TeamId = 0;
    RECORD_FROM(LikeMessageRequest, ClientRequest, MsgId, TeamId)
};

// Names no TeamId, and neither do the two requests after it, unlike the texts and emojis: the
// guild has to follow from the sender.
struct SendPurchaseMessageRequest : ClientRequest {
    std::string Product;
    std::string MinVersion;
    RECORD_FROM(SendPurchaseMessageRequest, ClientRequest, Product, MinVersion)
};

struct SendAllStarRestaurantMessage : ClientRequest {
    int RestaurantId = 0;
    RECORD_FROM(SendAllStarRestaurantMessage, ClientRequest, RestaurantId)
};

struct SendInGameEventMessageRequest : ClientRequest {
    std::string EventName;
    RECORD_FROM(SendInGameEventMessageRequest, ClientRequest, EventName)
};

namespace ServerHttpApi {
// This question and the next share their request and result types and differ only in the path, so
// mixing them up compiles without complaint.
inline constexpr ServerQuestion<GetMessagesRequest, GetMessagesResult> GetMessages{"/message/GetMessages"};
inline constexpr ServerQuestion<GetMessagesRequest, GetMessagesResult> GetMessagesWithGifts{
    "/message/GetMessagesWithGifts"};
inline constexpr ServerQuestion<GetHelpRequestsRequest, GetHelpRequestResult> GetHelpRequsts{
    "/message/GetHelpRequests"};
inline constexpr ServerOperation<SendTextMessageRequest, SendMessageResult> SendTextMessage{"/message/SendTextMessage"};
inline constexpr ServerOperation<SendEmojiMessageRequest, SendMessageResult> SendEmojiMessage{
    "/message/SendEmojiMessage"};
// This one asks for hearts and takes SendHeartHelpRequestRequest, though its own name is also that
// of the record with which a heart is given.
inline constexpr ServerOperation<SendHeartHelpRequestRequest, SendHeartHelpRequestResult> SendHeartHelpRequest{
    "/message/SendHeartHelpRequest"};
// Without Game:: the name would mean the operation declared just above, not the request record,
// and this wouldn't compile.
inline constexpr ServerOperation<Game::SendHeartHelpRequest, ResultEmpty> SendHeartHelp{"/message/SendHeartHelp"};
inline constexpr ServerOperation<ClaimHeartHelpRequest, ClaimHeartHelpResult> ClaimHeartHelp{"/message/ClaimHeartHelp"};
inline constexpr ServerOperation<ClaimMessageGiftsRequest, ResultEmpty> ClaimMessageGifts{"/message/ClaimMessageGifts"};
inline constexpr ServerOperation<LikeMessageRequest, ResultEmpty> LikeMessage{"/message/LikeMessage"};
inline constexpr ServerOperation<SendPurchaseMessageRequest, ResultEmpty> SendPurchaseMessage{
    "/message/SendPurchaseMessage"};
// The operation and its request record share one name, and the namespace tells them apart: Game::
// for the record, ServerHttpApi:: for the call.
inline constexpr ServerOperation<Game::SendAllStarRestaurantMessage, ResultEmpty> SendAllStarRestaurantMessage{
    "/message/SendAllStarRestaurantMessage"};
inline constexpr ServerOperation<SendInGameEventMessageRequest, ResultEmpty> SendInGameEventMessage{
    "/message/SendInGameEventMessage"};
}  // namespace ServerHttpApi

}  // namespace Game
