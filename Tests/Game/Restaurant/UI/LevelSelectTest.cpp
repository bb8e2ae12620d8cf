/*
 * Drives the window from which a restaurant level is started, with simulated taps, and checks what
 * it shows, what a start spends and which scene it leads to. The fixture prepares a profile, loads
 * MainTown and collects scene jumps in Jumps. A test opens the window through Start or Find, which
 * must run before Window and Panel are used, and lets game time move with Pass. Results are read
 * from Jumps, from the profiles and from the LevelInfo that window and level share.
 */
#include <set>

#include "Engine/Assets/AssetCatalog.h"
#include "Engine/Assets/AssetPackage.h"
#include "Engine/Data/Digest.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/Restaurant/Model/ActivityLevelConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/Common/PropSlotComponent.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectComponent.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectWindow.h"
#include "Game/Restaurant/UI/ShortcutTool/BoosterMessages.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/Activity/WholeCalendar.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// The player has come to the middle of the second restaurant, with a pet and two of each booster.
class LevelStart : public testing::Test, protected GameWindows {
protected:
    // Herbs and BetterHerbs share the effect OrganicFood, so a choice of one replaces the other.
    static constexpr int Herbs = 12020031, BetterHerbs = 12020032, QuickFlame = 12020041, SafePan = 12020051,
                         Violin = 12020071;
    static constexpr int Corgi = 26001001;

    LevelStart() {
        // 21002009 follows directly on this level, which is why a later test can open it as one
        // without stars.
        Profile<RestaurantProfile>()->DebugChangePassedLevel(21002008);
        Profile<SystemProfile>()->Unlock(Systems::Pets);
        Profile<PetProfile>()->AddFragment(Corgi, 10);
        for (const ConsumablesEntry* booster :
             Config<ConsumablesConfig>().GetItemsByTypes(ConsumableType::RestaurantTool)) {
            // GetOrCreateEntry makes the row where the profile has none, so tests may later use
            // GetEntry on these ids and change the result at once.
            auto item = Profile<ConsumablesProfile>()->GetOrCreateEntry(booster->Id);
            item->PlayedUnlockAnim = true;
            item->Count = 2;
        }
        Scene::Load("MainTown", false);
        Pass(1);
        // Registered after MainTown is loaded, so Jumps holds only what a test itself sets off.
        OnGoToScene(&_listener, [this](const std::string& scene) { Jumps.push_back(scene); });
    }
    // Window and Panel are replaced on each call, so a test may start several levels in a row if
    // it calls Leave in between.
    void Start(int level, LevelType type = LevelType::Normal, bool isReplay = false) {
        UIWindowHelper::OpenLevelSelectWindow(level, type, isReplay);
        Find();
    }
    void Find() {
        // Opening takes an unknown number of frames. The wait ends as soon as the window shows and
        // after 200 steps at the latest, so a window that never comes can't hang the test.
        for (int i = 0; i < 200 && !Windows().IsShowingWindow("LevelSelectWindow"); ++i) Pass(Step);
        Window = Windows().FindUIView<LevelSelectWindow>();
        Panel = Window->Content()->Need<LevelSelectComponent>("CompLevelSelect");
        Pass(1);
    }
    // Works only while nothing lies over the window, as it taps the real close button. The handle
    // turns false once the window is gone, and touch must come back within 100 waits of 0.1, that
    // is 10 seconds.
    void Leave() {
        Tap(Panel->Need("BtnClose"));
        Pass(1);
        EXPECT_FALSE(Window);
        for (int i = 0; i < 100 && !UITouchController::IsEnabled(); ++i) Pass(0.1);  // the town receives the player
        EXPECT_TRUE(UITouchController::IsEnabled());
    }
    // Searches the list anew on each call, because choosing or buying can change it. The result is
    // null when no slot has this booster.
    Handle<PropSlotComponent> Slot(int booster) {
        for (const auto& slot : Panel->Need<UIList>("CompPropSelectList/PropList")->ChildrenOf<PropSlotComponent>())
            if (slot->PropId() == booster) return slot;
        return nullptr;
    }
    int Held(int booster) { return Profile<ConsumablesProfile>()->GetCount(booster); }
    static LevelInfo& Info() { return PersistentObjectLocator::Get<LevelInfo>(); }

