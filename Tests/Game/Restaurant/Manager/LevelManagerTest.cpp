/*
 * Checks how a level starts, runs, ends and pays, and how its kitchen sets up devices. Choose
 * replaces the level and its row, a test writes the events straight into the statistics, and
 * PlayOneFrame lets the level judge them. The messages sent on the way are collected in Heard, so
 * their order is checked along with the result. The work table tests add parts to the same level
 * and ask for their state. Info, the profile and the balances outlive a change of level within a
 * test, which the tests of repeated wins rely on.
 */
#include "Game/Restaurant/Manager/LevelManager.h"

#include "Engine/Stage/Stage.h"
#include "Game/Activity/AmusementPark/Model/BuffType.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/Restaurant/LevelEndMessages.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/LevelStartMessages.h"
#include "Game/Restaurant/Manager/LevelKitchen.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/RestaurantEntity/Base/ContainerGroup.h"
#include "Game/Restaurant/RestaurantEntity/KitchenMessages.h"
#include "Game/Restaurant/RestaurantEntity/UpgradableEntity.h"
#include "Game/Restaurant/SettlementMessages.h"
#include "Game/Restaurant/ThrownFoodMessages.h"
#include "Game/Restaurant/UI/Pet/PetSkillMessages.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {

// The operations that its own flow calls.
class OpenLevel : public LevelManager {
public:
    bool Fails = false;
    // Takes the place of the real start, which would need a kitchen. It is a plain function and no
    // coroutine, so the exception leaves the call itself and is not kept in the task.
    Task<> GameStart() override {
        if (Fails) throw std::runtime_error("the kitchen is on fire");
        return {};
    }
    using LevelManager::CheckDialogue;
    using LevelManager::RegisterMessage;
};

// A level without a kitchen: what happens in it is written straight into its statistics.
class RunningLevel : public EconomyWorld {
protected:
    // The configurations come first, then the registered objects, and only then Choose, which
    // creates the level that uses them. Only 21001001 has a reward.
    RunningLevel() {
        Use<RestaurantConfig>("35001 Region=1 CityId=34001");
        Use<LevelConfig>(R"(
            21001001 CityId=34001 Region=1 RegionLvl=1 CityLvl=1 TotalLvl=1 Goal=Gold:100,200,300 Rewards=1700159:1
            21001002 CityId=34001 Region=1 RegionLvl=2 CityLvl=2 TotalLvl=2 Goal=Gold:100,200,300)");
        Info = std::make_shared<LevelInfo>();
        PersistentObjectLocator::Register(Info);
        PersistentObjectLocator::Register(std::make_shared<UISystem>());
        Choose({});
    }
    ~RunningLevel() override { Stage::Clear(); }

