// The game's own tasks, dealt at every progress and on every day of the week: whoever gets one can do it there and
// then.
#include "Game/Activity/AmusementPark/Model/AmusementParkProfile.h"
#include "Game/Activity/Puzzle/PuzzleTaskConfig.h"
#include "Game/Activity/Puzzle/PuzzleTaskType.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/DailyTasks/DailyTaskConfig.h"
#include "Game/DailyTasks/DailyTaskProfile.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// Puts the player at a level, lets the real tables deal tasks at random and asks CanBeDone about
// each one. That check is written independently of the dealing code, so a task that the tables
// offer too early shows up here.
class DealtTasks : public testing::Test, public GameWindows {
protected:
    static void ReachLevel(int id) {
        // Set before the loop, because CheckUnlock is given no level and has to find the player's
        // progress itself. Nothing is locked again here, so moving to an earlier level would keep
        // the later systems.
        Profile<RestaurantProfile>()->LevelId = id;
        for (const SystemUnlockEntry& system : Config<SystemUnlockConfig>().AllEntries())
            if (Config<SystemUnlockConfig>().CheckUnlock(system.Id)) Profile<SystemProfile>()->Unlock(system.Id);
    }
    static bool Knows(int system) { return Profile<SystemProfile>()->QuerySystemIsUnlockById(system); }

    // Adds up the upgrades still to be had in one table. A row at level 1 of 3 gives 2 steps; rows
    // marked as not upgradable or opening at a later level give none.
    template <class Table>
    static int StepsLeft() {
        int steps = 0;
        for (const auto& row : Config<Table>().AllEntries())
            if (row.NotUpgrade != 1 && row.MinLevel <= Profile<RestaurantProfile>()->LevelId)
                steps += row.MaxLevel - Profile<RestaurantProfile>()->GetEntityLevel(row.Id);
        return steps;
    }
    // The event is looked up only when the system is unlocked, and it must also be active at the
    // moment.
    static bool IsOpen(int challenge) {
        return Knows(Systems::WaveChallenges) &&
               Profile<AmusementParkProfile>()->QueryByEventId(challenge)->IsActivated();
    }

    static bool CanBeDone(const DailyTaskEntry& task) {
        using enum DailyTaskType;
        switch (static_cast<DailyTaskType>(task.CompleteType)) {
            // Playing levels is enough for these, so they depend on no system.
            case ETT_ClearLevel:
            case ETT_Combo:
            case ETT_PerfectPassLevel:
            case ETT_CompleteDish:
            case ETT_PlayLevel:
            case ETT_GetHeart:
            case ETT_Wins:
            case ETT_UseProps:
            case ETT_ObtainConsumables: return true;
            case ETT_ClaimDailyActiveGift: return Knows(Systems::DailyTasks);
            case ETT_ChangeClothes: return Knows(Systems::Wardrobe);
            case ETT_WatchAlbum: return Knows(Systems::Album);
            case ETT_VisitClothinStore: return Knows(Systems::ClothingShop);
            case ETT_TriggerPetSkill: return Knows(Systems::Pets);
            case ETT_FeedPets: return Knows(Systems::Pets) && Profile<PetProfile>()->QueryCanSelectPets().size() > 1;
            case ETT_PlayDelivery: return IsOpen(480001);
            case ETT_PlayHungry: return IsOpen(480002);
            // CompleteParam is the number of upgrades wanted: a task for 3 cannot be done when 2
            // steps are left in the whole table.
            case ETT_UpgradeDevice: return StepsLeft<DeviceConfig>() >= task.CompleteParam;
            case ETT_UpgradeIngredient: return StepsLeft<IngredientConfig>() >= task.CompleteParam;
            // An unlisted kind fails the test here. It still returns true, so that Deal does not
            // report the same task a second time as impossible.
            default: ADD_FAILURE() << task.Id << " is of a new kind: say here when it can be done"; return true;
        }
    }
    static void Deal(RefreshType list) {
        for (const DailyTaskEntry* task : Config<DailyTaskConfig>().RandomTaskByType(list))
            EXPECT_TRUE(CanBeDone(*task)) << task->Id << " after level " << Profile<RestaurantProfile>()->LevelId
                                          << " on " << TimeKit::GetServerTimeUtc().ToText();
    }
};

TEST_F(DealtTasks, CanBeDoneWhereThePlayerIs) {
    const DateTime monday(2026, 3, 2, 12);
    int day = 0;
    for (const LevelEntry& level : Config<LevelConfig>().AllEntries()) {
        ReachLevel(level.Id);
        if (!Knows(Systems::DailyTasks)) continue;
        // Each level with daily tasks gets the next day, so any seven such levels in a row cover
        // the whole week. The date must be set before dealing, as the tasks on offer may depend on
        // it.
        TimeKit::SetServerTimeUtc(monday.AddDays(++day));
        // The choice is random, so one deal per level would miss too much.
        for (int i = 0; i < 3; ++i)
            for (RefreshType list : {RefreshType::DailyTask, RefreshType::WeeklyTask}) Deal(list);
    }
    // Keeps the test from passing emptily: if the system were never unlocked, the loop would skip
    // every level and check nothing.
    EXPECT_GT(day, 150);
}

TEST_F(DealtTasks, WriteNothingAboutKitchensThatNobodyHasPlayed) {
    ReachLevel(21008010);
    // A reference to the live container, so entries created while dealing show in its size. Merely
    // asking for the level of something in an unplayed kitchen must not add that kitchen to the
    // save.
    const auto& kitchens = Profile<RestaurantProfile>()->Restaurants;
    const size_t known = kitchens.size();
    for (int i = 0; i < 30; ++i)
        for (RefreshType list : {RefreshType::DailyTask, RefreshType::WeeklyTask})
            Config<DailyTaskConfig>().RandomTaskByType(list);
    EXPECT_EQ(kitchens.size(), known);
}

TEST_F(DealtTasks, WantNoUpgradeOfWhoHasThemAll) {
    ReachLevel(21001010);
    // Raises each device within reach to its highest level, which leaves StepsLeft at 0 for
    // devices. Any device upgrade dealt afterwards then fails in CanBeDone, while ingredients
    // still have their steps.
    for (const DeviceEntry& device : Config<DeviceConfig>().AllEntries())
        if (device.MinLevel <= 21001010)
            Profile<RestaurantProfile>()->GetUpgradableEntryById(device.Id)->Level = device.MaxLevel;
    for (int i = 0; i < 30; ++i) Deal(RefreshType::WeeklyTask);
}

TEST_F(DealtTasks, OfATornPhotoWantNoGuildOfWhoHasNone) {
    using enum PuzzleTaskType;
    for (int i = 0; i < 300; ++i) {
        // The index runs through the pieces 1 to 12, 25 times each, as the choice is random. The
        // player here has joined no guild.
        const PuzzleTaskEntry* task = Config<PuzzleTaskConfig>().GetRandomTasksByPuzzleIndex(1 + i % 12);
        // Stops the test on null, since the loop below reads the task.
        ASSERT_TRUE(task) << "each piece can be uncovered without a guild";
        for (const auto& wanted : task->TaskConditions)
            for (PuzzleTaskType ofGuild : {SpeechesOfTheGuild, HelpGuildMembers, DonateGoldCoinsToTheGuild})
                EXPECT_NE(wanted.CompleteType, static_cast<int>(ofGuild)) << task->Id;
    }
}

}  // namespace
}  // namespace Game
