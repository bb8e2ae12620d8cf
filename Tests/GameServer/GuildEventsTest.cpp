// What guilds do together in timed events.
#include <algorithm>
#include <numeric>

#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/DataModels/TeamChest.h"
#include "Game/Server/DataModels/TeamTournament.h"
#include "Game/Store/TestPurchase.h"
#include "Tests/GameServer/GuildTest.h"

namespace GameServer {
namespace {

using namespace ServerHttpApi;
// Follows the chests and the tournament from the first points to the rewards, as well as the
// messages and gifts that one member's deed brings the others. Ann founds the guild and Ben joins
// it, so each rule can be seen from the side of whoever did something and of whoever only belongs
// to the guild. A test fetches the current event, stamps its ids on the requests, reports scores
// and then moves the server's clock past the end. Most refusals are expected as NotMet, often for
// a second try at something that has just succeeded.
constexpr int NotMet = static_cast<int>(ServerErrorCodes::RequirementNotMet);

class GuildEvents : public GuildTest {
protected:
    // Members are initialised in the order of their declaration, and Soup needs Ann, so she has to
    // stand before it.
    const Person Ann = Come("Ann"), Ben = Come("Ben");
    const int Soup = Found(Ann);

    GuildEvents() { Join(Ben, Soup); }
    InGameEvent Current(const std::string& name) {
        GetInGameEventRequest request;
        request.QueryEvents = {{name, -1}};
        // Throws, and so fails the test, when the server knows no such event.
        return Ask(Ann, GetInGameEvents, request)->InGameEvents.at(0);
    }
    // The type can't be deduced from a default argument, so calls without a request name it:
    // At<SomeRequest>(event).
    template <class Request>
    Request At(const InGameEvent& event, Request request = {}) {
        request.TeamId = Soup;
        request.EventId = event.EventId;
        return request;
    }
};

TEST_F(GuildEvents, AllFillTheChestsAndEachOpensThem) {
    const InGameEvent event = Current("team_chest");
    // An hour before the end, when the cooks have had nearly all their time to bring points.
    Here.Time = event.EndTime - 3600;
    const auto stages = Ask(Ann, GetTeamChestLeaderboard, At<GetTeamChestLeaderboardRequest>(event))->StageRewards;
    const int goal = stages.back().Requirement;
    // Each read also checks that the guild's score is the sum of its members' and that the reader
    // is on the board himself.
    auto read = [&](const Person& reader) {
        const auto board = *Ask(reader, GetTeamChestLeaderboard, At<GetTeamChestLeaderboardRequest>(event));
        EXPECT_EQ(board.Score, std::accumulate(board.Leaderboard.begin(), board.Leaderboard.end(), 0,
                                               [](int sum, const auto& member) { return sum + member.Score; }));
        EXPECT_TRUE(std::ranges::count(board.Leaderboard, reader.Id, &UserProfile::UserId));
        return board;
    };
    // The division rounds down: with a goal of 90 the score has to be below 61, so the cooks bring
    // 60 at most.
    EXPECT_LT(read(Ann).Score, goal * 2 / 3 + 1) << "the rest takes people";

    auto wins = At<UpdateTeamChestUserScoreRequest>(event);
    wins.Score = goal;
    EXPECT_TRUE(Ask(Ann, UpdateTeamChestUserScore, wins));
    // The smaller number is accepted without an error, yet what Ann has already brought must stay.
    wins.Score = 3;
    EXPECT_TRUE(Ask(Ann, UpdateTeamChestUserScore, wins));
    EXPECT_GE(read(Ben).Score, goal) << "a score never falls";
    wins.Score = 1'000'000;
    EXPECT_EQ(Try(Ben, UpdateTeamChestUserScore, wins), NotMet);

    auto open = At<ClaimTeamChestRewardsRequest>(event);
    // One more than there are stages.
    open.StageClaimed = static_cast<int>(stages.size()) + 1;
    EXPECT_EQ(Try(Ben, ClaimTeamChestRewards, open), NotMet);
    open.StageClaimed = 2;
    Here.Time = event.EndTime + 5 * 86400;
    EXPECT_EQ(Try(Ben, ClaimTeamChestRewards, open), 0) << "also when it is over";
    // Claims are kept for each person: Ben's second stage leaves Ann at 0.
    EXPECT_EQ(read(Ben).StageClaimed, 2);
    EXPECT_EQ(read(Ann).StageClaimed, 0);

    // What somebody has brought stays, and what he has taken is taken.
    EXPECT_TRUE(Ask(Ann, LeaveTeam, Of<LeaveTeamRequest>(Soup)));
    // Ann's points still count for the guild after she has left, while she herself can no longer
    // read its board.
    EXPECT_GE(read(Ben).Score, goal);
    EXPECT_EQ(Try(Ann, GetTeamChestLeaderboard, At<GetTeamChestLeaderboardRequest>(event)),
              static_cast<int>(ServerErrorCodes::UserNotInTeam));
}

TEST_F(GuildEvents, TheBestOfATournamentMovesUp) {
    Here.Time = Monday + 5 * 86400;
    const InGameEvent event = Current("team_tournament");
    const auto ask = At<GetTeamTournamentLeaderboardRequest>(event);
    auto before = *Ask(Ann, GetTeamTournamentLeaderboard, ask);
    EXPECT_EQ(before.Status, EventStatus::ACTIVE);
    EXPECT_EQ(before.Leaderboard.size(), 7u) << "the six guilds of the town's own cooks";
    EXPECT_EQ(before.League, 1);

    auto points = At<UpdateTeamTournamentUserScoreRequest>(event);
    points.Score = 5000;
    // The answer to the score already carries the new order, with the guild in first place.
    EXPECT_EQ(Ask(Ann, UpdateTeamTournamentUserScore, points)->Leaderboard[0].TeamId, Soup);
    GetTeamLobbyRequest lobby;
    // With the event's id in the request the lobby also lists what each member has scored in it.
    lobby.LeagueEventId = event.EventId;
    const auto scores = Ask(Ben, GetTeamLobby, lobby)->TeamLobby->TeamMemberLeagueScores;
    auto hers = std::ranges::find(scores, Ann.Id, &TeamMemberScore::UserId);
    ASSERT_NE(hers, scores.end());
    EXPECT_EQ(hers->Score, 5000);

    auto stage = At<ClaimTeamTournamentStageRewardsRequest>(event);
    // Ben has scored nothing himself; Ann's points have reached the stage for him, too, but he can
    // take it only once.
    stage.StageRewardsClaimed = before.StageRewards[0].Stage;
    EXPECT_EQ(Try(Ben, ClaimTeamTournamentStageRewards, stage), 0) << "they share it";
    EXPECT_EQ(Try(Ben, ClaimTeamTournamentStageRewards, stage), NotMet);
    const auto prize = At<ClaimTeamTournamentLeaderboardRewardsRequest>(event);
    EXPECT_EQ(Try(Ann, ClaimTeamTournamentLeaderboardRewards, prize), NotMet) << "not yet";

    // Two hours after the end the result is there. GroupLeague is still the league in which the
    // guild played, League the one it has risen to.
    Here.Time = event.EndTime + 7200;
    const auto after = *Ask(Ann, GetTeamTournamentLeaderboard, ask);
    EXPECT_EQ(after.Status, EventStatus::RESULT_READY);
    EXPECT_EQ(after.GroupLeague, 1);
    EXPECT_EQ(after.League, 2);
    // Ann gets the rewards of the first place, which stand at index 0.
    EXPECT_EQ(after.UserData.LeaderboardRewardsToClaim.size(), after.LeaderboardRewards[0].size());
    EXPECT_TRUE(Ask(Ben, GetTeamTournamentLeaderboard, ask)->UserData.LeaderboardRewardsToClaim.empty())
        << "he did nothing";
    EXPECT_EQ(Try(Ben, ClaimTeamTournamentLeaderboardRewards, prize), NotMet);
    EXPECT_EQ(Try(Ann, ClaimTeamTournamentLeaderboardRewards, prize), 0);
    EXPECT_EQ(Try(Ann, ClaimTeamTournamentLeaderboardRewards, prize), NotMet);
    const auto told = Read(Ben, Soup);
    auto change = std::ranges::find(told, MsgTypes::TEAM_LEAGUE_CHANGE, &TeamMessage::MsgType);
    ASSERT_NE(change, told.end());
    EXPECT_EQ(change->ConvertContent<MsgTeamLeagueChange>().League, 2);

    // Who comes later has missed it.
    const Person eve = Come("Eve");
    auto late = ask;
    // The same event, but asked for by a guild that was founded after its end.
    late.TeamId = Found(eve);
    EXPECT_EQ(Try(eve, GetTeamTournamentLeaderboard, late), static_cast<int>(ServerErrorCodes::TeamEventDataNotFound));
}

TEST_F(GuildEvents, AWholeGuildHearsOfStarsOnce) {
    Game::SendAllStarRestaurantMessage stars;
    stars.RestaurantId = 35001;
    const Person otto = Come("Otto");
    // Ann tells it twice and Otto belongs to no guild. All three calls succeed, but only one
    // message may reach the guild.
    for (const Person& person : {Ann, Ann, otto})
        EXPECT_EQ(Try(person, ServerHttpApi::SendAllStarRestaurantMessage, stars), 0);
    auto told = [&] {
        auto all = Read(Ben, Soup);
        std::erase_if(all, [](const TeamMessage& each) { return each.MsgType != MsgTypes::ALL_STAR_RESTAURANT; });
        return all;
    };
    ASSERT_EQ(told().size(), 1u);
    auto like = Of<LikeMessageRequest>(Soup);
    like.MsgId = told()[0].MsgId;
    // The second like succeeds as well but isn't counted, neither on the message nor for Ann in
    // the lobby.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(Try(Ben, LikeMessage, like), 0);
    EXPECT_TRUE(told()[0].Liked);
    EXPECT_EQ(told()[0].Likes, 1);
    const auto members = Ask(Ben, GetTeamLobby)->TeamLobby->TeamMembers;
    EXPECT_EQ(std::ranges::find(members, Ann.Id, &UserProfile::UserId)->Likes, 1);
}

// The game tells the guild, the store says that it was paid for.
TEST_F(GuildEvents, WhoBuysAPackBringsTheOthersSomething) {
    auto gifts = [&](const Person& reader) {
        return Ask(reader, GetMessagesWithGifts, Of<GetMessagesRequest>(Soup))->Messages;
    };
    // Accepted, but without a purchase known to the server nobody gets a gift.
    EXPECT_EQ(Try(Ann, SendPurchaseMessage, {.Product = "GUILD_SALE_2"}), 0);
    EXPECT_TRUE(gifts(Ben).empty()) << "she says so";
    // Both reports carry the same transaction, so they may bring only one gift.
    for (int i = 0; i < 2; ++i)  // told twice
        EXPECT_EQ(Try(Ann, TellTestPurchase, {.ProductId = "guild_pack_13", .TransactionId = "1"}), 0);
    // The gift doesn't have to be there as soon as the purchase is answered. It may also come
    // without a new message from Ann, and the one she sends next must not add another.
    WaitUntil([&] { return !gifts(Ben).empty(); });
    EXPECT_EQ(Try(Ann, SendPurchaseMessage, {.Product = "GUILD_SALE_2"}), 0);
    ASSERT_EQ(gifts(Ben).size(), 1u);
    EXPECT_TRUE(gifts(Ann).empty()) << "she has hers";
    EXPECT_EQ(gifts(Ben)[0].Gifts.size(), 1u);
    auto claim = Of<ClaimMessageGiftsRequest>(Soup);
    claim.MsgId = gifts(Ben)[0].MsgId;
    // The buyer can't take from her own gift, and Ben can take his share once.
    EXPECT_EQ(Try(Ann, ClaimMessageGifts, claim), NotMet);
    EXPECT_EQ(Try(Ben, ClaimMessageGifts, claim), 0);
    EXPECT_EQ(Try(Ben, ClaimMessageGifts, claim), NotMet);
}

}  // namespace
}  // namespace GameServer