    // The limits of one level. The defaults describe a level for a single customer that is won
    // with 100 coins and forbids nothing.
    struct Rules {
        std::vector<int> Goals{100, 200, 300};
        int Seconds = 0;  // 0: the customers count
        int Customers = 1;
        bool NoAway = false, NoTrash = false, NoBurn = false;
        int Id = 21001001;
    };
    // Puts a fresh level in place, with new statistics and the listeners for Heard. Values written
    // into Record before this call are lost, while Info keeps its boosters.
    void Choose(const Rules& rules) {
        auto row = std::make_shared<LevelEntry>();
        row->Id = rules.Id;
        row->CityId = 34001;
        row->Region = 1;
        row->Goal = {LevelGoal::Gold, rules.Goals};
        row->Limits.Timer = rules.Seconds;
        row->Limits.NoAwayVistors = rules.NoAway;
        row->Limits.NoTrash = rules.NoTrash;
        row->Limits.NoBurn = rules.NoBurn;
        Info->LevelType = LevelType::Normal;
        Info->SetLevelEntry(row);
        Info->CustomerNum = rules.Customers;
        // The listeners hang on the life of the level, so the old ones go with it and nothing is
        // heard twice.
        if (Level) Level->GetObject().DestroyNow();
        Level = SceneObject::Create("Level")->Add<OpenLevel>();
        // Cleared after the old level is gone and the new one is made, so Heard tells only of what
        // is played next.
        Heard.clear();
        Listen(MessageKey::LevelManager_StartSettlement, "settlement");
        Listen(MessageKey::LevelManager_LimitTimerExpire, "time");
        Listen(MessageKey::LevelManager_UnCostCustomerExpire, "customers");
        // Both ways of winning share a name; the message before it tells whether customers or time
        // ended the level.
        Listen(MessageKey::LevelManager_CustomerOverWin, "won");
        Listen(MessageKey::LevelManager_TimeOverWin, "won");
        Listen(MessageKey::LevelManager_GameSettlementFail, "lost");
        Listen(MessageKey::LevelManager_GameFailTriggered, "triggered");
        Listen(MessageKey::LevelManager_LevelComplete, "complete");
        Listen(MessageKey::PetSkill_AddLimitTime, "pet");
    }
    // Takes messages with whatever arguments and appends the name, parted by spaces, in order of
    // arrival. The name is captured by copy, since the handler outlives this call.
    template <class... Types>
    void Listen(Message<Types...> key, const std::string& name) {
        Messages().RegisterMessage(key, LifeId(*Level),
                                   [this, name](const auto&...) { Heard += Heard.empty() ? name : " " + name; });
    }
    // Starts or resumes the level without force and lets one short frame pass, in which the limits
    // are checked.
    LevelResult PlayOneFrame() {
        Level->ChangeStatus(LevelStatus::Running);
        Pass(0.02);
        return Level->Result();
    }
    LevelStatistics& Record() { return *Level->LevelStatistics; }

    std::shared_ptr<LevelInfo> Info;
    Handle<OpenLevel> Level;
    std::string Heard;
};

TEST_F(RunningLevel, EndsByItsFirstBrokenLimitThenByTimeOrCustomers) {
    // The numbers after the rules go straight into the statistics, in the order of the fields.
    // Left is compared with the Customers of the rules, which is 1 throughout.
    struct Case {
        Rules Level;
        int Lost, Thrown, Burnt, Left;
        float Seconds, Coins;
        LevelResult Result;
        std::string Heard;
    };
    const std::string lost = "settlement lost triggered";
    // The first three rows break all three limits at once and lift them one by one, which shows
    // the order: lost customer, thrown food, burnt food. With no limits, even 1e6 seconds end
    // nothing as long as the customer has not left. In a timed level the customers don't matter:
    // one has left at 59 seconds and it goes on. Exactly 100 coins win and 99 lose.
    const Case cases[] = {
        {{.NoAway = true, .NoTrash = true, .NoBurn = true}, 1, 1, 1, 0, 0, 0, LevelResult::LostCustomer, lost},
        {{.NoTrash = true, .NoBurn = true}, 1, 1, 1, 0, 0, 0, LevelResult::ThrowAway, lost},
        {{.NoBurn = true}, 1, 1, 1, 0, 0, 0, LevelResult::Burned, lost},
        {{}, 1, 1, 1, 0, 1e6, 1e6, LevelResult::Unknown, ""},
        {{}, 0, 0, 0, 1, 0, 99, LevelResult::CustomerOverFail, "settlement customers lost triggered"},
        {{}, 0, 0, 0, 1, 0, 100, LevelResult::CustomerOverWin, "settlement customers won"},
        {{.Seconds = 60}, 0, 0, 0, 1, 59, 100, LevelResult::Unknown, ""},
        {{.Seconds = 60}, 0, 0, 0, 0, 60, 99, LevelResult::TimeOverFail, "settlement time lost triggered"},
        {{.Seconds = 60}, 0, 0, 0, 0, 60, 100, LevelResult::TimeOverWin, "settlement time won"},
    };
    for (const Case& each : cases) {
        // Names the index of the case in a failure, as the distance of its address from the start
        // of the array.
        SCOPED_TRACE(&each - cases);
        Choose(each.Level);
        Record().CurLostCustomerCount = each.Lost;
        Record().ThrowCount = each.Thrown;
        Record().BurntCount = each.Burnt;
        Record().LeftCustomerCount = each.Left;
        Record().IntervalTime = each.Seconds;
        Record().CurGolds = each.Coins;
        EXPECT_EQ(PlayOneFrame(), each.Result);
        EXPECT_EQ(Heard, each.Heard);
        // More frames follow, in which the finished level must not announce its end again.
        Pass(0.1);
        EXPECT_EQ(Heard, each.Heard) << "a result counts once";
    }
}

