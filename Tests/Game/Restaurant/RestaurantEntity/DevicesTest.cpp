/*
 * Tries special devices one at a time in the small kitchen of KitchenWorld. A test usually swaps
 * its device in for a plain place or box with ReplacePlace or Replace, then taps, lets time pass
 * and compares food, eaten dishes and the animation that plays. Times are chosen just beyond a
 * limit, such as 6.1 seconds for a pan that cooks for 6, and animations made by Dress last one
 * second. State carries on from step to step within a test, so the order of taps and waits
 * matters.
 */
#include "Game/Restaurant/RestaurantEntity/ChargingProductContainer.h"
#include "Game/Restaurant/RestaurantEntity/ControllableProductContainer.h"
#include "Game/Restaurant/RestaurantEntity/DeviceTrigger.h"
#include "Game/Restaurant/RestaurantEntity/EnergyStorageContainer.h"
#include "Game/Restaurant/RestaurantEntity/FireWoodProductContainer.h"
#include "Game/Restaurant/RestaurantEntity/MoveAbledSources.h"
#include "Game/Restaurant/RestaurantEntity/MultipleChoiceContainer.h"
#include "Game/Restaurant/RestaurantEntity/MultipleTouchContainer.h"
#include "Tests/Game/Restaurant/RestaurantEntity/KitchenWorld.h"