    Handle<LevelSelectWindow> Window;
    Handle<LevelSelectComponent> Panel;
    std::vector<std::string> Jumps;

private:
    // The callback writes to Jumps. As the last member this object is destroyed before Jumps is.
    struct : Object {
    } _listener;
};

// Each expected count follows from the flags: 90 seconds, NoBurn and the two limits set by Others
// make 4, NoBurn alone makes 1. With four limits the list grows from 376 to 498 and the goals move
// left from 103 to 53, while one limit and none share the same layout.
TEST_F(LevelStart, ShowsTheGoalBesideItsLimits) {
    struct Case {
        int Seconds;
        bool NoBurn, Others;
        int Count;
        float GoalX, Width;
    };
    const Case cases[] = {{90, true, true, 4, 53, 498}, {0, true, false, 1, 103, 376}, {0, false, false, 0, 103, 376}};
    for (const Case& one : cases) {
        // A deep copy, so that the changed limits don't reach the config table that other tests
        // read.
        auto level = Config<LevelConfig>().GetDeepCopy(21001010);
        level->Limits.Timer = one.Seconds;
        level->Limits.NoBurn = one.NoBurn;
        level->Limits.NoTrash = level->Limits.NoAwayVistors = one.Others;
        // The window is opened directly here and not through Start, so the level has to be in
        // LevelInfo beforehand.
        Info().SetLevelEntry(level);
        Windows().Open<LevelSelectWindow>().Detach();
        Find();
        Save("StartLimits" + std::to_string(one.Count));
        auto limits = Panel->Need<UIList>("TargetNode/ListLimits");
        EXPECT_EQ(limits->ChildCount(), one.Count);
        EXPECT_EQ(limits->Width(), one.Width);
        EXPECT_EQ(Panel->Need("TargetNode/ListGoals")->X(), one.GoalX);
        Leave();
    }
}

// Its start was offered in time, and the player was called away.
TEST_F(LevelStart, BeginsNothingWhoseEventHasEndedMeanwhile) {
    AnnounceCalendar(BuiltContent());
    // Taken once, because each round moves the clock three days on and the next has to begin at a
    // time when the events still run.
    const DateTime now = TimeKit::GetServerTimeUtc();
    std::set<int> maps;
    for (const ActivityLevelEntry& row : Config<ActivityLevelConfig>().AllEntries()) {
        const LevelEntry& level = row.LevelEntry;
        const auto city = static_cast<ActivityLevelType>(level.CityId);
        const bool isOnMap = city == ActivityLevelType::Christmas || city == ActivityLevelType::MiniMap_1 ||
                             (city >= ActivityLevelType::MiniMap_2 && city <= ActivityLevelType::MiniMap_9);
        // insert reports false for a region already seen, so one level per region is tried. The
        // order of the two conditions matters: a level that isn't on a map must not put its region
        // into maps, which is counted at the end.
        if (!isOnMap || !maps.insert(level.Region).second) continue;
        SCOPED_TRACE(level.Id);
        TimeKit::SetServerTimeUtc(now);
        Start(level.Id, LevelType::Activity);
        ASSERT_TRUE(Window);
        // The clock moves only after the window is open, so the end of the event has to be noticed
        // at the press of play.
        TimeKit::SetServerTimeUtc(now.AddDays(3));
        Tap(Panel->Need("BtnPlay"));
        Pass(0.5);
        EXPECT_EQ(Jumps, std::vector<std::string>{});
        // Also shows that a refused start leaves the window open, since its close button is still
        // tapped here.
        Leave();
    }
    // Keeps the test from passing on an empty loop: at least four regions must have been tried.
    EXPECT_GT(maps.size(), 3u);
}