TEST_F(RunningLevel, CountsStarsByTheThresholdsThatThereAre) {
    struct Case {
        std::vector<int> Goals;
        float Coins;
        int Stars;
    };
    // A threshold of 0 gives no star, however many coins there are. So 5000 coins earn one star
    // with 100, 0, 0, and none with only zeros, where the goal can't be completed at all.
    for (const Case& each : {Case{{100, 200, 300}, 99, 0},
                             {{100, 200, 300}, 250, 2},
                             {{100, 200, 300}, 300, 3},
                             {{100, 0, 0}, 5000, 1},
                             {{0, 0, 0}, 5000, 0}}) {
        Choose({.Goals = each.Goals});
        Record().CurGolds = each.Coins;
        EXPECT_EQ(Level->IsCompleteGoal(), each.Stars > 0);
        // Read after IsCompleteGoal, with no frame played in between.
        EXPECT_EQ(Level->LevelScore, each.Stars) << each.Coins << " coins";
    }
}

TEST_F(RunningLevel, CoinsThatArriveWhileItEndsStillCount) {
    Choose({.Seconds = 60});
    Record().IntervalTime = 60;
    Record().CurGolds = 90;
    // The settlement message goes out before the goal is judged: the handler lifts 90 coins to
    // 100, just enough to win.
    Messages().RegisterMessage(MessageKey::LevelManager_StartSettlement, LifeId(*Level),
                               [this] { Record().CurGolds += 10; });
    EXPECT_EQ(PlayOneFrame(), LevelResult::TimeOverWin);
}

TEST_F(RunningLevel, AnExtraTimePetSavesOneTimeOut) {
    Choose({.Seconds = 60});
    Record().IntervalTime = 60;
    // The reserved skill turns the first failure into a pause. Time and settlement are still
    // announced, but "pet" comes in place of "lost".
    Record().AddReservePetSkill(PetSkillType::AddLimitTime, {10});
    PlayOneFrame();
    EXPECT_EQ(Heard, "settlement time pet");
    EXPECT_EQ(Level->Status(), LevelStatus::Paused);
    std::vector<float> seconds;
    EXPECT_TRUE(Level->CheckReservePetSkill(PetSkillType::AddLimitTime, seconds));  // the display takes it
    // The skill has been taken and nobody has added any time, so the clock still stands at 60 and
    // the level is lost.
    PlayOneFrame();
    EXPECT_EQ(Heard, "settlement time pet settlement time lost triggered");
}

TEST_F(RunningLevel, StandsStillUnlessItRuns) {
    Choose({.Seconds = 60});
    Pass(1);
    EXPECT_EQ(Record().IntervalTime, 0) << "before the start";
    EXPECT_FALSE(Level->OpenPauseWindow());
    // A level can only be paused while it runs, and pausing it twice is refused as well.
    EXPECT_FALSE(Level->ChangeStatus(LevelStatus::Paused));
    EXPECT_TRUE(Level->ChangeStatus(LevelStatus::Running));
    Pass(1);
    EXPECT_NEAR(Record().IntervalTime, 1, 0.05);
    EXPECT_TRUE(Level->ChangeStatus(LevelStatus::Paused));
    EXPECT_FALSE(Level->ChangeStatus(LevelStatus::Paused));
    Pass(1);
    EXPECT_NEAR(Record().IntervalTime, 1, 0.05);
    EXPECT_TRUE(Level->ChangeStatus(LevelStatus::Finish));
    // Finish is final unless the change is forced by the second argument.
    EXPECT_FALSE(Level->ChangeStatus(LevelStatus::Running));
    EXPECT_TRUE(Level->ChangeStatus(LevelStatus::Running, true));
}

