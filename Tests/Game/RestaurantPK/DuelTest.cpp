#include "Engine/Core/Random.h"
#include "Game/Activity/ActivityConfig.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/RestaurantPK/DuelMessages.h"
#include "Game/RestaurantPK/DuelRating.h"
#include "Game/RestaurantPK/RestaurantPKEvent.h"
#include "Game/RestaurantPK/RestaurantPKManager.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"
#include "Tests/Game/RestaurantPK/DuelWorld.h"

namespace Game {
namespace {

using enum RestaurantPKResult;
using enum ActivityStatus;

class MatchTest : public DuelWorld {
protected:
    MatchTest() {
        Match.MatchmakingTicket = {.PlayerSessionId = "own", .MatchmakingPlayers = {{"ann", "own"}, {"ben", "other"}}};
        Match.MatchmakingTicket->MatchmakingPlayers[1].Score = 1000;
    }
    void Meet() { Match.SetPlayerLogicalIds(R"({"logicalIds":[{"playerSessionId":"other","logicalId":0},
                                                              {"playerSessionId":"own","logicalId":1}]})"); }
    void Score(int own, int other) {
        Match.SetLevelScore(ToJsonText(MessageLevelScore{{{0, other}, {1, own}}}));
    }
    RestaurantPKRuntimeData Match;
};

TEST_F(MatchTest, ScoresAndEmojiFindTheirPlayer) {
    EXPECT_EQ(Match.GetSelfLogicalId(), -1);
    Match.SetPlayerEmoji(R"({"logicalId":0,"emojiId":5})");
    EXPECT_EQ(Match.WaitDisplayOpponentEmoji, 0) << "nobody knows yet who is who";

    Meet();
    EXPECT_EQ(Match.GetSelfLogicalId(), 1);
    EXPECT_EQ(Match.GetOpponentLogicalId(), 0);
    EXPECT_EQ(Match.QueryOpponentData()->UserId, "ben");
    Score(30, 20);
    EXPECT_EQ(Match.SelfRestaurantScore(), 30);
    EXPECT_EQ(Match.OpponentRestaurantScore(), 20);
    Match.SetPlayerEmoji(R"({"logicalId":1,"emojiId":4})");
    EXPECT_EQ(Match.WaitDisplayOpponentEmoji, 0) << "his own";
    Match.SetPlayerEmoji(R"({"logicalId":0,"emojiId":5})");
    Match.SetPlayerEmoji(R"({"logicalId":0,"emojiId":6})");
    EXPECT_EQ(Match.WaitDisplayOpponentEmoji, 6);

    for (const char* nonsense : {"1.5", "", "soon"}) Match.SetLevelRemainingTime(nonsense);
    Match.SetLevelRemainingTime("90");
    Match.SetLevelRemainingTime("12 s");
    EXPECT_EQ(Match.LevelRemainingTime, 90);
    Match.SetLevelScore("null");
    Match.SetLevelScore("{}");
    EXPECT_THROW(Match.SetLevelEnd("{"), std::exception);
    EXPECT_TRUE(Match.IsLevelEnd && Match.LevelRemainingTime == 0 && Match.WaitDisplayOpponentEmoji == 0);
    EXPECT_EQ(Match.SelfRestaurantScore(), 30);
}

TEST_F(MatchTest, TheLevelPlaysInThePlaceOfItsRestaurantsLastOne) {
    auto told = Count(MessageKey::RestaurantPK_ReceivedLevelData);
    for (const char* nonsense : {"null", "[[", ""}) Match.SetLevelData(nonsense).Detach();
    EXPECT_FALSE(Match.LevelEntry);
    Match.SetLevelData(R"({"region":1,"limits":{"timer":120}})").Detach();
    EXPECT_EQ(*told, 1);
    auto level = Match.GetLevelEntryDeepCopy();
    EXPECT_EQ(level->Id, 21001002);
    EXPECT_EQ(level->TotalLvl, 2);
    EXPECT_EQ(level->LevelType, LevelType::RestaurantPK);
    EXPECT_EQ(level->Limits.Timer, 120);
    level->Limits.Timer = 5;
    EXPECT_EQ(Match.LevelEntry->Limits.Timer, 120);
}

TEST_F(MatchTest, RatingsMoveByWholePointsAwayFromZero) {
    struct {
        int Own, Other, Win, Tie, Fail;
    } cases[] = {{999, 999, 26, 5, -16}, {1200, 1000, 14, 1, -13}, {800, 1000, 35, 14, -8}, {0, 0, 26, 5, -16}};
    for (const auto& c : cases) {
        Match.UserOldActivityScore = c.Own;
        Match.MatchmakingTicket->MatchmakingPlayers[1].Score = c.Other;
        for (auto [result, change] : {std::pair(Win, c.Win), {Tie, c.Tie}, {Fail, c.Fail}}) {
            Match.SettleGameScore(result);
            EXPECT_EQ(Match.SelfAddActivityScore, change) << c.Own << " against " << c.Other;
            EXPECT_EQ(Match.PKResult, result);
        }
    }
    EXPECT_EQ(Match.QueryOpponentResult(), Win);
    EXPECT_EQ(Match.GetKFactorValue(999), 32);
    EXPECT_EQ(Match.GetKFactorValue(1000), 16);
    EXPECT_EQ(Match.GetKFactorValue(5000), 16);
}

TEST(DuelRating, AWinAgainstAStrongerCookCountsMost) {
    struct {
        int Own, Other, Win, Tie, Fail;
    } cases[] = {{1000, 1000, 26, 5, -16}, {1200, 1000, 18, -4, -25}, {1000, 1200, 35, 14, -8}};
    for (const auto& c : cases) {
        EXPECT_EQ(DuelRatingChange(c.Own, c.Other, 32, Win), c.Win);
        EXPECT_EQ(DuelRatingChange(c.Own, c.Other, 32, Tie), c.Tie);
        EXPECT_EQ(DuelRatingChange(c.Own, c.Other, 32, Fail), c.Fail);
    }
}

TEST_F(MatchTest, OnlyWhoIsBehindNearTheEndGetsABlackHole) {
    Random::Shared().Seed(3);
    Meet();
    auto deal = [this](int own, int other, int seconds) {
        Score(own, other);
        Match.LevelRemainingTime = seconds;
        std::map<int, int> dealt;
        for (int i = 0; i < 4000; ++i) ++dealt[Match.RandomSkill()->Id];
        return dealt;
    };
    auto usual = deal(100, 50, 10);
    EXPECT_EQ(usual.size(), 2u) << "no black hole, and none that is switched off";
    EXPECT_NEAR(usual[1002], 3000, 150);
    EXPECT_FALSE(deal(50, 100, 76).contains(1004));
    EXPECT_NEAR(deal(95, 100, 75)[1004], 1000, 150) << "a quarter at least";
    EXPECT_NEAR(deal(0, 100, 75)[1004], 2400, 150) << "and three in five at most";
    Use<RestaurantPKSkillConfig>("1004 SkillType=BlackHole");
    Score(100, 50);
    EXPECT_EQ(Match.RandomSkill(), nullptr);
}

class SeasonTest : public DuelWorld {
protected:
    // A match that has ended so.
    void Play(RestaurantPKResult result) {
        RestaurantPKManager::Instance().ResPKEvent().RuntimeData = std::make_shared<RestaurantPKRuntimeData>();
        Season()->SettleGameScore(result).Detach();
    }
    static const RestaurantPKRuntimeData& Last() { return *RestaurantPKManager::Instance().RuntimeData(); }
};

TEST_F(SeasonTest, GoesFromItsBeginningToItsPrize) {
    EXPECT_EQ(Season()->GetStatus(), IsActive);
    Profile<RestaurantProfile>()->LevelId = 21001001;
    EXPECT_EQ(Season()->GetStatus(), NoQualifyJoin);
    Profile<RestaurantProfile>()->LevelId = 21001002;

    PassTime(6 * 86400);
    EXPECT_EQ(Season()->GetStatus(), Unavailable) << "who never played has no results";
    PassTime(-6 * 86400);
    EXPECT_EQ(Season()->GetQueryId(), -1);
    Play(Win);
    EXPECT_EQ(Season()->GetQueryId(), 7);
    PassTime(6 * 86400);
    EXPECT_EQ(Season()->GetStatus(), InSettle);
    Announce(7, EventStatus::RESULT_READY, -1);
    EXPECT_EQ(Season()->GetStatus(), SettledAndWaitReceiveRewards);
    Season()->OnReceivedReward();
    EXPECT_EQ(Season()->GetStatus(), IsJustShow);
    Announce(8);
    EXPECT_EQ(Season()->GetStatus(), IsActive);
    EXPECT_EQ(Season()->Score, 0) << "each season begins anew";
}

TEST_F(SeasonTest, AMatchMovesTheRatingOnlyWhileItRuns) {
    Season()->Score = 10;
    Play(Fail);
    EXPECT_EQ(Season()->Score, 0) << "nobody falls below";
    EXPECT_EQ(Last().SelfAddActivityScore, -10) << "and is shown what he has really lost";
    EXPECT_EQ(Season()->CheckShowGetScore(), std::nullopt);
    Play(Win);
    EXPECT_EQ(Season()->Score, 26);
    EXPECT_EQ(Season()->CheckShowGetScore(), 26);
    EXPECT_EQ(Season()->CheckShowGetScore(), std::nullopt);

    PassTime(6 * 86400);
    Play(Fail);
    EXPECT_EQ(Season()->Score, 26);
    EXPECT_EQ(Last().PKResult, Fail) << "the windows show how it went all the same";
    EXPECT_EQ(Last().SelfAddActivityScore, 0);
}

TEST_F(SeasonTest, InvitesOnceAlsoAfterTheNextStart) {
    auto start = [this] {
        GameSave::StoreCacheFile(true);
        Restart();
        Use<ActivityConfig>("410501 cooking_pvp");
        Season()->Initialize();
    };
    start();
    EXPECT_TRUE(Season()->AutoOpenWindow);
    Season()->ChangeAutoOpenWindow(false);
    start();
    EXPECT_FALSE(Season()->AutoOpenWindow);
    PassTime(7 * 86400);
    Announce(8);
    EXPECT_TRUE(Season()->AutoOpenWindow) << "the next season";
    start();
    EXPECT_TRUE(Season()->AutoOpenWindow);
}

TEST_F(SeasonTest, WhoHasLostOneIsNotAskedHowItTastes) {
    Handle<PlayerBehaviorProfile> player = Profile<PlayerBehaviorProfile>();
    player->SetWinTimes(RateType::TwelfthLevel);
    RateType why;
    Play(Win);
    EXPECT_TRUE(player->CheckAutoOpenRateUs(why));
    Play(Fail);
    EXPECT_FALSE(player->CheckAutoOpenRateUs(why));
}

TEST_F(SeasonTest, EachDayHasItsOwnMatches) {
    TimeKit::SetServerTimeUtc(DateTime(2026, 3, 3, 23, 59));
    Season()->CheckResetMatchmakingCount();
    Profile<CurrencyProfile>()->AddCurrencyNumById(Gem, 10);
    for (auto way : {RestaurantPKMatchmakingWay::Free, RestaurantPKMatchmakingWay::Pay, RestaurantPKMatchmakingWay::Ads})
        Season()->AddMatchmakingCount(way);
    auto counts = [] {
        return std::vector{Season()->CurrentMatchmakingCount, Season()->CurrentPayMatchmakingCount,
                           Season()->CurrentAdsMatchmakingCount};
    };
    EXPECT_EQ(Balance(Gem), 6);
    Season()->CheckResetMatchmakingCount();
    EXPECT_EQ(counts(), (std::vector{3, 1, 1}));
    Announce(8);
    EXPECT_EQ(counts(), (std::vector{0, 1, 1})) << "a new season gives free matches anew";
    PassTime(120);
    Announce(9);
    EXPECT_EQ(counts(), (std::vector{0, 0, 0})) << "and takes nothing over from yesterday";
    Season()->AddMatchmakingCount(RestaurantPKMatchmakingWay::Free);
    PassTime(86400);
    Season()->CheckResetMatchmakingCount();
    EXPECT_EQ(counts(), (std::vector{0, 0, 0}));
}

TEST_F(SeasonTest, PrizesFollowTheRank) {
    EXPECT_EQ(Season()->GetRankBoxIndex(1), 4);
    EXPECT_EQ(Season()->GetRankBoxIndex(5000), 1);
    EXPECT_EQ(Season()->GetRankBoxIndex(0), -1);
    EXPECT_EQ(Season()->GetRankReward(1).size(), 2u);
    EXPECT_TRUE(Season()->GetRankReward(-1).empty());
    EXPECT_EQ(Season()->GetSelfRank(), 0);
}

}  // namespace
}  // namespace Game