TEST_F(LevelStart, OnlyStarsThatAreMissingPromiseSomething) {
    // Every level of region 1 gets one star and a best result of 24, so star 1 counts as earned
    // and stars 2 and 3 are still open.
    for (const auto& record : Profile<RestaurantProfile>()->GetRestaurantEntryByRegionId(1)->LevelScores)
        record->Score = 1, record->HistoryGoal = 24;
    Start(21001006);
    Save("StartOneStar");
    // Gives the name of the page shown, so the three stars joined together read as one word,
    // "earnedopenopen".
    auto page = [this](int star) { return Panel->Need<UIComponent>("star_" + std::to_string(star))->Page("status"); };
    auto rewards = [this](int star) { return Panel->Need<UIList>("rewards_" + std::to_string(star))->ChildCount(); };
    EXPECT_EQ(page(1) + page(2) + page(3), "earnedopenopen");
    EXPECT_EQ(rewards(1), 0);
    EXPECT_EQ(rewards(2), 1);
    EXPECT_EQ(Panel->Need("TextHistory")->Text(), "Your best: 24");
    Leave();
    Start(21002009);
    Save("StartNoStar");
    EXPECT_EQ(rewards(1), 1) << "the key stands at its star";
    EXPECT_TRUE(Panel->Need("star_1/CompRestaurantKey")->IsVisible());
    EXPECT_FALSE(Panel->Need("star_2/CompRestaurantKey")->IsVisible());
    Handle<UIObject> key = Panel->Need("star_1/CompRestaurantKey"), coins = Panel->Need<UIList>("rewards_1")->ItemAt(0);
    // Both points are brought into the panel's coordinates: the right edge of the key may touch
    // the left edge of the first reward but not pass it.
    EXPECT_LE(key->ToOther({key->Width(), 0}, *Panel).X, coins->ToOther({}, *Panel).X) << "and hides nothing";
}

// Whatever the stars bring stands side by side on its own card.
TEST_F(LevelStart, PresentsStayOnTheirCards) {
    // Holds the reward ids of all stars of a level. Levels that promise the same are laid out
    // alike, so each combination is opened once.
    std::set<std::vector<std::vector<int>>> seen;
    for (const LevelEntry& level : Config<LevelConfig>().AllEntries()) {
        std::vector<std::vector<int>> promised;
        for (const LevelReward& star : level.Rewards) promised.push_back(star.Ids);
        // The flag is tested first, so a level that is skipped for it doesn't mark its rewards as
        // seen.
        if (level.Flag == -1 || !seen.insert(promised).second) continue;
        SCOPED_TRACE(level.Id);
        // The level has to be reached before it can be opened, and its score is then set back to 0
        // so that all three stars are open and show their rewards.
        Profile<RestaurantProfile>()->DebugChangePassedLevel(level.Id);
        for (const auto& record : Profile<RestaurantProfile>()->GetRestaurantEntryByRegionId(level.Region)->LevelScores)
            record->Score = 0;
        Start(level.Id);
        ASSERT_TRUE(Window);
        Save("Start" + std::to_string(level.Id));
        for (int star = 1; star <= 3; ++star) {
            const std::string number = std::to_string(star);
            std::vector<Handle<UIObject>> presents = Panel->Need<UIList>("rewards_" + number)->Children();
            auto key = Panel->Need("star_" + number + "/CompRestaurantKey");
            // The key stands left of the rewards, and the check below walks from left to right, so
            // it has to come first.
            if (key->IsVisible()) presents.insert(presents.begin(), key);
            // Card, key and rewards have different parents, so their boxes can be compared only in
            // root coordinates.
            auto place = [](const Handle<UIObject>& part) {
                return part->ToRoot({0, 0, part->Width(), part->Height()});
            };
            const Rect card = place(Panel->Need("StarCard_" + number));
            // The right edge of what has been placed so far, starting at the card's left edge. If
            // a present ends at 140, the next passes at 139 and fails at 138, as one unit of
            // overlap is allowed for rounding. Without presents it stays at card.X and the last
            // check holds.
            float end = card.X;
            for (const Handle<UIObject>& present : presents) {
                const Rect box = place(present);
                EXPECT_GE(box.X, end - 1) << "star " << star;
                EXPECT_LE(box.Bottom(), card.Bottom()) << "star " << star;
                end = box.Right();
            }
            EXPECT_LE(end, card.Right()) << "star " << star;
        }
        Leave();
    }
}