TEST_F(RunningLevel, AWinPaysOnceUnlessOrganicFoodWasServed) {
    auto win = [this](float coins) {
        Choose({});
        // Connects the level to its own messages, which the payment depends on.
        Level->RegisterMessage();
        // Tells the new level how many stars were won before. This is what sets a first win apart
        // from a repeated one.
        Level->HistoryLevelScore = Profile<RestaurantProfile>()->GetLevelScore(Info->LevelId());
        Record().AddGold(coins);
        Record().LeftCustomerCount = 1;
        PlayOneFrame();
        Pass(0.1);
        // The coins to show are the earned ones, even when a repeated win pays nothing.
        EXPECT_EQ(Level->CoinRewardCountToShow, coins);
    };
    int64_t gems = Balance(Gem);
    win(150);
    EXPECT_EQ(Balance(CityCoin), 150);
    EXPECT_EQ(Balance(Gem), gems + 20) << "a bundle is opened";
    EXPECT_EQ(Held(Chocolate), 1);
    EXPECT_EQ(Profile<RestaurantProfile>()->GetLevelScore(21001001), 1);
    EXPECT_EQ(Info->GameResult, GameResult::Win);
    EXPECT_EQ(Heard, "settlement customers won complete");

    win(150);
    EXPECT_EQ(Balance(CityCoin), 150) << "it was won before";
    EXPECT_EQ(Balance(Gem), gems + 20);

    // Info survives Choose, so the booster is there for the third win, which pays its 150 coins
    // although the level was won before.
    Info->LevelBuffs.AddBuff(Herbs, 10, EffectType::OrganicFood, -1);
    win(150);
    EXPECT_EQ(Balance(CityCoin), 300);
}

TEST_F(RunningLevel, AFailedStartGivesTheHeartBackAndLeadsHome) {
    auto& energy = EnergyManager::Instance();
    // The energy manager is shared, so it is brought to a known state before its hearts are
    // counted.
    energy.Reset();
    energy.Init();
    int hearts = energy.PlayerCurrentEnergy;
    energy.EnterRestaurant();
    EXPECT_EQ(energy.PlayerCurrentEnergy, hearts - 1);

    std::string scene;
    OnGoToScene(LifeId(*Level), [&](const std::string& name) { scene = name; });
    // The failure has to be armed before CheckDialogue, whose flow goes on to GameStart.
    // Afterwards the heart is back, touches work again and the error is in the log.
    Level->Fails = true;
    Level->CheckDialogue();
    Pass(0.1);
    EXPECT_EQ(scene, "MainTown");
    EXPECT_EQ(energy.PlayerCurrentEnergy, hearts);
    EXPECT_TRUE(UITouchController::IsEnabled());
    EXPECT_TRUE(Log.Has("the kitchen is on fire"));
}

// A device without pictures that only remembers the level it was given. One id fails on purpose,
// to stand for a broken part.
struct Part : UpgradableEntity {
    void Initialize(int level) override {
        if (LinkedId() == 22000199) throw std::runtime_error("it has no picture");
        Level = level;
    }
    void InitGraph() override {}
};

// Adds a work table with devices that differ in the level that unlocks them and in their
// recommended levels.
class WorkTable : public RunningLevel {
protected:
    WorkTable() {
        Use<DeviceConfig>(R"(
            22000101 Region=1 CityId=34001 MinLevel=21001001 MaxLevel=3 RecomLevels=21001005,21001010,21001020
            22000102 Region=1 CityId=34001 MinLevel=21001002 MaxLevel=3
            22000199 Region=1 CityId=34001 MinLevel=21001001 MaxLevel=3)");
        Level->WorkTable = SceneObject::Create("WorkTable");
    }
    Handle<Part> Add(int id) {
        auto part = SceneObject::Create("Part" + std::to_string(id), Level->WorkTable)->Add<Part>();
        // The id has to be set before the table is initialized, since the part is looked up and
        // may fail by it.
        part->_linkedId = id;
        return part;
    }
};

