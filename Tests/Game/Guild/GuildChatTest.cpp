/*
 * Feeds messages to the guild's chat and checks which ones stay, in what order, and what they set
 * off. There are two ways in: Begin and InsertMessage bring whole pages of history, while Hear
 * sends a single live message through GuildManager, which also tells the rest of the game about
 * changes of members. Both end in the manager's GuildChatCache, which Ids reads back as a list of
 * message ids. Begin has to come first, since it puts a fresh cache in place. The last two tests
 * need no cache and call the manager's checks directly.
 */
#include "Game/Guild/GuildChatCache.h"
#include "Game/Guild/GuildMessages.h"
#include "Tests/Game/Guild/GuildWorld.h"

namespace Game {
namespace {

using enum MsgTypes;

class GuildChat : public GuildWorld {
protected:
    GuildManager& Manager() { return GuildManager::Instance(); }
    // Refers to the cache that the manager holds right now; a later Begin replaces it, so the
    // reference should not be kept.
    Game::GuildChatCache& Chat() { return *Manager().GuildChatCache; }

    // Without a time the id serves as one, so Said(12) is sent at second 12. Because 0 stands for
    // no time, a message sent at 0 cannot be made here.
    static TeamMessage Said(int id, MsgTypes type = TEXT, int64_t time = 0, const std::string& sender = "ann") {
        TeamMessage message;
        message.MsgId = id;
        message.MsgType = type;
        message.SendTime = time ? time : id;
        message.SenderId = sender;
        return message;
    }
    // MaxHelp is set here for every request, so a caller gives only the helpers or the hearts
    // claimed.
    static TeamMessage Asked(int id, const std::string& sender, MsgHeartHelp help) {
        help.MaxHelp = 5;
        TeamMessage message = Said(id, HEART_REQUEST, 0, sender);
        message.Content = TeamMessage::ToContent(help);
        return message;
    }
    void Begin(std::vector<TeamMessage> page) {
        Manager().GuildChatCache = std::make_shared<Game::GuildChatCache>(GetMessagesResult{page, 0});
    }
    void Hear(TeamMessage message) { Manager().GuildChatReceiveMessage(std::move(message)); }
    std::vector<int> Ids() {
        std::vector<int> ids;
        for (const auto& message : Chat().ChatList()) ids.push_back(message->MsgId);
        return ids;
    }
    using List = std::vector<int>;
};

TEST_F(GuildChat, StaysInTheOrderOfTimeAndGoesBackPageByPage) {
    // The page comes unsorted and leaves as 11, 12. Request 13 is dropped because Me is among its
    // helpers.
    Begin({Said(12), Said(11), Asked(13, "ann", {.Helpers = {Me}})});
    EXPECT_EQ(Ids(), (List{11, 12})) << "the player has helped there";
    // Message 10 shares second 11 with message 11 and goes before it. Message 12 is known already
    // and is not listed twice.
    Chat().InsertMessage({Said(9), Said(10, TEXT, 11), Said(12)});
    EXPECT_EQ(Ids(), (List{9, 10, 11, 12}));
    EXPECT_EQ(Chat().MessageIdMin, 9);
    // MessageIdMin must move even when the whole page is filtered out, or asking for what is older
    // than 9 would bring the same page again.
    Chat().InsertMessage({Asked(8, "ann", {.Helpers = {Me}})});
    EXPECT_EQ(Chat().MessageIdMin, 8) << "a page without anything to show is read too";
    Chat().InsertMessage({});
    EXPECT_EQ(Ids().size(), 4u);
}

// Live messages are added at the end, so 4, sent at 9, stands after 10. Left out are repeated ids,
// the player's own text, older news, a request older than the same sender's last one, and a
// request the player has helped with.
TEST_F(GuildChat, TakesEachMessageOnce) {
    Begin({});
    Hear(Said(1));
    Hear(Said(1));
    Hear(Said(2, TEXT, 0, Me));            // was there when it was sent
    Hear(Said(10, TEXT, 10));
    Hear(Said(3, TEAM_LEVEL_UP, 9));       // old news
    Hear(Said(4, TEAM_LEAGUE_CHANGE, 9));  // except for leagues
    Hear(Said(11, TEAM_LEVEL_UP, 11));
    // An equal time is not old: 12 has the same second as 11 and is kept. Its repetition is told
    // by the id.
    Hear(Said(12, PURCHASE, 11));  // within the same second
    Hear(Said(12, PURCHASE, 11));
    Hear(Asked(13, "ben", {}));
    Hear(Asked(15, "ann", {}));
    Hear(Asked(14, "ann", {}));  // she has asked anew since
    Hear(Asked(16, "eve", {.Helpers = {Me}}));
    EXPECT_EQ(Ids(), (List{1, 10, 4, 11, 12, 13, 15}));
}

TEST_F(GuildChat, TheOwnRequestShowsWhoHasHelpedUntilItIsFull) {
    Begin({Asked(5, Me, {})});
    // The same id again replaces the content of the listed request instead of adding a second one.
    Hear(Asked(5, Me, {.Helpers = {"ann", "ben"}}));
    ASSERT_EQ(Ids(), List{5});
    EXPECT_EQ(ReadContent<MsgHeartHelp>(*Chat().ChatList()[0])->Helpers.size(), 2u);
    // With none of five hearts claimed the request stays; once HeartClaimed reaches the MaxHelp of
    // 5 it may go.
    Manager().GuildChatTryRemoveRequest(5);
    EXPECT_EQ(Ids(), List{5});
    Hear(Asked(5, Me, {.HeartClaimed = 5}));
    Manager().GuildChatTryRemoveRequest(5);
    EXPECT_EQ(Ids(), List{});
}

TEST_F(GuildChat, TellsThePlayerWhatBecameOfHim) {
    // The counters have to exist before the messages are heard, or they would miss them.
    auto closed = Count(MessageKey::GuildSystem_CloseActiveWindow),
         leads = Count(MessageKey::GuildCenterWnd_BecomeLeader);
    // All these changes carry id 7, yet each still takes effect for the player although 7 is
    // listed already.
    auto change = [](const std::string& who, MemberChangeEvent event) {
        TeamMessage message = Said(7, MEMBER_CHANGE, 0, who);
        message.Content = TeamMessage::ToContent(MsgMemberChange{who, event});
        return message;
    };
    Begin({});
    Hear(change("ann", MemberChangeEvent::LEAVE));
    EXPECT_EQ(Ids(), List{7});
    Hear(change(Me, MemberChangeEvent::JOIN));
    // A change with empty content must be survived and must count as neither leaving nor leading.
    Hear(Said(8, MEMBER_CHANGE, 0, Me));  // says nothing
    EXPECT_EQ(*closed + *leads, 0);
    Hear(change(Me, MemberChangeEvent::NEW_OWNER));
    EXPECT_EQ(*leads, 1);
    Hear(change(Me, MemberChangeEvent::LEAVE));
    EXPECT_EQ(*closed, 1);
    EXPECT_EQ(Guild()->CacheTeamId, -1);
}

// A line of time goes before the first message and wherever the gap is greater than 300 seconds,
// and carries the time of the message after it. From 101 to 501 is 400 and gets one; from 1 to 301
// is exactly 300 and gets none. A page that already begins with a line is left as it is, even with
// a gap of 500.
TEST_F(GuildChat, TimesStandBetweenMessagesThatAreFarApart) {
    Use<GuildConfig>("ChatTimelineInterval 300");
    struct {
        std::vector<int> Times, Shown;  // negative: says the time
    } cases[] = {
        {{1, 101, 501}, {-1, 1, 101, -501, 501}}, {{1, 301}, {-1, 1, 301}}, {{-1, 1, 501}, {-1, 1, 501}}, {{}, {}}};
    for (const auto& [times, expected] : cases) {
        ChatMessages page;
        for (int time : times)
            page.push_back(time < 0 ? std::make_shared<GuildChatTimeMsg>(-time)
                                    : std::make_shared<TeamMessage>(Said(time, TEXT, time)));
        GuildManager::CheckAddTimeline(page);
        std::vector<int> shown;
        for (const auto& message : page)
            shown.push_back(static_cast<int>(message->SendTime) *
                            (message->MsgType == GuildChatTimeMsg::Type ? -1 : 1));
        EXPECT_EQ(shown, expected);
    }
}

// Apart from plain text, empty content is refused, and so are a restaurant, a sale or an event
// that the game does not know. A type outside the enum gives false as well, so a newer message is
// skipped instead of failing.
TEST_F(GuildChat, LeavesOutWhatThisGameCannotShow) {
    auto shows = [](MsgTypes type, Json content) {
        TeamMessage message = Said(1, type);
        message.Content = std::move(content);
        return GuildManager::CheckMessageAvailability(message);
    };
    EXPECT_TRUE(shows(TEXT, {}));
    EXPECT_TRUE(shows(ALL_STAR_RESTAURANT, TeamMessage::ToContent(MsgAllStarRestaurant{35025})));
    EXPECT_FALSE(shows(ALL_STAR_RESTAURANT, TeamMessage::ToContent(MsgAllStarRestaurant{35026})));
    EXPECT_FALSE(shows(ALL_STAR_RESTAURANT, {}));
    EXPECT_FALSE(shows(NEW_LEVEL_RECORD, TeamMessage::ToContent(MsgNewLevelRecord{})));
    EXPECT_TRUE(shows(PURCHASE, TeamMessage::ToContent(MsgPurchase{"GUILD_SALE_1"})));
    EXPECT_FALSE(shows(PURCHASE, TeamMessage::ToContent(MsgPurchase{"SOMETHING_NEW"})));
    EXPECT_FALSE(shows(INGAME_EVENT, TeamMessage::ToContent(MsgInGameEvent{"general_soup"})));
    EXPECT_FALSE(shows(MsgTypes{77}, {}));
}

}  // namespace
}  // namespace Game