namespace Game {
namespace {

using Ids = std::vector<int>;

class DevicesTest : public KitchenWorld {
protected:
    // The counter is held by reference and must still exist whenever the event fires.
    static void Count(EventBinding& event, const Handle<SceneObject>& owner, int& number) {
        event.Add(owner.Life(), [&number](const Value&) { ++number; });
    }
    bool IsReady(const std::string& path) { return At(path)->IsReadyToServe(); }
};

// With ProgressLimit at 2, the tap on raw meat uses up one step and the tap that serves uses up
// the other. The gauge goes idle0, work1, idle1, work2, idle2, where a work animation gives way to
// its idle after its second. The tap on the empty pot before that moves nothing.
TEST_F(DevicesTest, AfterItsServingsADeviceWantsToBeCharged) {
    int empty = 0, charged = 0;
    auto pot = ReplacePlace<ChargingProductContainer>("Pan/Place1", [](ChargingProductContainer& place) {
        place.ProgressTipsSkeleton = Dress("idle0 work1 idle1 work2 idle2");
        place.ProgressLimit = 2;
        place.ChargingID = Cheese;
    });
    // The meat box as source is what lets the pot hold meat again at the end without a tap on that
    // box.
    pot->TargetContainers = {pot};
    pot->_source = Box("Meat");
    Count(pot->EnergyDepletionResponse, Root, empty);
    Count(pot->ChargingResponse, Root, charged);
    auto gauge = [&] { return pot->ProgressTipsSkeleton->PlayingAnimation(); };

    EXPECT_EQ(gauge(), "idle0");
    EXPECT_FALSE(Tap("Pan/Place1"));
    EXPECT_EQ(pot->WorkProgress(), 0) << "nothing to serve";
    Tap("Meat");
    EXPECT_FALSE(Tap("Pan/Place1")) << "raw, but it counts";
    EXPECT_EQ(gauge(), "work1");
    Pass(6.1);
    EXPECT_EQ(gauge(), "idle1");
    Put("Counter/Place1", {Bun});
    EXPECT_TRUE(Tap("Pan/Place1"));
    Pass(1.1);
    EXPECT_EQ(gauge(), "idle2");
    EXPECT_EQ(empty, 1);

    EXPECT_FALSE(pot->CanAccept(Box("Meat")));
    EXPECT_FALSE(pot->RequestToServe());
    // From here the cheese box supplies ChargingID. While the work container still holds a bun,
    // the tap leaves the charging event unfired, although the progress already reads 0. Once
    // Counter/Place2 is empty, the same tap fires it.
    Box("Cheese")->_target = pot;
    Put("Counter/Place2", {Bun});
    pot->WorkContainer = {At("Counter/Place2")};
    EXPECT_FALSE(Tap("Cheese")) << "the box keeps what charges";
    EXPECT_EQ(pot->WorkProgress(), 0);
    EXPECT_EQ(charged, 0);
    At("Counter/Place2")->RemoveProduct();
    Tap("Cheese");
    EXPECT_EQ(charged, 1);
    Pass(0.1);
    EXPECT_EQ(pot->Ingredients(), Ids{Meat}) << "it filled itself";
}

// Only time with the switch on adds up: 7 seconds off give nothing, 3 on, 9 off, then 3.1 on. That
// makes 6.1 seconds, just past the 6 the meat needs.
TEST_F(DevicesTest, FoodCooksOnlyWhileTheSwitchIsOn) {
    auto pan = ReplacePlace<ControllableProductContainer>("Pan/Place1", [](ControllableProductContainer& place) {
        place.DeviceWorkSkeletonList = {Dress("on on_idle off off_idle")};
    });
    auto button = Root->Add<ControllableTrigger>();
    button->ControllableProductContainerList = {pan};
    auto fire = [&] { return pan->DeviceWorkSkeletonList[0]->PlayingAnimation(); };

    EXPECT_EQ(fire(), "on_idle");
    EXPECT_TRUE(button->OnSingleTapped());
    EXPECT_FALSE(button->OnDoubleTapped());
    EXPECT_EQ(fire(), "off");
    Pass(1.1);
    EXPECT_EQ(fire(), "off_idle");
    Tap("Meat");
    Pass(7);
    EXPECT_FALSE(IsReady("Pan/Place1"));
    button->OnSingleTapped();
    EXPECT_EQ(fire(), "on");
    Pass(3);
    button->OnSingleTapped();
    Pass(9);
    EXPECT_FALSE(IsReady("Pan/Place1"));
    button->OnSingleTapped();
    Pass(3.1);
    EXPECT_TRUE(IsReady("Pan/Place1"));
}

// Two feeds go into one product here. The first runs work1 to done1, the second leads on to work6,
// and only when that has ended does the meat join the bun on the counter. While a feed or the
// finish runs, neither pot takes another.
TEST_F(DevicesTest, SeveralFeedsMakeOneProduct) {
    auto make = [&](const std::string& path) {
        return ReplacePlace<EnergyStorageContainer>(path, [&](EnergyStorageContainer& place) {
            place.UseSprite = true;
            place.CookAnimation = Dress("idle work1 done1 work2 done2 work6");
            place.MultistageCookerTimer = SceneObject::Create("Timer")->Add<MultistageCookerTimer>();
        });
    };
    auto first = make("Pan/Place1"), second = make("Pan/Place2");
    auto playing = [&] { return first->CookAnimation->PlayingAnimation(); };
    Put("Counter/Place1", {Bun});
    EXPECT_EQ(playing(), "idle");
    EXPECT_TRUE(first->OnServed(Box("Meat"), false));
    EXPECT_EQ(playing(), "work1");
    EXPECT_FALSE(first->OnServed(Box("Meat"), false));
    EXPECT_FALSE(second->OnServed(Box("Meat"), false)) << "one feed at a time in the whole kitchen";
    Pass(1.1);
    EXPECT_EQ(playing(), "done1");
    EXPECT_TRUE(first->OnServed(Box("Meat"), false));
    Pass(1.1);
    EXPECT_EQ(playing(), "work6");
    EXPECT_FALSE(second->OnServed(Box("Meat"), false));
    EXPECT_EQ(On("Counter/Place1"), Ids{Bun});
    Pass(1);
    EXPECT_EQ(playing(), "idle");
    EXPECT_EQ(On("Counter/Place1"), (Ids{Bun, Meat}));
    EXPECT_TRUE(first->IsEmpty());

    // Under this buff a feed ends within 0.04 seconds and goes to done1 without showing work1.
    AddBuff(EffectType::FlashPot, 50);
    EXPECT_TRUE(first->OnServed(Box("Meat"), false));
    EXPECT_EQ(playing(), "idle");
    Pass(0.04);
    EXPECT_EQ(playing(), "done1");

    // Without the buff a feed takes its time again, so the first pot is still busy when the second
    // asks. Its end in the middle of a feed must free the others.
    Info->LevelBuffs.Reset();
    EXPECT_TRUE(first->OnServed(Box("Meat"), false));
    EXPECT_FALSE(second->OnServed(Box("Meat"), false));
    first->GetObject().DestroyNow();
    EXPECT_TRUE(second->OnServed(Box("Meat"), false)) << "who left in the middle blocks nobody";
}

// The wood burns for 4 seconds, its CookTime. Fire lasts through 3 seconds, a pause of 5 that
// doesn't count, and goes out within the next 1.1. The meat has then cooked for about 4 of its 6
// seconds, and 5 more without fire add nothing.
TEST_F(DevicesTest, FoodCooksWhileItsFireBurns) {
    constexpr int Wood = 22000103;
    Use<DeviceConfig>(R"(
        22000101 Region=1 MaxLevel=3 DishGroup=25001001 CookTime=6 OverCook=10 Portions=2
        22000103 Region=1 MaxLevel=3 CookTime=4 OverCook=0 Portions=1)");
    auto stove = ReplacePlace<FireWoodProductContainer>("Pan/Place1", [](FireWoodProductContainer& place) {
        place.TipsSkeleton = Dress("idle work");
        place.FireSkeleton = Dress("step1 step2");
        place.TimeCtrDeviceId = Wood;
    });
    // The cheese box now hands out wood, aimed straight at the stove instead of the counter.
    Box("Cheese")->_ingredients = {Wood};
    Box("Cheese")->_target = stove;
    Tap("Meat");
    Pass(7);
    EXPECT_FALSE(IsReady("Pan/Place1"));
    EXPECT_FALSE(Tap("Cheese")) << "the wood stays in its box";
    EXPECT_TRUE(stove->IsFireBurning());
    EXPECT_EQ(stove->FireSkeleton->PlayingAnimation(), "step2");
    Pass(3);
    Level->ChangeStatus(LevelStatus::Paused, true);
    Pass(5);
    EXPECT_TRUE(stove->IsFireBurning());
    Level->ChangeStatus(LevelStatus::Running, true);
    Pass(1.1);
    EXPECT_FALSE(stove->IsFireBurning());
    EXPECT_EQ(stove->FireSkeleton->PlayingAnimation(), "step1");
    Pass(5);
    EXPECT_FALSE(IsReady("Pan/Place1"));
    // Wood added after 1.5 seconds makes the fire last until 5.5, so it still burns at 5, where
    // the first load alone would have ended at 4. The meat now has about 9 seconds of heat: past
    // 6, and short of the 16 at which it burns.
    Tap("Cheese");
    Pass(1.5);
    Tap("Cheese");
    Pass(3.5);
    EXPECT_TRUE(stove->IsFireBurning()) << "more wood begins the time anew";
    EXPECT_TRUE(IsReady("Pan/Place1"));
}

// PrevTouchNum is 2 and FixedAmount is 3, so a filling takes five taps: two that serve nobody,
// then three that serve a portion each. Guests want four burgers, so the bowl runs out before
// their wishes do.
TEST_F(DevicesTest, SomeTapsPrepareAndEachFurtherOneServesAPortion) {
    std::string touched;
    auto bowl = ReplacePlace<MultipleTouchContainer>("Pan/Place1", [](MultipleTouchContainer& place) {
        place.UseSprite = true;
        place.IsFixedAmount = true;
        place.FixedAmount = 3;
        place.PrevTouchNum = 2;
        place.SkeletonAnim = Dress("idle done");
        place.TouchEvents.resize(5);
    });
    // The events sit in the bowl's own vector, which must have its final size before anything
    // subscribes to them. A digit per event records which number the bowl passed on.
    for (TouchEvent& event : bowl->TouchEvents)
        event.TouchAction.Add(bowl.Life(), [&](const Value& tap) { touched += std::to_string(tap.Or(-1)); });
    bowl->_targets = {Diners};
    Diners->Wanted = {Burger, Burger, Burger, Burger};
    EXPECT_FALSE(Tap("Pan/Place1"));
    // The meat box gives bun and meat in one go, which together are a Burger, and the pan is told
    // to accept that pair.
    bowl->Intake.NeedCheckMakeAnyDish = false;
    Device("Pan")->_acceptIngredients = {{Bun, Meat}};
    Box("Meat")->_ingredients = {Bun, Meat};
    Tap("Meat");
    EXPECT_EQ(bowl->PortionsLeft(), 3);
    for (size_t eaten : {0, 0, 1, 2, 3}) {
        EXPECT_FALSE(TapTwice("Pan/Place1")) << "there are taps to come";
        EXPECT_TRUE(Tap("Pan/Place1"));
        EXPECT_EQ(Diners->Eaten.size(), eaten);
    }
    EXPECT_EQ(touched, "0123");
    EXPECT_TRUE(bowl->IsEmpty());
    EXPECT_EQ(bowl->SkeletonAnim->PlayingAnimation(), "idle");

    Tap("Meat");
    // With no touch events left, a double tap is taken at once, where it was refused before each
    // tap above. It empties the bowl without feeding anyone.
    bowl->TouchEvents.clear();
    EXPECT_TRUE(TapTwice("Pan/Place1"));
    EXPECT_EQ(bowl->PortionsLeft(), 0) << "they went into the bin with the plate";
}

// Puts a machine in place of the meat box that moves the pan's two places under itself while it
// fills them.
class CupsTest : public DevicesTest {
protected:
    Handle<SceneObject> cup(int number) { return Root->Find("Pan/Place" + std::to_string(number)); }
    // Members are set up in the order they are declared, so the cups' home positions are read
    // before the machine exists and can move them. Root is ready by then, as the base constructor
    // has run.
    const Vec3 under{5, 5}, first = cup(1)->Position(), second = cup(2)->Position();
    Handle<MoveAbledContainer> machine =
        Replace<MoveAbledContainer, IngredientContainer>("Meat", [&](MoveAbledContainer& box) {
            box._ingredients = {Meat};
            box._target = Device("Pan");
            box._linkId = Pan;
            box._movedTrans = {cup(1), cup(2)};
            box._targetPos = SceneObject::Create("Under");
            box._targetPos->SetPosition(under);
            box.WorkAni = {Dress("idle1 work1")};
        });
};

// The first cup holds cooked meat after 6.5 seconds, so the next tap fills the second, and that
// one alone travels.
TEST_F(CupsTest, AFullOneStaysWhereGuestsGetItFrom) {
    Tap("Meat");
    Pass(6.5);
    machine->ProductStateChange(cup(1));
    EXPECT_EQ(cup(1)->Position(), first);
    Tap("Meat");
    Pass(0.5);
    EXPECT_EQ(cup(1)->Position(), first);
    EXPECT_EQ(cup(2)->Position(), under);
}

// A cup keeps its turn for half the cook time, 3 of 6 seconds. After 0.5 and 2.4 seconds the first
// is still under the machine at 2.9. Another 0.5 makes 3.4, and the two have changed places. The
// pause in between must not count.
TEST_F(CupsTest, GoUnderTheMachineOneAfterTheOther) {
    Tap("Meat");
    Tap("Meat");
    Pass(0.5);
    EXPECT_EQ(cup(1)->Position(), under);
    EXPECT_EQ(cup(2)->Position(), second);
    EXPECT_EQ(machine->WorkAni[0]->PlayingAnimation(), "work1");
    Level->ChangeStatus(LevelStatus::Paused, true);
    Pass(5);
    EXPECT_EQ(cup(1)->Position(), under) << "a pause stops the machine";
    Level->ChangeStatus(LevelStatus::Running, true);
    Pass(2.4);
    EXPECT_EQ(cup(1)->Position(), under);
    Pass(0.5);
    EXPECT_EQ(cup(1)->Position(), first);
    EXPECT_EQ(cup(2)->Position(), under) << "half of the cook time later";

    // The number counts from 0, so 1 means cup(2).
    machine->OneCupReturn(1);
    Pass(0.2);
    EXPECT_EQ(cup(2)->Position(), second);
    EXPECT_EQ(machine->WorkAni[0]->PlayingAnimation(), "idle1");

    // Only the second place is emptied, so the tap can fill nothing else, and its cup goes without
    // a turn of the first.
    At("Pan/Place2")->RemoveProduct();
    Tap("Meat");
    Pass(0.3);
    EXPECT_EQ(cup(2)->Position(), under) << "the second round waits for nobody";

    // With the buff at 100 the tap alone puts the second cup back home; no time passes before the
    // check.
    AddBuff(EffectType::FlashPot, 100);
    At("Pan/Place1")->RemoveProduct();
    Tap("Meat");
    EXPECT_EQ(cup(2)->Position(), second);
}

// ProductStateChange is called by hand, first after 1.4 seconds and then after 6.4. The first call
// finds raw meat and must change nothing, the second finds it past its 6 seconds and sends the
// tool home at once.
TEST_F(DevicesTest, AToolStaysWithItsFoodUntilThatIsReady) {
    auto pan = Root->Find("Pan/Place1");
    auto ladle = Replace<MoveAbledIngredient, IngredientContainer>("Meat", [&](MoveAbledIngredient& box) {
        box._ingredients = {Meat};
        box._target = Device("Pan");
        box._linkId = Pan;
        box._containers = {pan};
        box._skeletonAnim = Dress("start1 loop1 idle1");
        // The tool that travels is the skeleton's own object, so (3, 3) is the home it has to
        // return to.
        box._movedTrans = box._skeletonAnim->Owner();
        box._movedTrans->SetPosition({3, 3});
        box._offset = {0, 1};
    });
    Tap("Meat");
    EXPECT_EQ(ladle->_skeletonAnim->PlayingAnimation(), "start1");
    Pass(1.4);
    EXPECT_EQ(ladle->_movedTrans->Position(), pan->Position() + ladle->_offset);
    EXPECT_EQ(ladle->_skeletonAnim->PlayingAnimation(), "loop1");
    ladle->ProductStateChange(pan);
    EXPECT_EQ(ladle->_skeletonAnim->PlayingAnimation(), "loop1") << "still raw";
    Pass(5);
    ladle->ProductStateChange(pan);
    EXPECT_EQ(ladle->_skeletonAnim->PlayingAnimation(), "idle1");
    EXPECT_EQ(ladle->_movedTrans->Position(), Vec3(3, 3));
}

// Choices are numbered from 1, so OnSelect(1) takes cheese, the first of SelectItems. The buns
// refuse to go without a choice, because they need extra ingredients.
TEST_F(DevicesTest, WhatWasChosenGoesAlongWithTheOtherBox) {
    auto choice = Root->Add<MultipleChoiceContainer>();
    auto marked = SceneObject::Create("Marked"), plain = SceneObject::Create("Plain");
    choice->SelectItems = {Box("Cheese"), Box("Meat")};
    choice->MultipleChoiceStates = {{marked, plain}};
    Box("Buns")->NeedExteraIngredients = true;
    // The choice must be handed to the box before the tap, since the tap uses what the box has
    // been given.
    auto tapBuns = [&] {
        choice->GetSelectIngredients(Box("Buns")->Owner());
        return Tap("Buns");
    };
    EXPECT_FALSE(tapBuns());
    choice->OnSelect(1);
    EXPECT_TRUE(marked->IsActive() && !plain->IsActive());
    // An inactive box counts as locked: choosing it is logged and leaves the cheese chosen.
    Box("Meat")->GetObject().SetActive(false);
    choice->OnSelect(2);
    EXPECT_TRUE(Log.Has("点击了未解锁的食材！"));
    EXPECT_TRUE(tapBuns());
    EXPECT_EQ(On("Counter/Place1"), (Ids{Bun, Cheese})) << "the choice before still counts";
    choice->ResetSelect();
    EXPECT_TRUE(!marked->IsActive() && plain->IsActive());
    EXPECT_FALSE(tapBuns());
}

// The pan comes first but is empty, so the lever falls through to the counter group. With
// SingleTrigger a pull serves one place, so two plain buns take two pulls.
TEST_F(DevicesTest, ALeverServesTheFirstGroupThatHasSomething) {
    auto lever = Root->Add<DeviceTrigger>();
    lever->ProductContainers = {{{At("Pan/Place1")}}, {{At("Counter/Place1"), At("Counter/Place2")}}};
    Diners->Wanted = {PlainBun, PlainBun, CheeseBun};
    EXPECT_FALSE(lever->OnSingleTapped());
    Put("Counter/Place1", {Bun});
    Put("Counter/Place2", {Bun});
    lever->SingleTrigger = true;
    EXPECT_TRUE(lever->OnSingleTapped());
    EXPECT_EQ(Diners->Eaten, Ids{PlainBun});
    EXPECT_TRUE(lever->OnSingleTapped());
    Put("Counter/Place1", {Bun});
    Put("Counter/Place2", {Bun, Cheese});
    Diners->Wanted = {PlainBun, CheeseBun};
    // Both dishes are wanted now and SingleTrigger is off, so only the demand for cheese can hold
    // the plain bun back.
    lever->EssentialIngredients = {Cheese};
    lever->SingleTrigger = false;
    EXPECT_TRUE(lever->OnSingleTapped());
    EXPECT_EQ(Diners->Wanted, Ids{PlainBun});
}

}  // namespace
}  // namespace Game
