// A month of a player who does a little every day, on a phone that dies at any moment.
#include "Engine/Core/Random.h"
#include "Game/Achievement/AchievementProfile.h"
#include "Game/Achievement/AchievementsConfig.h"
#include "Game/Achievement/AchievementsManager.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/DailyTasks/DailyTaskConfig.h"
#include "Game/DailyTasks/DailyTaskProfile.h"
#include "Game/DailyTasks/DailyTaskType.h"
#include "Game/DailyTasks/TaskMessages.h"
#include "Tests/Game/BattlePass/SeasonEvents.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

// Every claim pays one gem, so what was claimed can be counted.
class Month : public EconomyWorld {
protected:
    static constexpr int FirstSeason = 5;

    Month() {
        Use<RewardBundleConfig>("1700001 BundledRewards=1100100:1");
        // The two daily tasks bring 50 activity each, enough for the gifts at 50 and 100; the
        // weekly task brings 50 for the single weekly gift. At most two gifts a day and one a week
        // can be claimed, which the upper bound at the end counts on.
        Use<DailyTaskConfig>(R"(
            each RefreshType=1 FoundationType=yes Activity=50
            31010101 GroupID=1 CompleteType=48 CompleteParam=2
            31010201 GroupID=2 CompleteType=26 CompleteParam=3
            each RefreshType=2 Activity=50
            31020101 GroupID=101 CompleteType=48 CompleteParam=6
            each GroupID=999 RewardId=1700001
            31990101 RefreshType=1 CompleteParam=50
            31990102 RefreshType=1 CompleteParam=100
            31990201 RefreshType=2 CompleteParam=50)");
        // Three tiers of one condition, reached at 10, 30 and 60, so they are claimed one after
        // another.
        Use<AchievementsConfig>(R"(
            each AchievementRewards=1700001
            33090001 SerialNumber=1 CompleteCondition=9:10
            33090002 SerialNumber=2 CompleteCondition=9:30
            33090003 SerialNumber=3 CompleteCondition=9:60)");
        Begin();
    }

    // The tables stay, as they are the program's.
    void Begin() {
        Profile<SystemProfile>()->Unlock(401018);
        HearOfSeasons();
        Profile<DailyTaskProfile>()->CheckRefreshTask();
    }
    // Plays the death and restart of the program. Listeners go first, so that the old profiles
    // hear no more messages. Clearing the cache drops what was held only there, then a new save
    // replaces the old one and loads what is left. Begin comes last, because it works on the
    // profiles of the new save.
    void Kill() {
        Messages().RemoveMessage();
        DataSaver::CacheOf("Save").Clear();
        auto save = std::make_shared<GameSave>();
        PersistentObjectLocator::Register(save);
        save->LoadContent().Detach();
        save->Initialize();
        Begin();
    }
    // What the event server says today: seasons of ten days, four days of rest between them.
    void HearOfSeasons() {
        const double day = (TimeKit::GetServerTimeUtc() - FirstDay) / 86400;
        // A round is 10 + 4 = 14 days. On day 15 the season is 1, with number 5 + 1 = 6 and a
        // start 14 - 15 = -1, a day ago. On day 12 it is still 0, begun 12 days ago and over for
        // 2. A month of 31 days meets three seasons.
        const int season = static_cast<int>(day / 14);
        InGameEvent event = SeasonEvent(FirstSeason + season, season * 14 - day, 10);
        Profile<BattlePassProfile>()->OnServerDataFetched(&event);
    }

    // Counts what the profiles believe has been claimed, to be held against the gems. The lists
    // start afresh with new days, weeks and seasons, so only differences within one day mean
    // anything.
    int Claims() {
        Handle<DailyTaskProfile> tasks = Profile<DailyTaskProfile>();
        Handle<BattlePassProfile> pass = Profile<BattlePassProfile>();
        return static_cast<int>(
                   tasks->DailyTaskInfo.ReceivedGiftIndex.size() + tasks->WeeklyTaskInfo.ReceivedGiftIndex.size() +
                   pass->ReceivedFreeRewardStageList.size() + pass->ReceivedSilverRewardStagexList.size()) +
               Profile<AchievementProfile>()->GetCompleteNumOfAchievements();
    }