TEST_F(LevelStart, ExplainsWhatIsTapped) {
    Start(21001010);
    auto tip = Window->Content()->Need<UIComponent>("ToolTips");
    // The time limit comes first in the list, and 120 seconds is what this level's own entry
    // allows.
    Tap(Panel->Need<UIList>("TargetNode/ListLimits")->ItemAt(0));
    Pass(0.5);
    EXPECT_EQ(tip->Need("DescText")->Text(), "You have 120 seconds");
    Save("StartTip");
    Handle<UIObject> help = Window->Content()->Need("CompBoostsHelp");
    Tap(Panel->Need("BtnBoostsHelp"));
    Pass(0.5);
    // Opening the help also puts away the tip, so the two never lie over each other here.
    EXPECT_FALSE(tip->IsVisible());
    EXPECT_TRUE(help->IsVisible());
    Save("StartHelp");
    Tap(Panel->Need("BtnClose"));
    Pass(1);
    EXPECT_FALSE(help->IsVisible());
    EXPECT_TRUE(Window) << "this tap only closes the help";
}

TEST_F(LevelStart, BoostersAreSpentOnceAndComeAlong) {
    // A booster with unlimited time is in use without a tap, which is why Violin leads the
    // expected list.
    Profile<ConsumablesProfile>()->GetEntry(Violin)->AddUnlimitedUseTime(600);
    Start(21001010);
    Tap(Slot(SafePan));
    // Sends the bag's message directly, so the choice is tested without opening the bag.
    auto choose = [](int booster, EffectType effect) {
        Messages().DispatchMessage(MessageKey::ConsumableBag_UseProp, booster, effect);
    };
    choose(Herbs, EffectType::OrganicFood);
    choose(BetterHerbs, EffectType::OrganicFood);
    choose(QuickFlame, EffectType::FlashPot);
    EXPECT_EQ(Panel->UsedProps(), (std::vector{Violin, SafePan, BetterHerbs, QuickFlame})) << "one of a kind";
    Pass(0.5);
    Save("StartBoosters");
    // Emptied after it was chosen, so the stock has to be looked at again when play is pressed.
    Profile<ConsumablesProfile>()->GetEntry(QuickFlame)->Count = 0;  // gone meanwhile

    // No time passes between the taps, so the second and third arrive while the first start is
    // under way. They may neither jump nor spend again.
    for (int times = 0; times < 3; ++times) Tap(Panel->BtnPlay());
    EXPECT_EQ(Jumps, std::vector<std::string>{"GameScene"});
    EXPECT_EQ(Info().LevelBuffs.GetEnablePropIds(), (std::vector{Violin, SafePan, BetterHerbs}));
    // Two of each to begin with: SafePan and BetterHerbs go down to 1, the replaced Herbs stay at
    // 2, and QuickFlame remains at the 0 set above without taking effect.
    EXPECT_EQ(std::vector({Held(SafePan), Held(Herbs), Held(BetterHerbs), Held(QuickFlame)}),
              (std::vector{1, 2, 1, 0}));
    EXPECT_EQ(Info().PetId, Corgi);
    // Level() is null until the new scene has one, so it is tested before its state is asked.
    for (int i = 0; i < 600 && !(Level() && Level()->IsRunning()); ++i) Pass(Step);
    EXPECT_TRUE(Level() && Level()->IsRunning());
}

TEST_F(LevelStart, ABetterBoosterIsAlsoMadeBeforeALevelOfAnEvent) {
    constexpr int OfAFeast = 21901001;
    Profile<SystemProfile>()->Unlock(Systems::BoosterUpgrades);
    Profile<ConsumablesProfile>()->GetEntry(BetterHerbs)->Count = 0;
    Start(OfAFeast, LevelType::Activity);
    Tap(Slot(Herbs));
    Pass(1);
    // TapInBag counts from zero, so 1 is the better herb. None of it is left, so the tap leads to
    // the work table and not to a choice.
    TapInBag(1);
    Pass(2);
    EXPECT_TRUE(Windows().IsShowingWindow("WorkTableUpgradeWindow"));
    EXPECT_EQ(Log.Texts(LogLevel::Error), std::vector<std::string>{});
}

