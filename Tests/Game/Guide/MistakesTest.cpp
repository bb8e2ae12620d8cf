#include <gtest/gtest.h>

#include "Game/Guide/Lessons.h"
#include "Tests/Game/Guide/Beginner.h"

namespace Game {
namespace {

// A player in the third level, who knows the way of the first hour but not what goes on top of what.
class Mistakes : public testing::Test, protected Beginner {
protected:
    Mistakes() {
        Guides().SetGuideStep(GuideManager::MaxForceGuideId);
        Enter(21001003);
        Pass(1);
    }
    Handle<ProductContainer> Place(const std::string& path) {
        return Level()->WorkTable->Find(path)->Get<ProductContainer>();
    }
    void TapOn(const std::string& path) {
        RunningGame::Tap(*Level()->WorkTable->Find(path));
        Pass(1.5);
    }
    // Does what the lesson asks, until it has gone.
    bool Follow() {
        return GoOn([] { return !Guides().IsInGuide(); });
    }
};

TEST_F(Mistakes, AreExplainedOnceByDoingItRight) {
    TapOn("Lettuce");
    ASSERT_EQ(Asks(), 3220130) << "nothing lies below it";
    EXPECT_TRUE(Follow());
    Pass(1);
    EXPECT_EQ(Place("BurgerBoard/Place1")->Ingredients(), Food{23000101}) << "the hand pointed at the buns";

    TapOn("Lettuce");
    ASSERT_EQ(Asks(), 3220131) << "the meat is missing";
    EXPECT_TRUE(Follow());

    TapOn("BurgerBoard/Place1");
    ASSERT_EQ(Asks(), 3220135) << "nobody orders a bun";
    EXPECT_TRUE(Follow());
    TapOn("BurgerBoard/Place1");
    EXPECT_FALSE(Guides().IsInGuide()) << "he knows";
}

TEST_F(Mistakes, APlateThatIsNotBoughtYetNeedsNoBun) {
    const auto board = Level()->WorkTable->Find("BurgerBoard")->Get<ContainerGroup>();
    for (int i = 0; i < 4 && !board->IsFull(); ++i) TapOn("Buns");
    TapOn("Lettuce");
    ASSERT_EQ(Asks(), 3220131) << "the meat is missing";
    EXPECT_TRUE(Follow());
    TapOn("Lettuce");
    EXPECT_FALSE(Guides().IsInGuide()) << "buns lie on every plate that he has";
}

TEST_F(Mistakes, NoHandPointsAtMeatThatTheGriddleCannotTake) {
    TapOn("Buns");
    for (int i = 0; i < 2; ++i) TapOn("Patties");
    ASSERT_TRUE(Level()->WorkTable->Find("Griddle")->Get<ContainerGroup>()->IsFull());
    TapOn("BurgerBoard/Place1");
    EXPECT_FALSE(Guides().IsInGuide());
}

// What was refused, tapped in its own kitchen while the hand would find no room, and when there is some.
TEST(MistakesOfAllKitchens, PointAtCratesOnlyWhileTheirDevicesHaveRoom) {
    std::vector<GuideEntry> mistakes;
    {
        Beginner reader;
        std::ranges::copy_if(Config<GuideConfig>().AllEntries(), std::back_inserter(mistakes), [](const auto& lesson) {
            return lesson.TriggerType == TriggerGuideType::CookingStepError;
        });
    }
    int lessons = 0;
    for (const GuideEntry& lesson : mistakes) {
        SCOPED_TRACE(lesson.Id);
        Beginner player;
        Guides().SetGuideStep(GuideManager::MaxForceGuideId);
        const int refused = std::stoi(lesson.TriggerParam[0]), region = refused / 100 % 10'000;
        player.Enter(Config<LevelConfig>().GetMaxLevelIdByRegion(region));
        player.Pass(2);
        Handle<SceneObject> target = SceneObject::FindActive(lesson.HighLights[0].TargetPath);
        ASSERT_TRUE(target);
        auto crate = target->Get<IngredientContainer>();
        auto device = crate ? crate->_target.As<ContainerGroup>() : nullptr;
        auto tapped = Beginner::BoxOf(refused);
        auto refusing = tapped ? tapped->_target.As<ContainerGroup>() : nullptr;
        const bool isRefusedByTap = refusing && std::to_string(refusing->LinkedId()) == lesson.TriggerParam.back();
        if (!device || !isRefusedByTap || device == refusing) continue;  // there it is about their own room
        for (const auto& place : refusing->ProductContainers)
            if (place->IsActiveAndEnabled() && !lesson.ExtendParam.empty())
                place->ForceReceivedIngredients(lesson.ExtendIds());
        for (const auto& place : device->ProductContainers)
            if (place->IsActiveAndEnabled()) place->ForceReceivedIngredients(crate->_ingredients);
        player.RunningGame::Tap(*tapped->Owner());
        player.Pass(0.5);
        EXPECT_FALSE(Guides().IsInGuide()) << "all of " << device->Name() << " is in use";
        for (const auto& place : device->ProductContainers) place->RemoveProduct();
        player.RunningGame::Tap(*tapped->Owner());
        player.Pass(0.5);
        EXPECT_TRUE(Guides().IsInGuide());
        ++lessons;
    }
    EXPECT_GE(lessons, 5);
}

// Feasts open before the noodle house, which teaches it.
TEST(Feasts, ExplainTheFireToWhoeverCooksWithoutOne) {
    constexpr int NoodleFeast = 21902001;
    Beginner player;
    Guides().SetGuideStep(GuideManager::MaxForceGuideId);
    player.Enter(NoodleFeast, LevelType::Activity);
    player.Pass(3);
    auto tap = [&](const char* crate) {
        player.RunningGame::Tap(*player.Level()->WorkTable->Find(crate));
        player.Pass(1);
    };
    tap("ClearBroth");
    tap("Noodles");
    ASSERT_TRUE(Guides().IsInGuide());
    EXPECT_TRUE(player.GoOn([] { return !Guides().IsInGuide(); }));
    auto stove = player.Level()->WorkTable->Find("Stove/Place1")->Get<FireWoodProductContainer>();
    EXPECT_TRUE(stove->IsFireBurning()) << "the hand pointed at the wood";
}

TEST_F(Mistakes, BurntFoodIsThrownAwayWithTwoTaps) {
    TapOn("Patties");
    for (int i = 0; i < 100 && !Guides().IsInGuide(); ++i) Pass(1);
    Pass(1.5);
    ASSERT_EQ(Asks(), 3220136);
    ASSERT_TRUE(Place("Griddle/Place1")->IsBurnt());
    Vec2 finger;
    Asks(&finger);
    RunningGame::Tap(finger);
    Pass(1);
    EXPECT_TRUE(Guides().IsInGuide()) << "one is not enough";
    RunningGame::Tap(finger);
    Pass(1);
    EXPECT_FALSE(Guides().IsInGuide()) << "a slow second one is";
    EXPECT_TRUE(Place("Griddle/Place1")->IsEmpty());
}

TEST(NewDevices, AreExplainedUntilTheFirstGuestIsServed) {
    for (int level : {21001002, 21001004, 21001007, 21002001, 21002002, 21002004, 21002006}) {
        Beginner player;
        Guides().SetGuideStep(GuideManager::MaxForceGuideId);
        player.Enter(level);
        for (int i = 0; i < 300 && !Guides().IsInGuide(); ++i) Frame::Step(Beginner::Step);
        EXPECT_TRUE(player.GoOn([] { return !Guides().IsInGuide(); })) << level;
        player.Pass(3);
        EXPECT_EQ(player.Level()->LevelStatistics->CurDishCount, 1) << level;
    }
}

TEST(NewDevices, TeachNothingMoreWhenTheLevelIsLostBetweenTwoSteps) {
    constexpr int Waits = 3220111;  // for the coffee
    Beginner player;
    Guides().SetGuideStep(GuideManager::MaxForceGuideId);
    player.Enter(21001002);
    auto isWaiting = [] { return Guides().CurrentEntry() && Guides().CurrentEntry()->Id == Waits; };
    Guides().Complete(Lessons::MoreTime, false);
    ASSERT_TRUE(player.GoOn(isWaiting));
    ASSERT_TRUE(player.Level()->IsRunning());
    player.Level()->EndWith(LevelResult::TimeOverFail);
    for (int i = 0; i < 40; ++i) {
        if (Vec2 place; player.Asks(&place)) player.RunningGame::Tap(place);
        player.Pass(0.5);
        ASSERT_FALSE(player.Level()->IsRunning()) << i;
    }
    EXPECT_TRUE(Windows().IsShowingWindow("GameFailReasonWindow"));
    EXPECT_FALSE(Guides().CheckGuideComplete(3220110)) << "it comes again";
}

// Whatever goes wrong with a lesson, the player is free again and it counts as not seen.
TEST_F(Mistakes, ALessonThatCannotBeShownLetsThePlayerGo) {
    GuideEntry atHome;
    atHome.Id = 3220999;
    atHome.TriggerType = TriggerGuideType::EnterHome;
    atHome.NeedSave = true;
    for (const char* target : {"", "Nowhere"}) {
        atHome.HighLights = {{.TargetPath = target}};
        Task<Handle<GuideView>> opening = Windows().Open<GuideView>();
        while (!opening.IsDone()) Frame::Step(Step);
        bool isOver = false;
        Guides().ShowNext(atHome);
        Windows().FindUIView<GuideView>()->JumpGuide(atHome, [&] { isOver = true; }, {});
        Pass(1);
        EXPECT_TRUE(isOver);
        EXPECT_FALSE(Guides().IsInGuide());
        EXPECT_FALSE(Guides().CheckGuideComplete(atHome.Id));
        EXPECT_TRUE(UITouchController::IsEnabled());
        EXPECT_FALSE(Windows().FindUIView<GuideView>());
    }
}

TEST_F(Mistakes, ALessonThatIsSkippedWhileItPreparesLeavesNothingBehind) {
    Guides().CheckGuideTrigger<TriggerGuideType::EnterGameScene>(21001002);
    while (!Windows().FindUIView<GuideView>()) Frame::Step(Step);
    EXPECT_FALSE(UITouchController::IsEnabled()) << "its guest is on his way";
    Windows().FindUIView<GuideView>()->SkipGuide();
    Pass(0.1);
    EXPECT_TRUE(UITouchController::IsEnabled());
    Pass(8);
    EXPECT_FALSE(Guides().IsInGuide());
    EXPECT_FALSE(Windows().FindUIView<GuideView>());
    EXPECT_TRUE(Level()->IsRunning());
    EXPECT_TRUE(Guides().CheckGuideComplete(3220110));
}

}  // namespace
}  // namespace Game
