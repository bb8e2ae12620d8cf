/*
 * Drives single foods on a pan, and the timers that count for them, through cooking, burning and
 * burnt. The device in these tests takes 6 seconds to cook and 10 more to burn, so most waits are
 * those sums plus a small margin. Food tests put a product on OnPan with a chosen state machine
 * and read its state, the pan's Story and the level's buffs. Timer tests build a timer from prefab
 * text and count without any food.
 */
#include "Game/Restaurant/RestaurantEntity/BurntFoodMessages.h"
#include "Tests/Game/Restaurant/RestaurantEntity/FoodWorld.h"

namespace Game {
namespace {

using enum ProductState;

class CookingTest : public FoodWorld {
protected:
    int BurntMessages = 0;
    // The listener lives as long as OnPan. Each call adds another one, so a burnt message after
    // two calls would be counted twice.
    void CountBurnt() {
        Messages().RegisterMessage(
            MessageKey::BaseProductEntity_Burnt, OnPan.Life(),
            [this](Handle<ProductHolder>, int count, Handle<SceneObject>) { BurntMessages += count; });
    }
};

TEST_F(CookingTest, FoodCooksCanBeServedAndBurnsWhenItIsLeft) {
    CountBurnt();
    auto food = Cook();
    EXPECT_EQ(food->CurrentState(), Cooking);
    EXPECT_FALSE(food->IsReadyToServe());
    // 5.8 seconds before the pause and 0.3 after it make 6.1, just past the cooking time. The 20
    // paused seconds must not count, or the food would be burnt already.
    Pass(5.8);
    Level->ChangeStatus(LevelStatus::Paused, true);
    Pass(20);
    EXPECT_EQ(food->CurrentState(), Cooking) << "the clock stands still with the level";
    Level->ChangeStatus(LevelStatus::Running, true);
    Pass(0.3);
    EXPECT_EQ(food->CurrentState(), Burning);
    EXPECT_TRUE(food->IsReadyToServe());
    Pass(10.1);
    EXPECT_TRUE(food->IsBurnt());
    EXPECT_EQ(OnPan->Story, "cooking burning burnt ");
    EXPECT_EQ(BurntMessages, 1);
    EXPECT_FALSE(food->FireTrigger(ProductBoosterUsedTrigger(EffectType::NoBurnt))) << "too late";
    EXPECT_EQ(Log.Count(LogLevel::Error), 0u);
}

TEST_F(CookingTest, BoostersSaveFoodFromBurning) {
    struct Case {
        float Strength;
        int Uses;
        const char* Fields;
        ProductState First, Second;
        size_t BuffsLeft;
    };
    // A single use saves the first food and is gone, so the second burns. A count of -1 is never
    // used up: it saves both and the buff remains. Food with IgnoreNoBurnt burns in either case
    // and spends nothing, so the buff with five uses is still there.
    for (const Case& c : {Case{1, 1, "", Cooked, Burnt, 0}, Case{1, 5, "IgnoreNoBurnt=yes", Burnt, Burnt, 1},
                          Case{-1, -1, "", Cooked, Cooked, 1}, Case{-1, -1, "IgnoreNoBurnt=yes", Burnt, Burnt, 1}}) {
        // Clears what the case before left behind, since the number of remaining buffs is
        // compared.
        Info->LevelBuffs.Reset();
        AddBuff(EffectType::NoBurnt, c.Strength, c.Uses);
        auto first = Cook("DefaultProductStateMachine", c.Fields);
        Pass(16.2);
        EXPECT_EQ(first->CurrentState(), c.First) << c.Uses << c.Fields;
        auto second = Cook("DefaultProductStateMachine", c.Fields);
        Pass(16.2);
        EXPECT_EQ(second->CurrentState(), c.Second) << c.Uses << c.Fields;
        EXPECT_EQ(Info->LevelBuffs.Entries.size(), c.BuffsLeft);
    }
}

TEST_F(CookingTest, ABoosterForTheWholeLevelSavesWhatBurnsAlready) {
    auto food = Cook();
    // One second into burning. The buff acts on food that is already there as soon as it is added,
    // with no time passing in between.
    Pass(7);
    AddBuff(EffectType::NoBurnt, -1);
    EXPECT_EQ(food->CurrentState(), Cooked);
}

TEST_F(CookingTest, SpeedDividesTheCountOnce) {
    AddBuff(EffectType::FlashPot, 50);
    auto food = Cook();
    // The buff of 50 is worked into the length of the count: 6 / 1.5 = 4 seconds. The flow rate
    // therefore stays 1, or the same speed would apply twice.
    EXPECT_FLOAT_EQ(food->CookingTimer->MaxTime(), 4);
    EXPECT_EQ(food->CookingTimer->FlowRate, 1);
    food->SpeedUp(2);
    EXPECT_EQ(food->CookingTimer->FlowRate, 2) << "only what changed since the count began";
    // Working out the speed again must give the same rate and not multiply it once more.
    food->UpdateProductWorkSpeed();
    EXPECT_EQ(food->CookingTimer->FlowRate, 2);
    // Four seconds at double rate take two.
    Pass(2.1);
    EXPECT_EQ(food->CurrentState(), Burning);
    food->SpeedUp(2);
    EXPECT_EQ(food->CookingTimer->FlowRate, 1) << "burning is never faster";
}

TEST_F(CookingTest, TheFullFlashPotFinishesFoodAtOnceForOneUseEach) {
    auto before = Cook();
    AddBuff(EffectType::FlashPot, 100, 2);
    // Food that was already cooking needs a moment to notice the buff, while food put on
    // afterwards is done within Cook itself. Each spends one of the two uses, and the second never
    // enters the cooking state, as the Story shows.
    Pass(0.04);
    EXPECT_EQ(before->CurrentState(), Burning) << "what was cooking already";
    auto after = Cook();
    EXPECT_EQ(after->CurrentState(), Burning);
    EXPECT_TRUE(Info->LevelBuffs.Entries.empty());
    EXPECT_EQ(OnPan->Story, "cooking burning burning ");
}

// Both machines stop after a step, but one goes on when an ingredient comes and the other when it
// is tapped. The wrong trigger is refused without losing the wait.
TEST_F(CookingTest, FoodOfSeveralStepsWaitsForWhatBeginsTheNext) {
    for (bool byTap : {false, true}) {
        auto food = Cook(byTap ? "SameIngredientMultipleStepProductStateMachine" : "MultipleStepProductStateMachine");
        auto machine = food->StateMachine.As<ProductStepMachine>();
        // One way of timing per step: a fixed 5 seconds, then an empty entry that falls back to an
        // equal share, 6 / 3 = 2, then the device's whole 6 seconds.
        machine->StepFixedWorkTimes = {{.StepFixedWorkTime = 5}, {}, {.UseRealConfigTime = true}};
        EXPECT_EQ(food->CookTime(), 5);
        Pass(6.1);
        ASSERT_EQ(food->CurrentState(), WaitNext);
        ProductIngredientTrigger came({Cheese});
        EXPECT_EQ(food->FireTrigger(came), !byTap);
        EXPECT_EQ(food->FireTrigger(ProductTappedTrigger()), byTap);
        // The cheese is recorded in both cases, even where it doesn't start the next step.
        EXPECT_EQ(machine->ingredients, std::vector{Cheese});
        EXPECT_EQ(food->CookTime(), 2) << "a third of the device's time";
        Pass(2.1);
        // Fires both triggers, so whichever this machine waits for starts the last step.
        food->FireTrigger(came);
        food->FireTrigger(ProductTappedTrigger());
        EXPECT_EQ(food->CookTime(), 6);
        Pass(6.1);
        EXPECT_EQ(food->CurrentState(), Burning);
    }
}

TEST_F(CookingTest, ASetOfIngredientsStartsTheFoodAgain) {
    auto food = Cook("MultipleAddedProductStateMachine");
    // The set needs two buns. One bun with meat isn't enough; two buns with meat are, so
    // duplicates count and extra ingredients do no harm.
    food->StateMachine.As<MultipleAddedProductStateMachine>()->StartWorkIngredientId = {{{Bun, Bun}}};
    Pass(6.1);
    EXPECT_FALSE(food->FireTrigger(ProductIngredientTrigger({Bun, Meat})));
    EXPECT_TRUE(food->FireTrigger(ProductIngredientTrigger({Bun, Meat, Bun})));
    EXPECT_EQ(food->CurrentState(), Cooking);
}

TEST_F(CookingTest, FinishedFoodTellsWhatIsPutOnIt) {
    auto food = Cook("BurningAppendProductStateMachine");
    auto machine = food->StateMachine.As<BurningAppendProductStateMachine>();
    int told = 0;
    machine->OnTransition.Add(machine.Life(), [&](const Value&) { ++told; });
    // The waits add up, so the three rounds meet the food in three different states. No round
    // changes the state, and each records its cheese, but OnTransition is raised only once.
    for (double seconds : {0.0, 6.1, 10.1}) {  // cooking, burning, burnt
        Pass(seconds);
        EXPECT_FALSE(food->FireTrigger(ProductIngredientTrigger({Cheese})));
    }
    EXPECT_EQ(told, 1);
    EXPECT_EQ(machine->ingredients.size(), 3u);
}

TEST_F(CookingTest, BurntFoodMayGoByItselfButNeverTakesAnotherPlateAlong) {
    for (bool isThrown : {false, true}) {
        auto addPlate = [&] { return SceneObject::Create("Plate", OnPan->Owner())->Add<ProductHolder>(); };
        OnPan->ProductHolder = addPlate();
        auto food = Cook("DefaultProductStateMachine", "DelayDestroyProduct=1.5 IgnoreBurntFail=yes");
        // Hangs the food on the plate, as the plate is what goes away with it.
        food->GetObject().SetParent(OnPan->ProductHolder->Owner(), KeepPlace::Local);
        CountBurnt();
        Pass(16.2);
        EXPECT_EQ(BurntMessages, 0);
        auto plate = OnPan->ProductHolder;
        // Swaps in a new plate before the delay of 1.5 seconds has run out. The late removal must
        // then touch neither the old plate nor the new one; without the swap the plate is
        // destroyed and both handles turn empty.
        if (isThrown) OnPan->ProductHolder = addPlate();
        Pass(1.6);
        EXPECT_EQ(static_cast<bool>(plate), isThrown);
        EXPECT_EQ(static_cast<bool>(OnPan->ProductHolder), isThrown);
    }
}

TEST_F(CookingTest, FoodThatComesFromAnotherPlaceCooksWhenItHasArrived) {
    auto there = SceneObject::Create("There")->Add<ProductContainer>();
    there->GetObject().SetPosition({5, 0});
    for (bool isMoving : {false, true}) {
        OnPan->ReservedTarget = isMoving ? there : nullptr;
        auto food = Cook("MultipleAddedProductStateMachine");
        // Set before cloning, so that the copy starts in Preparing when it is initialized.
        food->StateMachine->_initialState = Preparing;
        auto again = food->GetObject().Clone(OnPan->Owner())->Get<ProductCooking>();
        again->Initialize(OnPan);
        again->StateMachine.As<DefaultProductStateMachine>()->OnEnterPreparing.Add(again.Get(),
                                                                                   &ProductCooking::OnEnterPreparing);
        // With a reserved target the food is still on its way from the other place after 0.1
        // seconds and has arrived by 0.3, which starts the cooking. Without one it never moves and
        // keeps waiting.
        Pass(0.1);
        EXPECT_EQ(again->CurrentState(), Preparing);
        EXPECT_EQ(again->GetObject().Position().X > 0, isMoving);
        Pass(0.2);
        EXPECT_EQ(again->CurrentState(), isMoving ? Cooking : Preparing) << "what nothing moves waits";
        EXPECT_EQ(again->GetObject().Position(), Vec3());
    }
}

class TimerTest : public FoodWorld {
protected:
    template <class T>
    Handle<T> MakeTimer() {
        // The component's name comes from the type itself, so one prefab text serves both kinds of
        // timer. BurntNode and BurnBg share one object.
        return Make("object Timer\n    " + T::DescribeRecord().Name +
                    R"( BurntNode=./Burn BurnBg=./Burn WorkingLoadBar=./Work
    object Burn
        CanvasImage
    object Work
        CanvasImage
)")
            ->template Get<T>();
    }
};

TEST_F(TimerTest, CountsAsToldAndOnlyTheLastCountEnds) {
    auto timer = MakeTimer<CookerTimer>();
    std::string story;
    // Replaced by the next count before it ends, so its callback must never run.
    timer->StartCounting(CookerTimer::Type::Working, 1, [&] { story += "dropped"; });
    timer->StartCounting(CookerTimer::Type::Burning, 10, [&] {
        story += "a";
        // Starts a new count from inside the end of the old one. The timer must not clear this
        // fresh count while it finishes the first.
        timer->StartCounting(CookerTimer::Type::Working, 5, [&] { story += "b"; });
    });
    Pass(7.1);
    Vec3 warning = timer->BurntNode->LocalScale();
    EXPECT_GT(warning.X, 1);
    // Takes time back from the running count, here from 7.1 to 5.1 seconds.
    timer->RelieveLimit();
    EXPECT_NEAR(timer->CurTime(), 5.1, 0.05);
    timer->StopWorking = true;
    Pass(10);
    EXPECT_NEAR(timer->CurTime(), 5.1, 0.05) << "the device is off";
    timer->StopWorking = false;
    // The end is only reached on the next tick, hence the short Pass. Then the warning's scale is
    // back to 1 and the second count is running.
    timer->JumpCount();
    Pass(0.02);
    EXPECT_EQ(story, "a");
    EXPECT_TRUE(timer->IsWorking());
    EXPECT_EQ(timer->BurntNode->LocalScale(), Vec3(1, 1, 1));
    // Drops the running count together with its callback: 6 seconds would be enough for the 5 it
    // needed, yet no "b" is added.
    timer->Dispose();
    Pass(6);
    EXPECT_EQ(story, "a");
}

TEST_F(TimerTest, StagesAddUpToAFullRing) {
    auto timer = MakeTimer<MultistageCookerTimer>();
    auto feed = [&] { timer->StartStage(CookerTimer::Type::Working, Pan, Pan, 3, false); };
    // Each feed is worth a quarter of the ring. The wait is longer than the filling takes, which
    // shows that the bar holds its part until the next feed.
    for (float part : {0.25f, 0.5f, 0.75f}) {
        feed();
        Pass(5);
        EXPECT_NEAR(timer->WorkingLoadBar->FillAmount, part, 0.001f);
    }
    // The fourth quarter closes the ring, and the bar goes back to 0 for the next round.
    feed();
    Pass(4);
    EXPECT_EQ(timer->WorkingLoadBar->FillAmount, 0);
    // Two feeds in a row reach half the ring almost at once, although the buff has a strength of
    // 50 and not 100.
    AddBuff(EffectType::FlashPot, 50);
    feed();
    feed();
    Pass(0.02);
    EXPECT_NEAR(timer->WorkingLoadBar->FillAmount, 0.5f, 0.001f) << "with the flash pot it jumps";
}

}  // namespace
}  // namespace Game
