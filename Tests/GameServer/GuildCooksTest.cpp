// The town's own cooks keep people company.
#include "GameServer/Neighbours.h"

#include <algorithm>

#include "Game/Server/DataModels/PlayerData.h"
#include "Tests/GameServer/GuildTest.h"

namespace GameServer {
namespace {

using namespace ServerHttpApi;

// Checks the guild members that the server plays itself: they keep guilds of their own, join the
// guild a person founds, write, bring points and help with hearts. The fixture reads the guild's
// messages as a person would and keeps only those sent by cooks. What the cooks do comes with a
// delay, so the tests move the server's clock and then wait for the result to appear. The last
// test needs no server and checks only how the cooks' progress grows.
class TownCooks : public GuildTest {
protected:
    // As much time as the cooks' routine needs.
    void PassUntil(const std::function<bool()>& isDone) {
        // Looks before each rest, so something already true costs no time. The condition runs once
        // more for the verdict and therefore has to stay true and bear being asked repeatedly.
        for (int i = 0; i < 80 && !isDone(); ++i) Rest(100);
        EXPECT_TRUE(isDone());
    }
    std::vector<TeamMessage> FromCooks(const Person& reader, int team, MsgTypes type,
                                       const std::string& language = "EN") {
        auto request = Of<GetMessagesRequest>(team);
        // The limit counts messages before the filter below, so the cooks' messages have to be
        // among these 50.
        request.Limit = 50;
        request.Lang = language;
        auto messages = Ask(reader, GetMessages, request)->Messages;
        std::erase_if(messages,
                      [&](const TeamMessage& each) { return each.MsgType != type || !IsCook(each.SenderId); });
        return messages;
    }
};

TEST_F(TownCooks, HaveSixGuildsThatAnybodyCanFindAndJoin) {
    const Person ann = Come("Ann");
    const auto guilds = Ask(ann, GetJoinableTeams)->JoinableTeams;
    ASSERT_EQ(guilds.size(), 6u);
    for (const TeamProfile& guild : guilds) {
        // Four cooks each, which is why the lobby has five members once Ann has joined.
        EXPECT_EQ(guild.Size, 4);
        EXPECT_NE(guild.Emblem.Logo, 0);
        EXPECT_NE(guild.Description, "");
    }
    GetJoinableTeamsRequest german;
    german.Lang = "DE";
    EXPECT_TRUE(
        std::ranges::count(Ask(ann, GetJoinableTeams, german)->JoinableTeams, "Die offene Tür", &TeamProfile::Name));

    SearchTeamRequest search;
    // The word stands in the German name only, so the search has to look at the name in the
    // language of the request.
    search.SearchText = "offene";
    search.Limit = 20;
    search.Lang = "DE";
    EXPECT_EQ(Ask(ann, SearchTeam, search)->Teams.size(), 1u);

    auto door = std::ranges::find(guilds, "The Open Door", &TeamProfile::Name);
    ASSERT_NE(door, guilds.end());
    Join(ann, door->TeamId);
    const TeamLobby lobby = *Ask(ann, GetTeamLobby)->TeamLobby;
    EXPECT_EQ(lobby.TeamMembers.size(), 5u);
    for (const TeamMemberProfile& member : lobby.TeamMembers)
        EXPECT_EQ(member.AvatarFrame != 0, IsCook(member.UserId))
            << "a lantern tells them apart: " << member.DisplayName;
    EXPECT_EQ(FromCooks(ann, door->TeamId, MsgTypes::TEXT).size(), 1u) << "somebody greets her";
    // The blank before the 4 makes sure that the frame is refused for its number and not just for
    // its exact text.
    EXPECT_NE(Try(ann, UpdateUserData, {.Data = {{"avatarFrame", " 4"}}}), 0) << "and stays theirs";
    EXPECT_NE(Try(ann, UpdateTeamProfile, Of<UpdateTeamProfileRequest>(door->TeamId)), 0);
    EXPECT_TRUE(Ask(ann, LeaveTeam, Of<LeaveTeamRequest>(door->TeamId)));
    EXPECT_EQ(Ask(ann, GetJoinableTeams)->JoinableTeams.size(), 6u) << "it goes on without her";
}

TEST_F(TownCooks, JoinWhoeverFoundsAGuildAndWriteOneLineADay) {
    const Person ann = Come("Ann");
    const int soup = Found(ann);
    // Ann and two cooks, each of whom has written one line.
    EXPECT_EQ(Ask(ann, GetTeamLobby)->TeamLobby->TeamMembers.size(), 3u);
    EXPECT_EQ(FromCooks(ann, soup, MsgTypes::TEXT).size(), 2u);
    EXPECT_EQ(FromCooks(ann, soup, MsgTypes::TEXT, "ZH")[0].ConvertContent<MsgText>().Text,
              In(FindNeighbour("neighbour-Ida")->Says, "ZH"));
    EXPECT_EQ(FindNeighbour("neighbour-Hanno")->DisplayName, "Lenz") << "who changed his name keeps his account";
    EXPECT_NE(In(FindNeighbour("neighbour-Hanno")->Says, "FR"), In(FindNeighbour("neighbour-Hanno")->Says, "EN"));
    // Two thirds of the day's last present; the rest is hers.
    const auto checkin = *Ask(ann, GetTeamCheckin, Of<GetTeamCheckinRequest>(soup));
    // Multiplied crosswise to do without rounding: with a last stage of 30 the cooks would bring
    // 20, and 20 * 3 = 30 * 2.
    EXPECT_EQ(checkin.TeamCheckin.CheckinPoints * 3, checkin.CheckinStageRewards.back().Stage * 2);
    EXPECT_TRUE(checkin.TeamCheckin.CanCheckin);

    // A minute before two full days have passed since Monday. The two cooks add a line each to
    // their first two, which makes four, and the long rest shows that no fifth follows.
    Here.Time = Monday + 2 * 86400 - 60;
    Ask(ann, GetTeamLobby);
    PassUntil([&] { return FromCooks(ann, soup, MsgTypes::TEXT).size() == 4; });
    Rest(4500);
    EXPECT_EQ(FromCooks(ann, soup, MsgTypes::TEXT).size(), 4u);
}

TEST_F(TownCooks, GiveHeartsAndThankForThem) {
    const Person ann = Come("Ann");
    const int soup = Found(ann);
    // Asks the server anew at each call, so PassUntil sees helpers arrive.
    auto hearts = [&] {
        return Ask(ann, GetHelpRequsts, Of<GetHelpRequestsRequest>(soup))->Messages[0].ConvertContent<MsgHeartHelp>();
    };
    Ask(ann, ServerHttpApi::SendHeartHelpRequest, Of<SendHeartHelpRequestRequest>(soup));
    EXPECT_TRUE(hearts().Helpers.empty());
    Here.Time += 600;
    PassUntil([&] { return hearts().Helpers.size() == 2; });

    const auto asked = FromCooks(ann, soup, MsgTypes::HEART_REQUEST);
    ASSERT_FALSE(asked.empty());
    // The same name is an endpoint in ServerHttpApi and a request type in Game, hence the
    // qualifiers here and above.
    auto help = Of<Game::SendHeartHelpRequest>(soup);
    help.MsgId = asked[0].MsgId;
    EXPECT_EQ(Try(ann, SendHeartHelp, help), 0);
    Here.Time += 10;
    PassUntil([&] { return FromCooks(ann, soup, MsgTypes::EMOJI).size() == 1; });
}

TEST(Neighbours, ReachWhatTheirPaceAllows) {
    for (const Neighbour& one : Neighbours()) {
        double before = 0;
        // Twenty additions of 0.05 needn't give exactly 1, so the end is checked separately after
        // the loop.
        for (double passed = 0; passed <= 1; passed += 0.05) {
            const double now = ReachedShare(one, 1100007, passed);
            EXPECT_GE(now, before) << one.DisplayName;
            before = now;
        }
        EXPECT_LE(ReachedShare(one, 1100007, 1), one.Pace) << one.DisplayName;
        // With a pace of 0.8 the share at the end has to lie between 0.552 and 0.8.
        EXPECT_GE(ReachedShare(one, 1100007, 1), one.Pace * 0.69) << one.DisplayName;
        for (const char* language : {"EN", "DE", "ZH"}) EXPECT_TRUE(one.Says.contains(language)) << one.DisplayName;
    }
}

}  // namespace
}  // namespace GameServer
