/*
 * Stores the chat of each guild and passes new messages on to members who have a line open. What
 * players send goes through Say or SayOnce to Post, which inserts the row and hands it to Tell;
 * Tell builds the frames at once but leaves the sending to call.Afterwards. The open lines and the
 * languages of their readers are kept in Listeners, in call.Memory. A request for hearts is a
 * message too, and its Content is rewritten by ChangeHearts whenever a heart is given or taken.
 * Pages are read through ReadPage, which adds the reader's own likes and claimed gifts.
 */
#include "GameServer/GuildChat.h"

#include <algorithm>

#include "GameServer/GuildCooks.h"
#include "GameServer/Guilds.h"
#include "GameServer/HttpListener.h"
#include "GameServer/Service.h"

namespace GameServer {
namespace {

// AUTOINCREMENT never gives a deleted message's id to a new one, so a game can ask for everything
// after the last id it knows. Likes is the sum on the message, while teamReactions remembers who
// has liked it or taken its gifts, so that nobody does so twice.
REGISTER(Tables{R"(
    CREATE TABLE IF NOT EXISTS teamMessages (
        MsgId INTEGER PRIMARY KEY AUTOINCREMENT, TeamId INTEGER REFERENCES teams, MsgType INTEGER, SenderId TEXT,
        Content TEXT, SendTime INTEGER, Likes INTEGER DEFAULT 0, Gifts TEXT);
    CREATE INDEX IF NOT EXISTS chatPage ON teamMessages (TeamId, MsgId);
    CREATE INDEX IF NOT EXISTS ownMessages ON teamMessages (SenderId, SendTime);
    CREATE TABLE IF NOT EXISTS teamReactions (
        MsgId INTEGER REFERENCES teamMessages ON DELETE CASCADE, PlayerId TEXT REFERENCES players,
        Liked INTEGER DEFAULT 0, GiftsClaimed INTEGER DEFAULT 0, PRIMARY KEY (MsgId, PlayerId));
)"});

constexpr int MostRequests = 3;         // that still hold hearts
constexpr int MostPerMinute = 60;       // messages; nobody types that fast
constexpr int MostRequestsADay = 10;    // the game asks for some hours between two
constexpr int64_t RequestLife = Day;    // in which hearts can be given
constexpr int64_t HeartLife = 7 * Day;  // in which they can be taken
constexpr int64_t MessageLife = 30 * Day;
constexpr size_t LongestText = 1000;  // bytes
constexpr int Newest = std::numeric_limits<int>::max();

// A player has an entry in Lines only while a line is open, and Tell relies on that to see who is
// present. His language stays after the last line has ended.
struct Listeners {
    static constexpr size_t MostOfOne = 4;  // devices
    std::map<std::string, std::vector<std::shared_ptr<WebLine>>> Lines;
    std::map<std::string, std::string> Languages;  // in which they have last read

    void Add(const std::string& player, const std::shared_ptr<WebLine>& line) {
        std::vector<std::shared_ptr<WebLine>>& lines = Lines[player];
        lines.push_back(line);
        // With four lines open, a fifth closes the oldest. Its own Ended takes it out of the list.
        if (lines.size() > MostOfOne) lines.front()->Close();
        // Holds a bare pointer, used only for comparing. A shared_ptr here would make the line own
        // itself, and it would never be freed.
        line->Ended = [this, player, gone = line.get()] {
            std::erase_if(Lines[player], [gone](const auto& each) { return each.get() == gone; });
            if (Lines[player].empty()) Lines.erase(player);
        };
    }
    void Tell(const std::string& player, const std::string& frame) {
        // Goes through a copy, because a line that ends meanwhile removes itself from the original
        // list. The copy also keeps the lines alive during the loop.
        if (auto found = Lines.find(player); found != Lines.end())
            for (const auto& line : std::vector(found->second)) line->Send(frame);
    }
};

// The town's own cooks are understood everywhere.
TeamMessage Translate(TeamMessage message, const std::string& language) {
    // For a text from a cook the stored Content is ignored and his words are taken in the reader's
    // language. Any other message passes unchanged.
    const Neighbour* cook = message.MsgType == MsgTypes::TEXT ? FindNeighbour(message.SenderId) : nullptr;
    if (cook) message.Content = TeamMessage::ToContent(MsgText{In(cook->Says, language)});
    return message;
}

void Tell(Call& call, const std::vector<std::string>& players, const char* trigger, const TeamMessage& message) {
    Listeners& listeners = call.Memory.Of<Listeners>();
    // One frame serves all readers of a language: ten readers of two languages need two
    // translations, not ten.
    std::map<std::string, std::vector<std::string>> present;  // by language
    for (const std::string& player : players)
        if (listeners.Lines.contains(player)) present[listeners.Languages[player]].push_back(player);
    for (const auto& [language, readers] : present)
        call.Afterwards.push_back(
            [&listeners, readers,
             frame = ToJsonText(WebSokectMessage{trigger, Translate(message, language)}, FieldNames::Wire)] {
                for (const std::string& player : readers) listeners.Tell(player, frame);
            });
}

// The newest messages between two numbers, the oldest first, as this player sees them.
std::vector<TeamMessage> ReadPage(Call& call, int guild, int first, int last, int limit, bool onlyGifts) {
    // The join with teamMembers means that who is not in the guild gets nothing. Gifts from before
    // the player joined (Since) count as claimed. Without a row in teamReactions GiftsClaimed is
    // NULL, hence the coalesce. players is a LEFT JOIN, so messages of an unknown sender still
    // appear.
    auto page = call.Data.Read<TeamMessage>(
        "SELECT teamMessages.*, DisplayName AS SenderName, Liked, GiftsClaimed OR SendTime < Since AS GiftsClaimed "
        "FROM teamMessages JOIN teamMembers USING (TeamId) LEFT JOIN players ON SenderId = Id "
        "LEFT JOIN teamReactions ON teamReactions.MsgId = teamMessages.MsgId AND teamReactions.PlayerId = ?1 "
        "WHERE TeamId = ?2 AND teamMembers.PlayerId = ?1 AND teamMessages.MsgId BETWEEN ?3 AND ?4 "
        "AND (NOT ?5 OR (Gifts != '[]' AND SenderId != ?1 AND SendTime >= Since AND NOT coalesce(GiftsClaimed, 0))) "
        "ORDER BY teamMessages.MsgId DESC LIMIT ?6",
        call.PlayerId, guild, first, last, onlyGifts, std::clamp(limit, 0, 50));
    // The query goes from the newest down so that LIMIT cuts off the oldest. Of messages 1 to 80
    // with a limit of 50 it reads 80 to 31, and this turns them into 31 to 80.
    std::ranges::reverse(page);
    for (TeamMessage& message : page) message = Translate(std::move(message), call.Language);
    return page;
}

// One of the guild's own messages.
TeamMessage Find(Call& call, int guild, int id) {
    // A page of one message, so the same rules of membership apply and Liked and GiftsClaimed are
    // filled in for this player.
    std::vector<TeamMessage> found = ReadPage(call, guild, id, id, 1, false);
    if (found.empty()) throw Refusal(ServerErrorCodes::Unknown, "there is no such message");
    return found[0];
}

// The player's own requests for hearts that can still bring him some.
std::vector<TeamMessage> OwnRequests(Call& call, int guild) {
    auto requests = call.Data.Read<TeamMessage>(
        "SELECT teamMessages.*, DisplayName AS SenderName FROM teamMessages JOIN players ON SenderId = Id "
        "WHERE SenderId = ? AND SendTime > ? AND TeamId = ? AND MsgType = ? ORDER BY MsgId",
        call.PlayerId, call.Now - HeartLife, guild, MsgTypes::HEART_REQUEST);
    std::erase_if(requests, [&](const TeamMessage& request) {
        // An open request can still gain hearts, so it stays until MaxHelp are claimed; an older
        // one stays only while given hearts wait. If MaxHelp were 5, a request with 3 helpers and
        // 3 claimed would stay on its first day (3 < 5) and go after it (3 >= 3).
        const bool isOpen = request.SendTime > call.Now - RequestLife;
        auto hearts = request.ConvertContent<MsgHeartHelp>();
        return hearts.HeartClaimed >= (isOpen ? MaxHelp : static_cast<int>(hearts.Helpers.size()));
    });
    return requests;
}
// Counts requests with at least one heart to take, not the hearts themselves. A request that
// nobody has answered yet does not count.
int CountWithHearts(Call& call, int guild) {
    return static_cast<int>(std::ranges::count_if(OwnRequests(call, guild), [](const TeamMessage& request) {
        auto hearts = request.ConvertContent<MsgHeartHelp>();
        return hearts.HeartClaimed < static_cast<int>(hearts.Helpers.size());
    }));
}

// Replaces the whole Content, so hearts must be the stored state with one change made to it,
// helpers and claimed count together.
void ChangeHearts(Call& call, TeamMessage request, const MsgHeartHelp& hearts) {
    request.Content = TeamMessage::ToContent(hearts);
    call.Data.Run("UPDATE teamMessages SET Content = ? WHERE MsgId = ?", request.Content.ToText(), request.MsgId);
    // Only his own list looks for what has changed; others would take it for news.
    Tell(call, {request.SenderId}, "changed", request);
}

// Posts in the name of the calling player and holds him to MostPerMinute, counted over messages of
// every type. Post itself has no such limit.
template <class Content>
int Say(Call& call, int guild, MsgTypes type, const Content& content, const std::vector<Reward>& gifts = {}) {
    if (*call.Data.First<int>("SELECT count(*) FROM teamMessages WHERE SenderId = ? AND SendTime > ?", call.PlayerId,
                              call.Now - 60) >= MostPerMinute)
        throw Refusal(ServerErrorCodes::RequirementNotMet, "nobody can read that fast");
    return Post(call, guild, call.PlayerId, type, TeamMessage::ToContent(content), gifts);
}

// A player's game may tell the same twice, after a reinstallation too; the same feast comes again after some weeks.
template <class Content>
void SayOnce(Call& call, int guild, MsgTypes type, const Content& content) {
    // Compares the content as stored text, so the same content must always be written the same
    // way. The guild is not part of the question: who changes guilds does not tell his news again
    // there.
    if (!call.Data.First<int>(
            "SELECT 1 FROM teamMessages WHERE SenderId = ? AND SendTime > ? AND MsgType = ? AND Content = ?",
            call.PlayerId, call.Now - 14 * Day, type, TeamMessage::ToContent(content).ToText()))
        Say(call, guild, type, content);
}

}  // namespace

// The helper is a parameter because he need not be the caller. Everything is checked here, so
// callers need not look at the request first.
void GiveHeart(Call& call, int guild, int request, const std::string& helper) {
    const auto stored = call.Data.First<TeamMessage>(
        "SELECT teamMessages.*, DisplayName AS SenderName FROM teamMessages JOIN players ON SenderId = Id "
        "WHERE MsgId = ? AND TeamId = ? AND MsgType = ?",
        request, guild, MsgTypes::HEART_REQUEST);
    if (!stored || stored->SenderId == helper || stored->SendTime <= call.Now - RequestLife)
        throw Refusal(ServerErrorCodes::RequirementNotMet, "nobody asks for hearts there");
    auto hearts = stored->ConvertContent<MsgHeartHelp>();
    // The limit is the one stored with the request, not today's constant.
    if (std::ranges::count(hearts.Helpers, helper) || static_cast<int>(hearts.Helpers.size()) >= hearts.MaxHelp)
        throw Refusal(ServerErrorCodes::ReachHelpRequestLimit, "one heart from each, and not too many");
    hearts.Helpers.push_back(helper);
    ChangeHearts(call, *stored, hearts);
    call.Data.Run("UPDATE teamMembers SET Helps = Helps + 1 WHERE TeamId = ? AND PlayerId = ?", guild, helper);
    // Only the first heart of a cook's request gets here; with the second helper the size is
    // already 2.
    if (hearts.Helpers.size() == 1 && FindNeighbour(stored->SenderId)) LetThank(call, guild, stored->SenderId);
}

int Post(Call& call, int guild, const std::string& sender, MsgTypes type, const Json& content,
         const std::vector<Reward>& gifts) {
    // No gifts are stored as '[]', which is what ReadPage compares with when it looks for gifts.
    call.Data.Run(
        "INSERT INTO teamMessages (TeamId, MsgType, SenderId, Content, SendTime, Gifts) VALUES (?, ?, ?, ?, ?, ?)",
        guild, type, sender, content.ToText(), call.Now, ToJsonText(gifts));
    TeamMessage message{
        .MsgId = *call.Data.First<int>("SELECT max(MsgId) FROM teamMessages"),
        .MsgType = type,
        .SenderId = sender,
        .SenderName = call.Data.First<std::string>("SELECT DisplayName FROM players WHERE Id = ?", sender).value_or(""),
        .Content = content,
        .SendTime = call.Now,
        .Gifts = gifts};
    // The sender is told as well, so his other devices show the message. Cooks are left out.
    Tell(call, call.Data.Read<std::string>("SELECT PlayerId FROM teamMembers WHERE TeamId = ? AND NOT IsCook", guild),
         "new", message);
    return message.MsgId;
}

// The name goes into the content and stays as it was at that time, even if the player is renamed.
// Post tells those who are members at the moment of the call, so whether the player hears of it
// himself depends on whether he is in teamMembers by then.
void TellChange(Call& call, int guild, const std::string& player, MemberChangeEvent event) {
    std::string name =
        call.Data.First<std::string>("SELECT DisplayName FROM players WHERE Id = ?", player).value_or("");
    Post(call, guild, player, MsgTypes::MEMBER_CHANGE, TeamMessage::ToContent(MsgMemberChange{name, event}));
}

void HangUp(Call& call, const std::string& player) {
    // Looks for the lines only when it runs, so one opened in the meantime is closed too. The copy
    // is needed because each line that ends removes itself from the list.
    call.Afterwards.push_back([&listeners = call.Memory.Of<Listeners>(), player] {
        if (auto found = listeners.Lines.find(player); found != listeners.Lines.end())
            for (const auto& line : std::vector(found->second)) line->Close();
    });
}

void ForgetChat(Call& call, int guild) {
    // TeamId refers to teams, so where foreign keys are enforced this has to come before the
    // guild's own row is deleted.
    call.Data.Run("DELETE FROM teamMessages WHERE TeamId = ?", guild);
}

namespace {

REGISTER(Answers(ServerHttpApi::GetMessages, [](Call& call, const GetMessagesRequest& request) {
    const int guild = OwnGuild(call, request.TeamId);
    // With Past and MsgId 120 the page is taken from 0 to 119; without Past it is everything from
    // 121 on. Past with MsgId 0 has nothing to go back from and gives the newest page.
    const bool isOlder = request.Past && request.MsgId > 0;
    // Tell translates for this player by what is noted here, so a change of language reaches his
    // open lines with the next reading.
    call.Memory.Of<Listeners>().Languages[call.PlayerId] = call.Language;
    return GetMessagesResult{ReadPage(call, guild, isOlder ? 0 : request.MsgId + 1,
                                      isOlder ? request.MsgId - 1 : Newest, request.Limit, false),
                             CountWithHearts(call, guild)};
}));
// The same range as in GetMessages, but only messages whose gifts this player can still take.
REGISTER(Answers(ServerHttpApi::GetMessagesWithGifts, [](Call& call, const GetMessagesRequest& request) {
    const int guild = OwnGuild(call, request.TeamId);
    const bool isOlder = request.Past && request.MsgId > 0;
    return GetMessagesResult{ReadPage(call, guild, isOlder ? 0 : request.MsgId + 1,
                                      isOlder ? request.MsgId - 1 : Newest, request.Limit, true),
                             CountWithHearts(call, guild)};
}));

REGISTER(Answers(ServerHttpApi::SendTextMessage, [](Call& call, const SendTextMessageRequest& request) {
    const int guild = OwnGuild(call, request.TeamId);
    // Spaces and line breaks alone do not make a message.
    if (request.Text.find_first_not_of(" \n") == std::string::npos)
        throw Refusal(ServerErrorCodes::RequirementNotMet, "there is nothing to read");
    RefuseUnreadable(request.Text, LongestText);
    return SendMessageResult{Say(call, guild, MsgTypes::TEXT, MsgText{request.Text})};
}));
REGISTER(Answers(ServerHttpApi::SendEmojiMessage, [](Call& call, const SendEmojiMessageRequest& request) {
    const int guild = OwnGuild(call, request.TeamId);
    // The digits are looked for from position 5, right after "icon_", so icon_12 passes and
    // icon_1a does not.
    const bool isEmoji = request.Emoji.starts_with("icon_") && request.Emoji.size() <= 20 &&
                         request.Emoji.find_first_not_of("0123456789", 5) == std::string::npos;
    if (!isEmoji) throw Refusal(ServerErrorCodes::RequirementNotMet, "this is no emoji");
    return SendMessageResult{Say(call, guild, MsgTypes::EMOJI, MsgEmoji{request.Emoji})};
}));

// Hearts

REGISTER(Answers(ServerHttpApi::GetHelpRequsts, [](Call& call, const GetHelpRequestsRequest& request) {
    const int guild = OwnGuild(call, request.TeamId);
    GetHelpRequestResult result;
    result.Messages = OwnRequests(call, guild);
    result.MessageCountWithHearts = CountWithHearts(call, guild);
    return result;
}));
REGISTER(Answers(ServerHttpApi::SendHeartHelpRequest, [](Call& call, const SendHeartHelpRequestRequest& request) {
    const int guild = OwnGuild(call, request.TeamId);
    // Hearts that wait to be taken block new requests; taking them makes room again.
    if (CountWithHearts(call, guild) >= MostRequests)
        throw Refusal(ServerErrorCodes::ReachHelpRequestLimit, "enough hearts wait for him");
    // Counts the Day before now, not a calendar day, and includes requests that are long settled.
    if (*call.Data.First<int>("SELECT count(*) FROM teamMessages WHERE SenderId = ? AND SendTime > ? AND MsgType = ?",
                              call.PlayerId, call.Now - Day, MsgTypes::HEART_REQUEST) >= MostRequestsADay)
        throw Refusal(ServerErrorCodes::ReachHelpRequestLimit, "others need hearts too");
    SendHeartHelpRequestResult result;
    result.MsgId = Say(call, guild, MsgTypes::HEART_REQUEST, MsgHeartHelp{.MaxHelp = MaxHelp});
    // Needs the id of the stored request, so it follows Say.
    AskCooks(call, guild, result.MsgId);
    return result;
}));
REGISTER(Answers(ServerHttpApi::SendHeartHelp, [](Call& call, const Game::SendHeartHelpRequest& request) {
    const int guild = OwnGuild(call, request.TeamId);
    GiveHeart(call, guild, request.MsgId, call.PlayerId);
    return ResultEmpty();
}));
REGISTER(Answers(ServerHttpApi::ClaimHeartHelp, [](Call& call, const ClaimHeartHelpRequest& request) {
    const int guild = OwnGuild(call, request.TeamId);
    TeamMessage message = Find(call, guild, request.MsgId);
    // Find returns messages of any member, so type and sender have to be checked here.
    if (message.MsgType != MsgTypes::HEART_REQUEST || message.SenderId != call.PlayerId)
        throw Refusal(ServerErrorCodes::RequirementNotMet, "these hearts are somebody else's");
    auto hearts = message.ConvertContent<MsgHeartHelp>();
    // With 4 helpers and 1 heart claimed, he can take 1 to 3.
    if (request.Helps <= 0 || request.Helps > static_cast<int>(hearts.Helpers.size()) - hearts.HeartClaimed)
        throw Refusal(ServerErrorCodes::RequirementNotMet, "there are not that many hearts");
    hearts.HeartClaimed += request.Helps;
    ChangeHearts(call, message, hearts);
    // Counted after the change, so a request just emptied is no longer in it.
    return ClaimHeartHelpResult{CountWithHearts(call, guild)};
}));

// Likes and gifts

REGISTER(Answers(ServerHttpApi::LikeMessage, [](Call& call, const LikeMessageRequest& request) {
    const int guild = OwnGuild(call, request.TeamId);
    const TeamMessage message = Find(call, guild, request.MsgId);
    // A second like is accepted but not counted, otherwise Likes would grow with each repetition.
    if (message.Liked) return ResultEmpty();
    // The row may be there already if the player has taken the message's gifts, so only Liked is
    // set then.
    call.Data.Run(
        "INSERT INTO teamReactions (MsgId, PlayerId, Liked) VALUES (?, ?, 1) ON CONFLICT DO UPDATE SET Liked = 1",
        message.MsgId, call.PlayerId);
    call.Data.Run("UPDATE teamMessages SET Likes = Likes + 1 WHERE MsgId = ?", message.MsgId);
    // A like for one's own message counts on the message but not for the member.
    if (message.SenderId != call.PlayerId)
        call.Data.Run("UPDATE teamMembers SET Likes = Likes + 1 WHERE TeamId = ? AND PlayerId = ?", guild,
                      message.SenderId);
    return ResultEmpty();
}));
REGISTER(Answers(ServerHttpApi::ClaimMessageGifts, [](Call& call, const ClaimMessageGiftsRequest& request) {
    const TeamMessage message = Find(call, OwnGuild(call, request.TeamId), request.MsgId);
    // GiftsClaimed is also true for messages from before the player joined, so a newcomer cannot
    // collect old gifts.
    if (message.Gifts.empty() || message.GiftsClaimed || message.SenderId == call.PlayerId)
        throw Refusal(ServerErrorCodes::RequirementNotMet, "there is nothing to take");
    call.Data.Run(
        "INSERT INTO teamReactions (MsgId, PlayerId, GiftsClaimed) VALUES (?, ?, 1) "
        "ON CONFLICT DO UPDATE SET GiftsClaimed = 1",
        message.MsgId, call.PlayerId);
    return ResultEmpty();
}));

// News from the game. Who has no guild tells them nobody.

REGISTER(Answers(ServerHttpApi::SendAllStarRestaurantMessage, [](Call& call,
                                                                 const Game::SendAllStarRestaurantMessage& request) {
    // GuildOf gives 0 for a player without a guild; his news is dropped and the game still gets a
    // normal answer.
    if (const int guild = GuildOf(call, call.PlayerId))
        SayOnce(call, guild, MsgTypes::ALL_STAR_RESTAURANT, MsgAllStarRestaurant{request.RestaurantId});
    return ResultEmpty();
}));
REGISTER(Answers(ServerHttpApi::SendInGameEventMessage, [](Call& call, const SendInGameEventMessageRequest& request) {
    const int guild = GuildOf(call, call.PlayerId);
    // Checked before the guild matters, so an unreadable name is refused for everybody.
    RefuseUnreadable(request.EventName, 50);
    if (guild) SayOnce(call, guild, MsgTypes::INGAME_EVENT, MsgInGameEvent{request.EventName});
    return ResultEmpty();
}));

// Lines

REGISTER(LinePlace{.Path = "/chat",
                   .Welcome =
                       [](Call& call, WebRequest& request, const std::shared_ptr<WebLine>& line) {
                           // The query must be exactly this and nothing more, and must name the
                           // player who is logged in. A line needs a guild at the moment it is
                           // opened; closing it later is up to HangUp.
                           if (request.Query != "userId=" + call.PlayerId || !GuildOf(call, call.PlayerId))
                               return false;
                           call.Memory.Of<Listeners>().Add(call.PlayerId, line);
                           return true;
                       },
                   .NeedsLogin = true});

// Clears the old messages of all guilds. MessageLife must stay longer than HeartLife and the 14
// days of SayOnce, or hearts would vanish before they are taken and old news would be told again.
REGISTER(Routine{
    3600, [](Call& call) { call.Data.Run("DELETE FROM teamMessages WHERE SendTime < ?", call.Now - MessageLife); }});

}  // namespace
}  // namespace GameServer
