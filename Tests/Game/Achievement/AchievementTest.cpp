/*
 * Drives the achievement counters with small tables written into each test. Currency changes,
 * finished levels and logins raise the numbers that AchievementsManager holds, and a tier passed
 * on the way may join its list of waiting tips. AchievementProfile, reached through Records(),
 * decides which reached tier can be claimed. The tables are swapped with Use, so a test can switch
 * tiers off while the records stay.
 */
#include "Game/Achievement/AchievementProfile.h"

#include "Game/Achievement/AchievementsConfig.h"
#include "Game/Achievement/AchievementsManager.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

using enum AchievementType;

class Achievements : public EconomyWorld {
protected:
    // The tests claim by these row ids, so they have to match the table in the constructor.
    static constexpr int CoinsI = 33200001, CoinsII = 33200002, CoinsIII = 33200003, StreakI = 33410001;

    Achievements() {
        // The line beginning with "each" gives defaults that a row can override. The first coin
        // tier thus needs 100 of condition 20, the later ones 500 and 1000, and only the third
        // gives no tip, through Tips=0. The two streak tiers need 3 and 5 of condition 41.
        Use<AchievementsConfig>(R"(
            each CompleteCondition=20:100 AchievementRewards=1700159 Tips=1
            33200001 SerialNumber=1
            33200002 SerialNumber=2 CompleteCondition=20:500
            33200003 SerialNumber=3 CompleteCondition=20:1000 Tips=0
            33410001 SerialNumber=1 CompleteCondition=41:3
            33410002 SerialNumber=2 CompleteCondition=41:5)");
    }
    AchievementsManager& Manager() { return AchievementsManager::Instance(); }
    Handle<AchievementProfile> Records() { return Profile<AchievementProfile>(); }
    // Sends the message that ends a level, with blank statistics and a new LevelInfo that carries
    // nothing but the result.
    void EndLevel(GameResult result) {
        auto level = std::make_shared<LevelInfo>();
        level->GameResult = result;
        Tell(MessageKey::LevelManager_LevelComplete, std::make_shared<LevelStatistics>(), level);
    }
};

TEST_F(Achievements, AreReachedTierByTierAndPaidOnce) {
    auto purse = Profile<CurrencyProfile>();
    // One coin short of the first tier. Spending 50 afterwards must not lower the record, so it
    // stays at 99 and nothing can be claimed.
    purse->AddCurrencyNumById(CityCoin, 99);
    purse->SubCurrencyNumById(CityCoin, 50, {"Test"});
    EXPECT_EQ(Manager().GetRecordNum(CoinCollector), 99) << "only what comes in counts";
    EXPECT_FALSE(Records()->AnyAchievementClaimable());
    EXPECT_FALSE(Records()->RecordClaim(20, CoinsI));

    // 99 and 5000 would make 5099, but the record stops at the 1000 of the last tier. All three
    // tiers are passed in this one step.
    purse->AddCurrencyNumById(CityCoin, 5000);
    EXPECT_EQ(Manager().GetRecordNum(CoinCollector), 1000) << "no further than the last tier";
    EXPECT_EQ(Manager().GetWaitTipList(), (std::vector{CoinsI, CoinsII})) << "the third isn't announced";

    EXPECT_FALSE(Records()->RecordClaim(20, CoinsII)) << "the first one comes first";
    // Claimed in order, each tier pays the first time and refuses the second.
    for (int tier : {CoinsI, CoinsII, CoinsIII}) {
        EXPECT_TRUE(Records()->RecordClaim(20, tier));
        EXPECT_FALSE(Records()->RecordClaim(20, tier));
    }
    EXPECT_EQ(Records()->GetCompleteNumOfAchievements(), 3);
    EXPECT_FALSE(Records()->AnyAchievementClaimable());
    Manager().ClearWaitTipList();
    // With every tier reached and the list emptied, further income must not queue a tip again.
    purse->AddCurrencyNumById(CityCoin, 5000);
    EXPECT_TRUE(Manager().GetWaitTipList().empty());
}

TEST_F(Achievements, StayReachedWhenAStreakBreaks) {
    // Three wins reach the first streak tier, then giving up sets the running count back to 0. The
    // tier must stay claimable all the same.
    for (int i = 0; i < 3; ++i) EndLevel(GameResult::Win);
    Did(Deed::GaveUpLevel);
    EXPECT_EQ(Manager().GetRecordNum(SuperStarChef), 0);
    // The new streak ends at 4, below the 5 of the second tier, so once the first is claimed
    // nothing is left to claim.
    for (int i = 0; i < 4; ++i) EndLevel(GameResult::Win);
    EXPECT_TRUE(Records()->RecordClaim(41, StreakI));
    EXPECT_FALSE(Records()->AnyAchievementClaimable()) << "three and four are no five in a row";

    Manager().ClearWaitTipList();
    // The loss breaks the streak, and the three wins after it pass the first tier's 3 a second
    // time.
    EndLevel(GameResult::Failed);
    for (int i = 0; i < 3; ++i) EndLevel(GameResult::Win);
    EXPECT_TRUE(Manager().GetWaitTipList().empty()) << "it was announced and claimed long ago";
}