TEST_F(WorkTable, ShowsWhatTheLevelHasAndSurvivesABrokenPart) {
    // The broken part is added first, so that the others show whether the setup goes on after its
    // exception.
    Add(22000199);
    auto pan = Add(22000101), later = Add(22000102);
    Profile<RestaurantProfile>()->GetUpgradableEntryById(22000101)->Level = 2;
    int told = 0;
    Messages().RegisterMessage(MessageKey::LevelManager_InitWorkTable, LifeId(*Level), [&] { ++told; });
    Level->Kitchen().InitWorkTable();
    EXPECT_EQ(told, 1);
    EXPECT_EQ(pan->Level, 2);
    EXPECT_TRUE(pan->GetObject().IsActive());
    EXPECT_FALSE(later->GetObject().IsActive()) << "the next level unlocks it";
    EXPECT_TRUE(Log.Has("it has no picture"));
}

TEST_F(WorkTable, WorksAtTheLevelThatTheKindOfLevelGives) {
    Info->LevelType = LevelType::Activity;
    // Each recommended level that is reached adds one to the first: 21001004 is before all of them
    // and gives 1, 21001010 has reached two and gives 3. Past the last one it is 4, although
    // MaxLevel is 3.
    for (auto [id, level] : {std::pair{21001004, 1}, {21001005, 2}, {21001010, 3}, {21001099, 4}}) {
        auto row = std::make_shared<LevelEntry>();
        row->Id = id;
        Info->SetLevelEntry(row);
        EXPECT_EQ(Level->GetEntityLevel(22000101), level) << id;
    }
    // MaxLevel is used when there is nothing to recommend, and in a hunger challenge even for a
    // device that has recommended levels.
    EXPECT_EQ(Level->GetEntityLevel(22000102), 3) << "without recommended levels";
    Info->LevelType = LevelType::HungerChallenge;
    EXPECT_EQ(Level->GetEntityLevel(22000101), 3);
    EXPECT_TRUE(Level->CheckEntityActivity(22000102));
}

TEST_F(WorkTable, OnlyWhatADishBeginsWithNeedsAnEmptyPlace) {
    Use<IngredientConfig>("23000101 Region=1 Step=1\n23000102 Region=1 Step=2");
    // Step 1 begins a dish; an ingredient of step 2 goes onto what is already there.
    EXPECT_TRUE(LevelKitchen::CheckNeedEmptyContainer(23000101));
    EXPECT_FALSE(LevelKitchen::CheckNeedEmptyContainer(23000102));
}

TEST_F(WorkTable, CookingLooksFollowBoostersAndDevices) {
    float scale = 0;
    Level->LevelStatistics->DeviceSpeedRate = 2;
    // The scale is filled in even when the answer is false: at double speed the cooking takes 1 /
    // 2 of the time. With the booster the answer is true and the scale is 1.
    EXPECT_FALSE(Level->CheckTimeScale(scale));
    EXPECT_FLOAT_EQ(scale, 0.5f);
    Info->LevelBuffs.AddBuff(1, 100, EffectType::FlashPot, -1);
    EXPECT_TRUE(Level->CheckTimeScale(scale));
    EXPECT_FLOAT_EQ(scale, 1);
    EXPECT_EQ(LevelManager::GetBuffTypeByEffectType(EffectType::FlashPot), BuffType::FlashPot);
    EXPECT_EQ(LevelManager::GetBuffTypeByEffectType(EffectType::AddTime), BuffType::None);
}

TEST_F(WorkTable, ThrownFoodCountsUnlessABoosterCoversIt) {
    auto place = SceneObject::Create("Place", Level->WorkTable)->Add<ProductContainer>();
    int thrown = 0;
    Messages().RegisterMessage(MessageKey::LevelManager_OnDoubleTouch, LifeId(*Level),
                               [&](const auto&...) { ++thrown; });
    // The last argument gives the booster a single use. The first throw spends it without a
    // message, and the second one is told.
    Info->LevelBuffs.AddBuff(1, 0, EffectType::NoThrowAway, 1);
    Level->ThrowProduct(place);
    EXPECT_EQ(thrown, 0);
    Level->ThrowProduct(place);
    EXPECT_EQ(thrown, 1) << "its one use is spent";
}

}  // namespace Game