TEST_F(LevelStart, WhatIsBoughtComesAlongAndWhatWasFreeStaysBehind) {
    auto held = Profile<ConsumablesProfile>();
    Profile<CurrencyProfile>()->SetCurrencyNumByType(CurrencyType::Gem, 100);
    Profile<SystemProfile>()->Unlock(Systems::BoosterUpgrades);
    // With none of these left, SafePan has to be bought, and Violin is there only through its free
    // minute.
    for (int booster : {SafePan, Violin, BetterHerbs}) held->GetEntry(booster)->Count = 0;
    held->GetEntry(Violin)->AddUnlimitedUseTime(60);
    Start(21001010);
    Tap(Slot(SafePan));
    TouchIn("SimplePropPurchaseWindow", "BaseInfo/BtnBuy");
    Pass(3);
    Tap(Slot(Herbs));
    Pass(1);
    TapInBag(0);
    Pass(1);
    EXPECT_EQ(Panel->UsedProps(), (std::vector{Violin, SafePan, Herbs}));
    Tap(Slot(Herbs));
    Pass(1);
    Save("StartBag");
    // Closes the bag without a choice, which must leave the Herbs taken before as they are.
    PressBack();
    Pass(1);
    // 70 seconds are more than the 60 granted, so the free Violin runs out while the window is
    // open. It leaves the list, and what was bought or owned stays.
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddSeconds(70));
    Pass(1.5);
    EXPECT_EQ(Panel->UsedProps(), (std::vector{SafePan, Herbs}));
    EXPECT_EQ(Slot(Violin)->Status(), SlotStatus::Empty);
    Save("StartBought");
}

// Content can be missing for bonus levels, whose restaurant nobody has asked for before.
TEST_F(LevelStart, WithoutTheRestaurantNothingIsTaken) {
    Start(21901001, LevelType::Extra);
    Save("StartExtra");
    Tap(Slot(SafePan));
    int energy = Profile<PetProfile>()->QueryPetItemById(Corgi)->Energy;
    // Points the game at another folder and keeps the old path in one step, for the way back
    // below.
    std::string content = std::exchange(Phone.ContentFolder, Phone.TemporaryFolder);
    AssetCatalog missing;
    // The catalogue names a bundle for the restaurant, but the test writes only the catalogue, so
    // the content is known and yet can't be loaded.
    missing.Bundles = {{"Diner", 5, Sha256("Diner"), {"Label_Restaurant_35001"}}};
    WriteFile(Phone.ContentFolder + "/catalog.json", missing.ToText());
    // The package is started again so that it works with the new folder; the same is needed after
    // the old path is restored.
    AssetPackage::Default().Start({}).Detach();
    // Half a second between the taps lets each attempt fail before the next, so repeated failures
    // must not take anything either.
    for (int times = 0; times < 3; ++times) {
        Tap(Panel->BtnPlay());
        Pass(0.5);
    }
    EXPECT_TRUE(Log.Has("资源缺失"));
    EXPECT_TRUE(Jumps.empty());
    EXPECT_EQ(Held(SafePan), 2);
    EXPECT_EQ(Profile<PetProfile>()->QueryPetItemById(Corgi)->Energy, energy);

    Phone.ContentFolder = content;
    AssetPackage::Default().Start({}).Detach();
    Pass(1);
    // Messages about the failure lie on top and would catch the next tap, so they are closed one
    // by one until the start window is in front.
    while (Windows().GetTopWindow() != Window) {  // what has told of it
        PressBack();
        Pass(1);
    }
    // The same open window must work now: a failed start may not leave it blocked.
    Tap(Panel->BtnPlay());
    EXPECT_EQ(Jumps, std::vector<std::string>{"GameScene"});
}

TEST_F(LevelStart, TakesAHeart) {
    Start(21001004);
    // Set after the window has opened, so the hearts have to be checked at the press of play.
    EnergyManager::Instance().PlayerCurrentEnergy = 0;
    Tap(Panel->BtnPlay());
    EXPECT_TRUE(Jumps.empty());
}

TEST_F(LevelStart, LeadsBackToTheTownFromInsideALevel) {
    // Jumps isn't cleared between the rounds. The first adds nothing, as the player is already in
    // town, and the replay adds the one jump to MainTown.
    for (bool isReplay : {false, true}) {
        Start(21001004, LevelType::Normal, isReplay);
        Leave();
        EXPECT_EQ(Jumps.size(), isReplay ? 1 : 0);
    }
    EXPECT_EQ(Jumps, std::vector<std::string>{"MainTown"});
}

}  // namespace
}  // namespace Game