// Its run ends with the same message, whether the last wave was reached or not.
TEST_F(Achievements, ALostWaveChallengeIsNoWonLevel) {
    // Condition 9 counts won levels and 41 wins in a row. After a Win and a Normal result the
    // first stays at 1, while the streak falls back to 0: Normal neither counts as a win nor keeps
    // a streak alive.
    Use<AchievementsConfig>(
        "33090001 SerialNumber=1 CompleteCondition=9:10\n33410001 SerialNumber=1 CompleteCondition=41:5");
    EndLevel(GameResult::Win);
    EndLevel(GameResult::Normal);
    EXPECT_EQ(Manager().GetRecordNum(LevelMaster), 1);
    EXPECT_EQ(Manager().GetRecordNum(SuperStarChef), 0);
}

TEST_F(Achievements, ABoosterTakenAlongIsABoosterToo) {
    Use<AchievementsConfig>("33100001 SerialNumber=1 CompleteCondition=10:5");
    auto chosen = std::make_shared<LevelInfo>();
    // EndLevel sends a LevelInfo of its own without buffs, so the booster can only be noticed
    // through this registered one. The win counts only after its buffs are reset.
    PersistentObjectLocator::Register(chosen);
    chosen->LevelBuffs.AddBuff(Herbs, false);
    EndLevel(GameResult::Win);
    EXPECT_EQ(Manager().GetRecordNum(Conqueror), 0);
    chosen->LevelBuffs.Reset();
    EndLevel(GameResult::Win);
    EXPECT_EQ(Manager().GetRecordNum(Conqueror), 1);
}

TEST_F(Achievements, SpeakOfARestaurantsStars) {
    Use<AchievementsConfig>(
        "33910001 SerialNumber=1 CompleteCondition=35001:6\n33090001 SerialNumber=1 CompleteCondition=9:10");
    // The row asks for 6 of condition 35001 but shows 18, three for each. Condition 9 shows its 10
    // unchanged.
    EXPECT_EQ(Config<AchievementsConfig>().QueryById(33910001)->CompleteCondition.ShownNum(), 18);
    EXPECT_EQ(Config<AchievementsConfig>().QueryById(33090001)->CompleteCondition.ShownNum(), 10);
}

TEST_F(Achievements, SurviveAKillAndATierThatIsSwitchedOff) {
    // 600 passes the tiers at 100 and 500. Only the first is claimed, and the save is written
    // before the restart, so that both the number and the claim have to come back from it.
    Manager().RecordNum(CoinCollector, 600);
    Records()->RecordClaim(20, CoinsI);
    GameSave::StoreCacheFile();
    Restart();
    EXPECT_EQ(Manager().GetRecordNum(CoinCollector), 600);
    Use<AchievementsConfig>(R"(
        each CompleteCondition=20:100 AchievementRewards=1700159
        33200001 SerialNumber=1
        33200002 SerialNumber=2 CompleteCondition=20:500 Flag=-1)");
    // The second tier is switched off by its flag, but condition 20 still has a live tier, so its
    // record and the claim in it must be kept.
    Manager().RemoveDisableAchievement();
    EXPECT_EQ(Records()->GetClaimedIdByCondition(20), CoinsI) << "or it would be paid again";
    Use<AchievementsConfig>("33200001 SerialNumber=1 CompleteCondition=20:100 Flag=-1");
    // Now the condition's only tier is off, and the whole record goes.
    Manager().RemoveDisableAchievement();
    EXPECT_EQ(Records()->Find(20), nullptr);
}

TEST_F(Achievements, CountADayOnce) {
    Use<AchievementsConfig>("33070001 SerialNumber=1 CompleteCondition=7:100");
    // Whatever the saved time holds, the first login counts as a new day and the second, on the
    // same day, adds nothing.
    for (const char* last : {"", "nonsense", "01/31/2020 00:00:00"}) {
        Records()->LastLoginTime = last;
        const int before = Manager().GetRecordNum(TalentOfSigning);
        for (int i = 0; i < 2; ++i) Manager().RecordLogin();
        EXPECT_EQ(Manager().GetRecordNum(TalentOfSigning), before + 1) << last;
    }
    // There and back over the date line
    const int before = Manager().GetRecordNum(TalentOfSigning);
    const DateTime today = TimeKit::GetLocalTime().Date();
    // A last login dated tomorrow is left as it is and today isn't counted.
    Records()->LastLoginTime = DateTimeUtils::ToUnifiedString(today.AddDays(1));
    Manager().RecordLogin();
    EXPECT_EQ(DateTimeUtils::Convert2DateTime(Records()->LastLoginTime), today.AddDays(1));
    // A clock that was wrong by a year
    Records()->LastLoginTime = DateTimeUtils::ToUnifiedString(today.AddDays(365));
    // A date this far ahead is put back to today, or no login would count until it had passed.
    // Putting it back doesn't count as a day either.
    Manager().RecordLogin();
    EXPECT_EQ(DateTimeUtils::Convert2DateTime(Records()->LastLoginTime), today);
    EXPECT_EQ(Manager().GetRecordNum(TalentOfSigning), before);
}

}  // namespace
}  // namespace Game
