/*
 * Food is followed from the ingredient boxes over the pan and the counter to a guest or the bin,
 * with a look at who may refuse it on the way. Put lays food down directly, while Tap and TapTwice
 * go through the touches a player would make; Pass lets it cook, and On reads what lies on a
 * place. Settings are changed right on the boxes, devices and places, and they stay changed until
 * the test ends. Tests that run several cases on the same places therefore empty them in between.
 */
#include "Engine/Core/Random.h"
#include "Game/Restaurant/Customer/SpecialCustomerMessages.h"
#include "Game/Restaurant/RestaurantEntity/Base/TargetGroups.h"
#include "Game/Restaurant/RestaurantEntity/Base/Trash.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductTransition.h"
#include "Tests/Game/Restaurant/RestaurantEntity/KitchenWorld.h"

namespace Game {
namespace {

using Ids = std::vector<int>;
class PlacesTest : public KitchenWorld {};

TEST_F(PlacesTest, FoodGoesFromItsBoxOverThePanAndThePlateToAGuest) {
    EXPECT_FALSE(Tap("Cheese")) << "it needs a bun below it";
    EXPECT_TRUE(Tap("Buns"));
    EXPECT_TRUE(Tap("Meat"));
    EXPECT_FALSE(Tap("Pan/Place1")) << "it is raw";
    EXPECT_EQ(On("Pan/Place1"), Ids{Meat});
    // This is long enough for the meat to be cooked and short enough that it can still be served.
    Pass(6.1);
    EXPECT_TRUE(Tap("Pan/Place1"));
    EXPECT_TRUE(At("Pan/Place1")->IsEmpty());
    EXPECT_EQ(On("Counter/Place1"), (Ids{Bun, Meat}));

    EXPECT_FALSE(Tap("Counter/Place1")) << "nobody wants it";
    Diners->Wanted = {Burger};
    // Bun and meat together are the dish Burger, so the guest's wish is compared with the finished
    // dish and not with single ingredients.
    EXPECT_TRUE(Tap("Counter/Place1"));
    EXPECT_EQ(Diners->Eaten, Ids{Burger});
    EXPECT_TRUE(At("Counter/Place1")->IsEmpty());
    Pass(0.02);
    EXPECT_FALSE(Root->GetInChildren<ProductHolder>()) << "the plates went with the food";
}

TEST_F(PlacesTest, APlaceTakesOnlyWhatCanBecomeADishInAnAllowedOrder) {
    // The defaults mean no restriction: any order that leads to a dish, any number of ingredients
    // below and no required one.
    struct Case {
        Ids Here, Offered;
        bool IsTaken;
        std::vector<Ids> Orders = {};
        int Count = 0;
        Ids Linked = {};
    };
    // With this order cheese can't follow the bun directly, but meat and cheese offered together
    // can, since they continue the sequence without a gap.
    const std::vector<Ids> orders{{Bun, Meat, Cheese}};
    for (const Case& c : {
             Case{{}, {Bun}, true},
             Case{{}, {Meat}, false},
             Case{{Bun}, {Meat}, true},
             Case{{Bun}, {Bun}, false},
             Case{{}, {Bun, Cheese}, true},
             Case{{}, {}, false},
             Case{{Bun}, {Meat}, true, orders},
             Case{{Bun}, {Cheese}, false, orders},
             Case{{Bun}, {Meat, Cheese}, true, orders},
             Case{{Bun}, {Meat}, false, {}, 2},
             Case{{Bun, Meat}, {Cheese}, true, {}, 2},
             Case{{Bun}, {Meat}, false, {}, 0, {Cheese}},
             Case{{Bun, Cheese}, {Meat}, true, {}, 0, {Cheese}},
         }) {
        // All settings are written for each case, including the defaults, so no restriction is
        // carried over from the case before.
        Device("Counter")->_acceptIngredients = c.Orders;
        Put("Counter/Place1", c.Here);
        Box("Buns")->_ingredients = c.Offered;
        // A count of 2 refuses a place with only a bun and accepts one with bun and meat.
        Box("Buns")->TargetsCount = c.Count;
        // With cheese linked, meat is taken only where cheese already lies.
        Box("Buns")->_linkedTargets = c.Linked;
        EXPECT_EQ(At("Counter/Place1")->OnServed(Box("Buns"), false), c.IsTaken)
            << "case " << testing::PrintToString(c.Here) << " + " << testing::PrintToString(c.Offered);
        At("Counter/Place1")->RemoveProduct();
    }
    Use<DishConfig>("24000101 DishGroup=25001001 Ingredients=23000101");
    Device("Counter")->_acceptIngredients = {};
    Put("Counter/Place1", {Bun});
    Box("Buns")->_ingredients = {Meat};
    // The last case has left cheese here, which would refuse the meat for the wrong reason.
    Box("Buns")->_linkedTargets = {};
    EXPECT_FALSE(Tap("Buns")) << "no dish of this table has meat";
    // Without this check the place takes food that leads to no dish.
    At("Counter/Place1")->Intake.NeedCheckMakeAnyDish = false;
    EXPECT_TRUE(Tap("Buns"));
}

TEST_F(PlacesTest, OfTwoExclusivePlacesOneStaysEmpty) {
    At("Counter/Place1")->Intake.MutexTarget = At("Counter/Place2");
    Put("Counter/Place2", {Bun});
    EXPECT_FALSE(At("Counter/Place1")->OnServed(Box("Buns"), false));
    // Food coming from the partner itself is welcome, because the move empties the other place.
    EXPECT_TRUE(At("Counter/Place1")->CanAccept(At("Counter/Place2")));
    At("Counter/Place2")->RemoveProduct();
    EXPECT_TRUE(At("Counter/Place1")->OnServed(Box("Buns"), false));
}

TEST_F(PlacesTest, WhatCannotStoreFoodKeepsAPlaceFreeForIt) {
    // Such a device accepts food only if a place can take the result later, and it reserves that
    // place at once.
    Device("Pan")->_noStorage = true;
    EXPECT_FALSE(Tap("Meat")) << "no bun waits for it";
    Tap("Buns");
    EXPECT_TRUE(Tap("Meat"));
    EXPECT_TRUE(At("Counter/Place1")->IsReserved());
    EXPECT_FALSE(Tap("Cheese")) << "the bun is promised";
    // The second counter place is empty, and meat can't lie there without a bun.
    EXPECT_FALSE(Tap("Meat")) << "and there is no other";
    Diners->Wanted = {PlainBun};
    EXPECT_FALSE(Tap("Counter/Place1"));
    // A single bun may normally not be thrown away. Allowing it here shows that the refusal comes
    // from the reservation.
    At("Counter/Place1")->Touch.SingleCanThrow = true;
    EXPECT_FALSE(TapTwice("Counter/Place1"));

    At("Pan/Place1")->Touch.SingleCanThrow = true;
    EXPECT_TRUE(TapTwice("Pan/Place1"));
    // Throwing the meat away must release the bun, or it could never be served again.
    EXPECT_FALSE(At("Counter/Place1")->IsReserved()) << "the meat is in the bin";
    EXPECT_TRUE(Tap("Counter/Place1"));
}

TEST_F(PlacesTest, ADeviceFillsItselfAndLetsGoOfWhatItReservedInVain) {
    auto pan = Device("Pan");
    pan->_autoFill = true;
    // A device that fills itself draws from this box, both when work starts and right after its
    // food has been served.
    pan->_source = Box("Meat");
    Put("Counter/Place1", {Bun});
    At("Pan/Place1")->StartWork();
    EXPECT_EQ(On("Pan/Place1"), Ids{Meat});
    Pass(6.1);
    EXPECT_TRUE(Tap("Pan/Place1"));
    EXPECT_EQ(On("Pan/Place1"), Ids{Meat}) << "the next one";

    pan->_noStorage = true;
    // The box no longer has anywhere to deliver to, so the pan stays empty. The place reserved for
    // its food has to be released, or it would be blocked for good.
    Box("Meat")->_target = nullptr;
    Put("Counter/Place2", {Bun});
    At("Pan/Place2")->StartWork();
    EXPECT_TRUE(At("Pan/Place2")->IsEmpty());
    EXPECT_FALSE(At("Counter/Place2")->IsReserved());
}

TEST_F(PlacesTest, ARefillInSequenceWaitsForItsTurn) {
    auto place = At("Pan/Place1");
    Device("Pan")->_autoFill = true;
    Device("Pan")->_source = Box("Meat");
    // Two conditions follow each other: the places in WorkContainer must be empty, then
    // SequentialServicePreContainer must hold food. The bun on the first place blocks the refill,
    // removing it isn't enough, and only the bun on the second place lets it go ahead.
    place->SequentialServiceOnStartWork = true;
    place->WorkContainer = {At("Counter/Place1")};
    place->SequentialServicePreContainer = At("Counter/Place2");
    Put("Counter/Place1", {Bun});
    // Work is started only once; the refill has to notice by itself when its turn comes.
    place->StartWork();
    Pass(0.1);
    EXPECT_TRUE(place->IsEmpty());
    At("Counter/Place1")->RemoveProduct();
    Pass(0.1);
    EXPECT_TRUE(place->IsEmpty());
    Put("Counter/Place2", {Bun});
    Pass(0.1);
    EXPECT_FALSE(place->IsEmpty());
}

TEST_F(PlacesTest, WhatMayBeThrownAway) {
    struct Case {
        Ids Food;
        bool IsThrown;
        // Food can be thrown if it has more ingredients than this. At 0 a single bun goes, at 2
        // even bun and meat stay, and -1 behaves like 1. Single lets one ingredient go all the
        // same, and OnlyBurnt keeps food that isn't burnt.
        int Threshold = -1;
        bool Single = false, OnlyBurnt = false;
    };
    for (const Case& c :
         {Case{{}, false, -1, true}, Case{{Bun}, false}, Case{{Bun, Meat}, true}, Case{{Bun}, true, 0},
          Case{{Bun, Meat}, false, 2}, Case{{Bun}, true, -1, true}, Case{{Bun, Meat}, false, -1, false, true}}) {
        auto place = At("Counter/Place1");
        place->Touch.DiscardedIngredientCount = c.Threshold;
        place->Touch.SingleCanThrow = c.Single;
        place->Touch.ThrowMustBurnt = c.OnlyBurnt;
        Put("Counter/Place1", c.Food);
        EXPECT_EQ(TapTwice("Counter/Place1"), c.IsThrown) << testing::PrintToString(c.Food);
        EXPECT_EQ(place->IsEmpty(), c.IsThrown || c.Food.empty());
        place->RemoveProduct();
    }
}

TEST_F(PlacesTest, TheBinIsOpenForAMomentAfterEachThrow) {
    auto bin = Make(R"(
object Bin
    Trash OpenObj=Open CloseObj=Closed
    object Open
    object Closed
)");
    // Both objects are checked, since the bin would look wrong with the two pictures shown
    // together or neither.
    auto isOpen = [&] { return bin->Find("Open")->IsActive() && !bin->Find("Closed")->IsActive(); };
    auto throwFood = [&] {
        Put("Counter/Place1", {Bun, Meat});
        TapTwice("Counter/Place1");
    };
    EXPECT_FALSE(isOpen());
    throwFood();
    EXPECT_TRUE(isOpen());
    Pass(0.4);
    throwFood();
    // Now 0.8 seconds have passed since the first throw but only 0.4 since the second. The bin is
    // shut 0.6 seconds after the second, so the first throw alone would have let it close by now.
    Pass(0.4);
    EXPECT_TRUE(isOpen()) << "it began anew";
    Pass(0.2);
    EXPECT_FALSE(isOpen());
}

TEST_F(PlacesTest, TheBoxSaysWhichPlaceComesFirst) {
    struct Case {
        Ids First, Second;
        // A pointer to the flag lets each case switch on one wish and switch it off again
        // afterwards. The cases with _autoServe show the usual choice, which is the first place
        // that accepts the food.
        bool IngredientContainer::*Wish;
        size_t Taken;  // 0: nobody
    };
    // A bun may follow meat or lie alone, so both an empty place and one with meat would take it,
    // and only the wish decides between them.
    Device("Counter")->_acceptIngredients = {{Meat, Bun}, {Bun}};
    for (const Case& c : {Case{{}, {Meat}, &IngredientContainer::_autoServe, 1},
                          Case{{}, {Meat}, &IngredientContainer::NonEmptyContainerFirst, 2},
                          Case{{Meat}, {}, &IngredientContainer::_autoServe, 1},
                          Case{{Meat}, {}, &IngredientContainer::EmptyContainerFirst, 2},
                          Case{{Bun}, {}, &IngredientContainer::_autoServe, 2},
                          Case{{Bun}, {}, &IngredientContainer::OnlyFristPos, 0}}) {
        Put("Counter/Place1", c.First);
        Put("Counter/Place2", c.Second);
        *Box("Buns").Get().*c.Wish = true;
        EXPECT_EQ(Tap("Buns"), c.Taken != 0);
        // The box adds one ingredient, so the chosen place grows by exactly one and the other
        // keeps its size. This also shows that a refused tap changes neither.
        EXPECT_EQ(On("Counter/Place1").size(), c.First.size() + (c.Taken == 1));
        EXPECT_EQ(On("Counter/Place2").size(), c.Second.size() + (c.Taken == 2));
        *Box("Buns").Get().*c.Wish = false;
        At("Counter/Place1")->RemoveProduct();
        At("Counter/Place2")->RemoveProduct();
    }
}

TEST_F(PlacesTest, ATapOnTheDeviceServesOnePlaceOrEach) {
    for (bool each : {false, true}) {
        Device("Counter")->TapOnEach = each;
        Diners->Eaten.clear();
        // Both dishes are wanted, so only TapOnEach limits how many are served.
        Diners->Wanted = {PlainBun, Burger};
        Put("Counter/Place1", {Bun});
        Put("Counter/Place2", {Bun, Meat});
        EXPECT_TRUE(Tap("Counter"));
        EXPECT_EQ(Diners->Eaten.size(), each ? 2u : 1u);
        At("Counter/Place1")->RemoveProduct();
        At("Counter/Place2")->RemoveProduct();
    }
    // TapOnEach is still on from the last round, yet the tap must not reach the second place,
    // whose bun is wanted.
    Device("Counter")->_onlyFristPosServe = true;
    Put("Counter/Place1", {Bun, Cheese});
    Put("Counter/Place2", {Bun});
    Diners->Wanted = {PlainBun};
    EXPECT_FALSE(Tap("Counter")) << "the first one can't go, so the tap ends there";
}

TEST_F(PlacesTest, TheDeviceGrowsWithThePlayer) {
    EXPECT_TRUE(At("Counter/Place2")->GetObject().IsActive());
    SetLevel(22000102, 3);
    Device("Pan")->_fixWorkTime = 5;
    // New levels and times reach the devices only when they are set up again.
    InitDevices();
    EXPECT_FALSE(At("Counter/Place2")->GetObject().IsActive());
    EXPECT_EQ(Device("Pan")->CookTime, 5);
    Tap("Buns");
    EXPECT_TRUE(Device("Counter")->IsFull()) << "the hidden place doesn't count";
    // This keeps a place visible even if the level of the device would hide it.
    At("Counter/Place2")->ForceActive = true;
    InitDevices();
    EXPECT_TRUE(At("Counter/Place2")->GetObject().IsActive());

    auto moved = Root->Add<ContainerPosition>();
    moved->LocalPos = {{1, 0}, {2, 0}, {3, 0}};
    // There are only three positions, so level 5 uses the last one.
    moved->Init(5);
    EXPECT_EQ(Root->LocalPosition(), Vec3(3, 0));
}

TEST_F(PlacesTest, FoodThatNoDeviceTakesStaysWhereItIs) {
    // The group passes food on to its devices. The counter has no bun yet and refuses the meat, so
    // the pan must keep it instead of losing it on the way.
    auto both = Root->Add<TargetGroup>();
    both->_containerGroups = {Device("Counter")};
    Device("Pan")->_target = {both};
    Tap("Meat");
    Pass(6.1);
    EXPECT_FALSE(Tap("Pan/Place1"));
    EXPECT_EQ(On("Pan/Place1"), Ids{Meat});
    Put("Counter/Place1", {Bun});
    EXPECT_TRUE(Tap("Pan/Place1"));
}

TEST_F(PlacesTest, ADistributorMakesDevicesServeThemselves) {
    auto bell = Root->Add<TargetDistributor>();
    bell->_containerGroups = {Device("Counter"), Device("Pan")};
    Device("Pan")->_source = Box("Meat");
    Box("Cheese")->_target = bell;
    EXPECT_FALSE(Tap("Cheese")) << "no device is for cheese";
    // One suitable ingredient is enough to set the pan to work. It receives only meat, not the
    // cheese offered along with it.
    Box("Cheese")->_ingredients = {Cheese, Meat};
    EXPECT_TRUE(Tap("Cheese"));
    EXPECT_EQ(On("Pan/Place1"), Ids{Meat});
    EXPECT_TRUE(Device("Counter")->IsEmpty());
}

TEST_F(PlacesTest, OnePlateFillsAsManyPlacesAsTheDeviceHasLevels) {
    auto pot = ReplacePlace<ServeByLevelProductContainer>("Pan/Place1");
    for (int level : {1, 2}) {
        SetLevel(Pan, level);
        // Both places could take the meat, so only the device's level decides how many do.
        Put("Counter/Place1", {Bun});
        Put("Counter/Place2", {Bun});
        pot->ForceReceivedIngredients({Meat});
        EXPECT_FALSE(pot->Serve()) << "still raw";
        Pass(6.1);
        EXPECT_TRUE(pot->Serve());
        EXPECT_EQ(On("Counter/Place1"), (Ids{Bun, Meat}));
        // The expected size equals the level: at level 1 the second place keeps its bare bun, at
        // level 2 the meat makes it two.
        EXPECT_EQ(On("Counter/Place2").size(), static_cast<size_t>(level));
        At("Counter/Place1")->RemoveProduct();
        At("Counter/Place2")->RemoveProduct();
    }
}

TEST_F(PlacesTest, FoodOnItsWayIsCountedAtOnceAndSeenLater) {
    // With this on the pan, the food still has to travel to the counter after it has been served.
    At("Pan/Place1")->GetObject().Add<ProductTransition>();
    // The place must be empty before this is called, because it lays down a new bun for the meat.
    auto serveMeat = [&] {
        Put("Counter/Place1", {Bun});
        At("Pan/Place1")->ForceReceivedIngredients({Meat});
        Pass(6.1);
        EXPECT_TRUE(Tap("Pan/Place1"));
    };
    // Pictures are counted apart from the ingredients, because the dish is complete as soon as the
    // meat is sent and its picture follows only on arrival.
    auto pictures = [&] { return At("Counter/Place1")->GetObject().GetAllInChildren<ProductIngredient>().size(); };
    serveMeat();
    EXPECT_EQ(At("Counter/Place1")->DishId(), Burger);
    EXPECT_EQ(pictures(), 1u);
    Pass(0.2);
    EXPECT_EQ(pictures(), 2u);

    At("Counter/Place1")->RemoveProduct();
    serveMeat();
    // The plate is thrown away while the meat is still on its way, and a new bun takes the same
    // place. The arriving meat must not join that new plate.
    EXPECT_TRUE(TapTwice("Counter/Place1"));
    Put("Counter/Place1", {Bun});
    Pass(0.2);
    EXPECT_EQ(pictures(), 1u) << "the meat belonged to the plate that is in the bin";

    At("Counter/Place1")->RemoveProduct();
    serveMeat();
    // This time nothing replaces the plate, so the meat arrives at an empty place. It must neither
    // fill it nor report an error.
    At("Counter/Place1")->RemoveProduct();
    Pass(0.2);
    EXPECT_TRUE(At("Counter/Place1")->IsEmpty());
    for (const std::string& error : Log.Texts(LogLevel::Error))
        EXPECT_FALSE(error.find("no plate") != std::string::npos) << "a guest was faster than the meat";
}

TEST_F(PlacesTest, ThePlaceLooksLikeItsFood) {
    using State = PlaceLooks::WorkState;
    PlaceLooks looks;
    auto idle = SceneObject::Create("idle"), work = SceneObject::Create("work"), cooked = SceneObject::Create("cooked"),
         burnt = SceneObject::Create("burnt");
    // The names of all visible objects are joined, so a single expected name also proves that the
    // other three are hidden.
    auto shown = [&](State state) {
        looks.Show(state);
        std::string names;
        for (const auto& each : {idle, work, cooked, burnt})
            if (each->IsActive()) names += each->Name();
        return names;
    };
    looks.IdleGOs = {idle};
    looks.WorkGOs = {work};
    looks.CookedObjs = {cooked};
    looks.BurnObjs = {burnt};
    EXPECT_EQ(shown(State::Work), "work");
    EXPECT_EQ(shown(State::Cooked), "cooked");
    EXPECT_EQ(shown(State::Burning), "cooked");
    EXPECT_EQ(shown(State::Burn), "burnt");
    // Once they are out of the lists below, Show no longer touches these two, so they have to be
    // hidden by hand first.
    cooked->SetActive(false);
    burnt->SetActive(false);
    looks.CookedObjs = looks.BurnObjs = {};
    // A state without objects of its own borrows others: cooked and burnt food look idle, burning
    // food still looks like work.
    EXPECT_EQ(shown(State::Cooked), "idle");
    EXPECT_EQ(shown(State::Burning), "work");
    EXPECT_EQ(shown(State::Burn), "idle");
}

TEST_F(PlacesTest, WhatIsServedAtOnceLeavesAnEmptyLookBehind) {
    auto idle = SceneObject::Create("idle"), cooked = SceneObject::Create("cooked");
    At("Pan/Place1")->Looks.IdleGOs = {idle};
    At("Pan/Place1")->Looks.CookedObjs = {cooked};
    // The food leaves the pan in the moment it is done. The cooked look must not be left showing
    // on a place that is already empty.
    Device("Pan")->_autoServe = true;
    Put("Counter/Place1", {Bun});
    Tap("Meat");
    Pass(6.1);
    EXPECT_EQ(At("Counter/Place1")->DishId(), Burger);
    EXPECT_TRUE(idle->IsActive());
    EXPECT_FALSE(cooked->IsActive());
}

TEST_F(PlacesTest, AThiefTakesWhatIsReadyForGuests) {
    auto steal = [] { Messages().DispatchMessage(MessageKey::CustomerEntity_MagicThief, nullptr); };
    Put("Counter/Place1", {Bun});
    Put("Pan/Place1", {Meat});
    Device("Counter")->_autoFill = true;
    Device("Counter")->_source = Box("Buns");
    steal();
    EXPECT_TRUE(At("Counter/Place1")->IsBeReserved());
    // Two guests want a bun, so the refusal can only come from the theft. The same wish lets the
    // next bun be served later.
    Diners->Wanted = {PlainBun, PlainBun};
    EXPECT_FALSE(Tap("Counter/Place1"));
    EXPECT_FALSE(Tap("Cheese")) << "nobody touches it any more";
    // The handle is kept to see the old plate vanish, since the place itself holds a new one by
    // then.
    auto plate = At("Counter/Place1")->ProductHolder;
    Pass(0.3);
    EXPECT_FALSE(plate);
    EXPECT_EQ(On("Counter/Place1"), Ids{Bun}) << "the next one";
    EXPECT_TRUE(Tap("Counter/Place1"));
    // The thief leaves the pan alone, as its food isn't ready for guests.
    EXPECT_EQ(On("Pan/Place1"), Ids{Meat});
}

TEST_F(PlacesTest, ABoxServesGuestsByItselfAndWithWhatWasChosenBefore) {
    auto buns = Box("Buns");
    // With guests as its target the box serves without a counter in between. One bun is wanted, so
    // the second tap fails, and it must not leave a plate behind on the box.
    buns->_target = Diners;
    Diners->Wanted = {PlainBun};
    EXPECT_TRUE(Tap("Buns"));
    EXPECT_FALSE(Tap("Buns"));
    EXPECT_FALSE(buns->ProductHolder);

    buns->_target = Device("Counter");
    // The box now refuses to serve until something has been chosen to go with its bun. The choice
    // is used up by the next serving.
    buns->NeedExteraIngredients = true;
    EXPECT_FALSE(Tap("Buns"));
    buns->SetAdditionalIngredients({Cheese});
    EXPECT_TRUE(Tap("Buns"));
    EXPECT_EQ(On("Counter/Place1"), (Ids{Bun, Cheese}));
    EXPECT_EQ(buns->Ingredients(), Ids{Bun}) << "it was for one serving";
}

TEST_F(PlacesTest, ChanceChoosesAmongTargetsByWeight) {
    auto box = Root->Add<IngredientContainerRandomTarget>();
    // With no targets to choose from, serving has to fail quietly.
    EXPECT_FALSE(box->Serve());
    box->_targets = {Device("Pan"), Device("Counter"), At("Pan/Place1")};
    box->_weights = {1, 0, 3};
    Random::Shared().Seed(5);
    int first = 0, third = 0;
    for (int i = 0; i < 4000; ++i) {
        auto target = box->Target();
        first += target == box->_targets[0];
        third += target == box->_targets[2];
    }
    // The sum leaves no room for the second target, so a weight of 0 is never drawn.
    EXPECT_EQ(first + third, 4000);
    // A weight of 1 out of 4 makes about 1000 of 4000 draws.
    EXPECT_NEAR(first, 1000, 100);
}

}  // namespace
}  // namespace Game
