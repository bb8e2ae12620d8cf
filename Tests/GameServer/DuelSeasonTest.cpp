/*
 * Checks the ratings of a duel season and the town's cooks who stand in as opponents. The
 * simulations need no connection: they let numbers or a DuelCook play many matches, pass each
 * result to Play and look at where the ratings or the share of wins end up. Their random
 * generators have fixed seeds, so a run can be repeated. The fixture at the end asks a running
 * server instead, for the season, its ranking and whether it accepts a rating.
 */
#include <cmath>
#include <numeric>

#include "Engine/Core/Random.h"
#include "Engine/Data/TextTree.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/RestaurantPK/DuelRating.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/DataModels/Matchmaking.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "GameServer/Database.h"
#include "GameServer/DuelCook.h"
#include "GameServer/DuelSeason.h"
#include "GameServer/Neighbours.h"
#include "GameServer/Service.h"
#include "Tests/GameServer/OnlineTest.h"

namespace GameServer {
namespace {

using enum RestaurantPKResult;

// Seen from the first of the two. Equal scores are a tie.
RestaurantPKResult Compare(double own, double other) {
    return own > other ? Win : own < other ? Fail : Tie;
}
const std::vector<RestaurantPKScoreFactor> Factors = {{800, 32}, {1400, 24}, {1000000, 16}};
// Changes one side only, so a match between two rated players needs two calls. The rating stops at
// 0: a loss of 16 at a rating of 10 leaves 0 and not -6.
void Play(int& rating, int opponent, RestaurantPKResult result) {
    rating = std::max(0, rating + DuelRatingChange(rating, opponent, KFactorOf(rating, Factors), result));
}

// Twenty players, each a twentieth quicker than the one before.
TEST(DuelRatings, TenThousandMatchesPutPlayersInOrder) {
    Engine::Random random(1);
    struct Player {
        double Coins;
        int Rating = 0;
    };
    std::vector<Player> players(20);
    // The first earns about 600 a match and the last 600 * 1.05^19, about 1516, before luck is
    // added.
    for (size_t i = 0; i < players.size(); ++i) players[i].Coins = 600 * std::pow(1.05, i);
    std::vector<double> usual(players.size());
    for (int match = 0; match < 10000; ++match) {
        Player& a = random.Pick(players);
        Player* b = nullptr;  // the one whose rating is next to his, as the search chooses; some aren't there
        for (Player& other : players)
            if (&other != &a && random.Coin() && (!b || std::abs(other.Rating - a.Rating) < std::abs(b->Rating - a.Rating)))
                b = &other;
        if (!b) continue;
        const auto result = Compare(a.Coins * random.Range(0.8f, 1.2f), b->Coins * random.Range(0.8f, 1.2f));
        // The first call below changes a's rating, but b has to be rated against what a had when
        // they met.
        const int before = a.Rating;
        Play(a.Rating, b->Rating, result);
        Play(b->Rating, before, result == Win ? Fail : result == Fail ? Win : Tie);
        // The first 8000 matches let the ratings settle. After that each match adds a
        // two-thousandth of the rating, which makes the sum a mean over the last 2000 and evens
        // out single wins.
        if (match >= 8000)
            for (size_t i = 0; i < players.size(); ++i) usual[i] += players[i].Rating / 2000.0;
    }
    // Luck moves a score by up to a fifth and neighbours differ by a twentieth, so they may change
    // places. Three places are about 16 percent (1.05^3), and there the order has to hold.
    for (size_t i = 0; i + 3 < players.size(); ++i) EXPECT_LT(usual[i], usual[i + 3]) << i;
    EXPECT_GT(usual.back(), usual.front() + 300);
}

TEST(DuelCooks, AMiddlingPlayerWinsHalfOfASeason) {
    Engine::TextTree tree = Engine::TextTree::Load(BesideProgram("Duels.txt"));
    Engine::Random random(2);
    // By how much quicker he is than middling people.
    struct {
        // The share of matches won has to lie between Least and Most. A player with 1.4 times the
        // pace must not win everything, as his rating brings him stronger cooks.
        double Pace, Least, Most;
    } cases[] = {{0.6, 0.3, 0.5}, {1, 0.4, 0.6}, {1.4, 0.45, 0.9}};
    for (const auto& c : cases) {
        int won = 0, played = 0, rating = 0;
        for (int day = 0; day < 13; ++day)
            for (int match = 0; match < 8; ++match, ++played) {
                LevelEntry level;
                Engine::FromText(random.Pick(tree.Lines()), 1, level);
                // Each match has its own season number, and the second value is how much of the
                // season has passed: the fifth match of the seventh day gives (6 + 0.5) / 13 =
                // 0.5.
                const DuelSeason season{played + 2100001, (day + match / 8.0) / 13};
                const Neighbour& who = season.CookNear(rating);
                DuelCook cook(who, season.RatingOf(who), random.Next());
                cook.Begin(level);
                for (int second = 1; second <= SecondsOf(level); ++second) cook.CookUntil(second);
                // The player is only a number: the middle goal times his pace and some luck. A
                // goal of 600 at a pace of 1.4 gives between 714 and 966.
                const double own = level.Goal.Value[1] * c.Pace * random.Range(0.85f, 1.15f);
                const auto result = Compare(own, cook.Score().Score);
                won += result == Win;
                // The new rating chooses the cook of the next match, so the order of the matches
                // matters.
                Play(rating, season.RatingOf(who), result);
            }
        const double share = static_cast<double>(won) / played;
        EXPECT_GE(share, c.Least) << c.Pace << ", rating " << rating;
        EXPECT_LE(share, c.Most) << c.Pace << ", rating " << rating;
    }
}

TEST(DuelCooks, SufferFromSkillsAndUseTheirOwnOnlyBehind) {
    LevelEntry level;
    level.Limits.Timer = 120;
    level.Goal.Value = {400, 600, 800};
    auto play = [&](auto&& at60) {
        // The same cook with the same seed each time, so two runs differ only by what happens at
        // second 60. The exact comparison with usual - 100 rests on this.
        DuelCook cook(Neighbours().front(), 300, 5);
        cook.Begin(level);
        for (int second = 1; second <= 120; ++second) {
            if (second == 60) at60(cook);
            cook.CookUntil(second);
        }
        return cook.Score();
    };
    const int usual = play([](DuelCook&) {}).Score;
    EXPECT_NEAR(usual, 600, 95);
    EXPECT_LT(play([](DuelCook& cook) { cook.Suffer({.ItemId = 1001}); }).Score, usual - 10) << "ink costs time";
    const auto robbed = play([](DuelCook& cook) { cook.Suffer({.ItemId = 1004, .Value = 100}); });
    EXPECT_EQ(robbed.Score, usual - 100);
    EXPECT_EQ(robbed.Skill, -100);

    DuelCook cook(Neighbours().front(), 300, 5);
    cook.Begin(level);
    int ahead = 0, behind = 0;
    for (int second = 1; second < 120; ++second) {
        cook.CookUntil(second);
        ahead += cook.UseSkill(second, 0).has_value();
    }
    // The same cook is asked again with an opponent far in front. He cooks no further here, so
    // only the gap between the scores has changed.
    for (int second = 1; second < 120; ++second) behind += cook.UseSkill(second, 9999).has_value();
    EXPECT_EQ(ahead, 0);
    EXPECT_GE(behind, 2);
}

TEST(DuelCooks, AnswerAndHaveAWordForTheResult) {
    DuelCook cook(Neighbours().front(), 300, 5);
    // Asks second by second, both ends included, and returns the first emote. Silence gives the
    // default value.
    auto says = [&cook](int64_t from, int64_t to) {
        for (; from <= to; ++from)
            if (auto emote = cook.Say(from)) return static_cast<DuelEmote>(*emote);
        return DuelEmote();
    };
    EXPECT_EQ(says(0, 50), DuelEmote());
    cook.Hear(static_cast<int>(DuelEmote::Thumb), 100);
    EXPECT_EQ(says(100, 100), DuelEmote()) << "he needs a moment";
    EXPECT_EQ(says(101, 103), DuelEmote::Hat);
    cook.Hear(4711, 110);
    EXPECT_EQ(says(110, 150), DuelEmote()) << "what was that?";
    cook.SeeResult(1, 200);
    EXPECT_EQ(says(200, 205), DuelEmote()) << "nobody has seen the result yet";
    EXPECT_EQ(says(206, 215), DuelEmote::Thumb);
}

class DuelSeasonTest : public OnlineTest {
protected:
    DuelSeasonTest() { Here.Time = Now; }
    // Whether the server accepts this rating from whoever is logged in.
    bool Claim(int rating) {
        return Ask(ServerHttpApi::UpdateBackendStatistics,
                   {.Statistics = {{StatisticNames::ArenaPoints, rating}}}).has_value();
    }
    // The number of the running season, or -1 if the server refuses or names none.
    int Season() {
        GetInGameEventRequest request;
        request.QueryEvents["cooking_pvp"] = -1;
        auto events = Ask(ServerHttpApi::GetInGameEvents, request);
        return events && !events->InGameEvents.empty() ? events->InGameEvents[0].EventId : -1;
    }
    GetCookingPvpLeaderboardResult Ranking(int season) {
        GetCookingPvpLeaderboardRequest request;
        request.EventId = season;
        return Ask(ServerHttpApi::GetCookingPvpLeaderboard, request).value_or(GetCookingPvpLeaderboardResult());
    }
    int64_t Now = 1800000000;
};

TEST_F(DuelSeasonTest, NobodyHasARatingWithoutAMatch) {
    LogIn("phone");
    EXPECT_FALSE(Claim(26));
    EXPECT_TRUE(Claim(0));
    const int season = Season();
    auto ranking = Ranking(season).Leaderboard;
    ASSERT_EQ(ranking.size(), Neighbours().size()) << "the town's cooks";
    EXPECT_EQ(ranking[0].Position, 0);
    EXPECT_GE(ranking[0].StatValue, ranking[1].StatValue);
    // This season is 5000000 numbers away. Ranking turns the refusal into an empty result, so the
    // test looks at the code in Refused.
    Ranking(season + 100000 * 50);
    EXPECT_EQ(Refused, 113);
}

}  // namespace
}  // namespace GameServer