    // Does one thing chosen by a number from 0 to 99: below 50 it makes progress, below 70 it
    // finishes tasks, and above that it tries to claim. Many tries come too early or twice, and
    // those must pay nothing.
    void Live(int what) {
        using enum DailyTaskType;
        using enum BattlePassRewardType;
        Handle<DailyTaskProfile> tasks = Profile<DailyTaskProfile>();
        Handle<AchievementProfile> achievements = Profile<AchievementProfile>();
        auto did = [](DailyTaskType type) {
            Tell(MessageKey::DailyTaskWindow_CheckTask, type, 1, SetValueMethod::Add);
        };
        const RefreshType list = what % 2 ? RefreshType::DailyTask : RefreshType::WeeklyTask;
        if (what < 30) {
            did(ETT_ClearLevel);
            AchievementsManager::Instance().RecordNum(AchievementType::LevelMaster, 1);
            Profile<BattlePassProfile>()->AddScore(1, false);
        } else if (what < 50) {
            did(ETT_Combo);
        } else if (what < 70) {
            // Loops over a copy, so that FinishedTask may change the profile's own list meanwhile.
            for (const TaskEntryRef& task : std::vector(tasks->GetTasksByType(list))) tasks->FinishedTask(task->Id);
        } else if (what < 80) {
            for (const DailyTaskEntry* gift : Config<DailyTaskConfig>().GetGiftListByType(list))
                if (tasks->ReceivedGift(gift->CompleteParam, list)) RewardHelper::Grant({{Gem, 1}}, "Month");
        } else if (what < 90) {
            const int next = achievements->GetClaimedIdByCondition(9);
            const AchievementsEntry* tier = Config<AchievementsConfig>().GetNextAchievementById(next, 9);
            if (tier && achievements->RecordClaim(9, tier->Id)) RewardHelper::Grant({{Gem, 1}}, "Month");
        } else {
            // The numbers 90 to 99 reach all six pairs of track and stage. No gem is granted here,
            // since ReceivedReward does the paying itself.
            Profile<BattlePassProfile>()->ReceivedReward(what % 2 ? Free : Silver, what % 3, "Month");
        }
    }

    // Member initializers run before the constructor's body, so the date is fixed before Begin
    // first needs it for the seasons.
    const DateTime FirstDay = TimeKit::GetServerTimeUtc();
    // The fixed seed repeats the same month on every run, so a reported day and moment can be
    // reached again.
    Random Chance{7};
};

TEST_F(Month, PaysForEveryClaimOnceAndForgetsNone) {
    int paid = 0;
    for (int day = 0; day < 31; ++day) {
        Kill();  // the morning's start; lists and seasons may be new
        int claims = Claims();
        int64_t gems = Balance(Gem);
        for (int moment = 0; moment < 150; ++moment) {
            Live(Chance.Range(0, 100));
            // Some moments get time to pass and others none, so a Kill meets both settled and very
            // fresh claims.
            if (Chance.Range(0, 3)) Pass(0.02);
            if (Chance.Range(0, 10) == 0) Kill();
            // Claim and gem may both be lost in a Kill, or both survive. A gem without its claim
            // could be had again, and a claim without its gem would be forgotten pay; either one
            // breaks the equality.
            ASSERT_EQ(Balance(Gem) - gems, Claims() - claims) << "day " << day << ", moment " << moment;
        }
        // Added up before the night, because the next morning's Kill and refresh start a new
        // count.
        paid += static_cast<int>(Balance(Gem) - gems);
        Pass(0.02);
        GameSave::StoreCacheFile();
        PassTime(86400);
    }
    EXPECT_GT(paid, 60) << "the month has seen something";
    // The limit is 62 + 5 + 9 + 3 = 79 gems, with three stages counted for each season.
    EXPECT_LE(paid, 31 * 2 + 5 + 3 * 3 + 3) << "gifts of days and weeks, three seasons, three tiers";
}

}  // namespace
}  // namespace Game
