/*
 * Plays serving at a counter with a single seat, from the plate on a place to the guest's order
 * and the messages sent about it. The fixture writes a customer prefab and configs, then wires a
 * customer manager to the counter. Tests seat a guest, fill places and then tap, ring a bell or
 * send a booster message. Results are read from the places, the guest's menu and a count of wrong
 * dishes. Charges and effects come later than their cause, so a test must let time pass, or run
 * the captured landing callback, before it looks.
 */
#include "Engine/Canvas/CanvasRect.h"
#include "Game/Activity/AmusementPark/ChallengeGuestMessages.h"
#include "Game/Restaurant/AutoServedOrderMessages.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Manager/LevelController.h"
#include "Game/Restaurant/Model/CustomerConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/RestaurantEntity/Base/SpecialServes.h"
#include "Game/Restaurant/RestaurantEntity/DeviceTrigger.h"
#include "Game/Restaurant/RestaurantEntity/EnergyStorageContainer.h"
#include "Game/Restaurant/RestaurantEntity/MultipleTouchContainer.h"
#include "Game/Restaurant/ServingMessages.h"
#include "Tests/Game/ContentWorld.h"
#include "Tests/Game/Restaurant/RestaurantEntity/KitchenWorld.h"

namespace Game {
namespace {

using Ids = std::vector<int>;

// Real customers at the counter, who wait for ten seconds.
class ServingGuestsTest : public WithContent<KitchenWorld> {
protected:
    // Prefab, configs, level row, seat and positions are all set before Initialize starts. It runs
    // detached, so the short Pass at the end gives it time before a test seats its first guest.
    ServingGuestsTest() {
        AddContent("Assets/Game/Restaurants/Customer/Prefabs/Customer_28001.txt", R"(
object Customer
    CustomerEntity Menu=./Menu
    object Menu
        OrderEntity Root=./Root OrderRoot=./Root/Orders
        object Root
            object Orders
)");
        Use<CustomerConfig>("28001");
        Use<RestaurantConfig>("35001 Region=1 Customer=28001");
        LevelEntry row;
        row.Region = 1;
        row.Orders.FixedOrders = {{{1}}};
        Info->SetLevelEntry(std::make_shared<LevelEntry>(row));
        Info->LevelController->WaitTime = 10;

        auto node = SceneObject::Create("OrderNode", Root->Find("Prototypes"));
        node->Add<CanvasRect>();
        Level->ProductManager->OrderNode = node;
        Customers = Root->Add<CustomerManager>();
        Customers->Root = SceneObject::Create("Customers");
        Customers->ProductManager = Level->ProductManager;
        Customers->InitialPosition = {{-9, 0}, {9, 0}};
        // With one seat, a second guest finds room only after the first has gone. That is why
        // tests with several guests let seconds pass between them.
        Customers->SeatInfo.EmptySeats = {SceneObject::Create("Seat")->Add<CustomerSeat>()};
        Level->CustomerManager = Customers;
        // Makes the manager the target of the counter's plates, so a tap on a place tries to serve
        // its guests.
        Device("Counter")->_target = {Customers};
        Customers->Initialize().Detach();
        Pass(0.1);
    }
    // Forces in a guest who orders one dish and returns whoever is waiting then. The handle may be
    // empty, so tests assert it before they rely on it.
    Handle<CustomerEntity> Seat(int dish) {
        Customers->ForceCreateCustomer({dish}, -1, 0);
        return Customers->GetWaitingCustomer();
    }

    Handle<CustomerManager> Customers;
};

// The charge follows the tap with a delay, which is why each check comes after a Pass. Two quick
// taps on the same wrong plate make one charge, and no charge is made while no guest is there.
TEST_F(ServingGuestsTest, AWrongDishIsChargedOnceAndOnlyIfItStays) {
    int charged = 0;
    Messages().RegisterMessage(MessageKey::LevelManager_ServeWrongDish, Root.Life(),
                               [&](Handle<ProductHolder>, int count, Handle<SceneObject>) { charged += count; });
    Put("Counter/Place1", {Bun, Meat});
    EXPECT_FALSE(Tap("Counter/Place1"));
    Pass(0.3);
    EXPECT_EQ(charged, 0) << "nobody is here";
    ASSERT_TRUE(Seat(PlainBun));
    EXPECT_FALSE(Tap("Counter/Place1"));
    EXPECT_FALSE(Tap("Counter/Place1"));
    Pass(0.3);
    EXPECT_EQ(charged, 1);
    // No time passes between this tap and the double tap, so the charge is still pending when the
    // plate goes and the count stays at 1.
    Tap("Counter/Place1");
    TapTwice("Counter/Place1");
    Pass(0.3);
    EXPECT_EQ(charged, 1) << "it went into the bin in time";

    // The booster has one use. The first tap spends it and leaves the count at 1; the plate stays,
    // so the second tap raises it to 2. The Pass in the loop keeps the two taps from merging into
    // one charge.
    AddBuff(EffectType::ServeWrongDish, 0, 1);
    Put("Counter/Place1", {Bun, Meat});
    for (int expected : {1, 2}) {
        Tap("Counter/Place1");
        Pass(0.3);
        EXPECT_EQ(charged, expected) << "the booster forgives one";
    }
}

TEST_F(ServingGuestsTest, TheBoosterServesWhatIsReadyWhenItsEffectHasLanded) {
    std::vector<Callback> landings;
    auto customer = Seat(PlainBun);
    ASSERT_TRUE(customer);
    Tell(MessageKey::LevelManager_CheckAutoServe);
    EXPECT_FALSE(At("Counter/Place1")->IsBeReserved()) << "there is nothing";

    Put("Counter/Place1", {Bun});
    // Nobody listens for the effect yet, so nobody would run its landing callback. A reservation
    // made now would never be released and would lock the plate.
    Tell(MessageKey::LevelManager_CheckAutoServe);
    EXPECT_FALSE(At("Counter/Place1")->IsBeReserved()) << "nobody shows it, so nothing waits for it";
    EXPECT_EQ(customer->CardinalRate, 1);

    Messages().RegisterMessage(MessageKey::LevelManager_AutoServeOrder, Root.Life(),
                               [&](Handle<SceneObject>, const Callback& land) { landings.push_back(land); });
    Put("Counter/Place2", {Bun});
    Tell(MessageKey::LevelManager_CheckAutoServe);
    ASSERT_EQ(landings.size(), 1u) << "one plate for one dish";
    // From the message until the landing the plate is promised: taps on it fail, and the guest's
    // CardinalRate drops from 1 to 0. The landing serves the dish and undoes both.
    EXPECT_TRUE(At("Counter/Place1")->IsBeReserved());
    EXPECT_EQ(customer->CardinalRate, 0);
    EXPECT_FALSE(Tap("Counter/Place1"));
    landings[0]();
    EXPECT_TRUE(At("Counter/Place1")->IsEmpty());
    EXPECT_TRUE(customer->Menu->IsDone());
    EXPECT_EQ(customer->CardinalRate, 1);
    EXPECT_FALSE(At("Counter/Place1")->IsBeReserved());
}

// The guest's state can change between the message and the landing, so the callback has to check
// again. If the order can no longer be served, it must still release the reservation, or the bun
// would stay locked on its place.
TEST_F(ServingGuestsTest, AnEffectThatLandsTooLateLeavesThePlate) {
    Callback land;
    Messages().RegisterMessage(MessageKey::LevelManager_AutoServeOrder, Root.Life(),
                               [&](Handle<SceneObject>, const Callback& call) { land = call; });
    auto customer = Seat(PlainBun);
    ASSERT_TRUE(customer);
    Put("Counter/Place1", {Bun});
    Tell(MessageKey::LevelManager_CheckAutoServe);
    // Ends the guest's wait while the effect is in flight, after the plate has been reserved.
    customer->OnGameOver();
    ASSERT_TRUE(land);
    land();
    EXPECT_FALSE(customer->Menu->IsDone());
    EXPECT_EQ(On("Counter/Place1"), Ids{Bun});
    EXPECT_FALSE(At("Counter/Place1")->IsBeReserved());
}

TEST_F(ServingGuestsTest, ACloseCallSavesWhoIsAboutToLeave) {
    // Answers the two questions the close call depends on: it is allowed, and it applies from a
    // mood rate of 0.3 downwards.
    struct Challenge : LevelManager {
        bool IsCanTriggerCloseCall() override { return true; }
        float GetCloseCallMoodRate() override { return 0.3f; }
    };
    auto level = SceneObject::Create("Challenge")->Add<Challenge>();
    // Disabled, this second level manager only answers questions and does not run beside the
    // fixture's own level. It shares that level's product manager and is set to Running by hand.
    level->SetEnabled(false);
    level->ProductManager = Level->ProductManager;
    level->ChangeStatus(LevelStatus::Running, true);
    auto customer = Seat(PlainBun);
    ASSERT_TRUE(customer);
    Put("Counter/Place1", {Bun});
    // Lets the counter refill itself from the bun box, so a new bun can appear once the served one
    // has left.
    Device("Counter")->_autoFill = true;
    Device("Counter")->_source = Box("Buns");
    Tell(MessageKey::Challenge_CheckCloseCall);
    EXPECT_FALSE(At("Counter/Place1")->IsBeReserved()) << "there is no hurry yet";
    // A fifth of the full mood lies below the threshold of 0.3, while the fresh guest of the first
    // check was above it.
    customer->Mood = customer->MaxMood * 0.2f;
    Tell(MessageKey::Challenge_CheckCloseCall);
    EXPECT_TRUE(At("Counter/Place1")->IsBeReserved());
    // The mood stands still while the plate is on its way; otherwise the guest could leave before
    // it arrives.
    EXPECT_FALSE(customer->IsUpdateMood());
    // The plate leaves its place first and the order is fulfilled later: at 0.5 seconds the place
    // is empty but the menu is open, at 0.9 seconds it is done and the next bun lies there.
    Pass(0.5);
    EXPECT_TRUE(At("Counter/Place1")->IsEmpty());
    EXPECT_FALSE(customer->Menu->IsDone());
    Pass(0.4);
    EXPECT_TRUE(customer->Menu->IsDone());
    EXPECT_EQ(On("Counter/Place1"), Ids{Bun}) << "the next one";
    EXPECT_FALSE(At("Counter/Place1")->IsBeReserved());
}

// Place1 comes first but holds only a bun. Cheese on Place2 completes the ordered cheeseburger, so
// with CustomerOrderFirst set that place wins and ends up with three ingredients.
TEST_F(ServingGuestsTest, TheBestPlaceForABoxIsWhereAGuestWaitsForTheResult) {
    Seat(Cheeseburger);
    Box("Cheese")->CustomerOrderFirst = true;
    Put("Counter/Place1", {Bun});
    Put("Counter/Place2", {Bun, Meat});
    EXPECT_TRUE(Tap("Cheese"));
    EXPECT_EQ(On("Counter/Place2").size(), 3u);
}

TEST_F(ServingGuestsTest, ARingOfTheBellIsAtMostOneMistake) {
    int charged = 0;
    Messages().RegisterMessage(MessageKey::LevelManager_ServeWrongDish, Root.Life(),
                               [&](Handle<ProductHolder>, int count, Handle<SceneObject>) { charged += count; });
    auto bell = Root->Add<DeviceTrigger>();
    // The outer list holds groups and each group holds places. Here both places form one group, so
    // the ring is judged for them together.
    bell->ProductContainers = {{{At("Counter/Place1"), At("Counter/Place2")}}};
    ASSERT_TRUE(Seat(PlainBun));
    Put("Counter/Place1", {Bun, Meat});
    Put("Counter/Place2", {Bun});
    EXPECT_TRUE(bell->OnSingleTapped());
    Pass(0.3);
    EXPECT_EQ(charged, 0) << "somebody wanted the other one";
    // Gives the served guest time to leave the only seat. Place1 still holds its wrong plate, so
    // after the next Put both places are wrong and the ring must still cost just one charge.
    Pass(5);
    ASSERT_TRUE(Seat(PlainBun));
    Put("Counter/Place2", {Bun, Meat});
    EXPECT_FALSE(bell->OnSingleTapped());
    Pass(0.3);
    EXPECT_EQ(charged, 1);

    // Now each place is a group of its own. The first group fails with its wrong plate, yet the
    // second still serves the waiting guest, so the ring succeeds.
    bell->ProductContainers = {{{At("Counter/Place1")}}, {{At("Counter/Place2")}}};
    At("Counter/Place2")->RemoveProduct();
    Put("Counter/Place2", {Bun});
    EXPECT_TRUE(bell->OnSingleTapped()) << "what nobody wants keeps no other group back";
}

// A press offers its food by itself when a stage is done. Such an attempt must not count as a
// wrong dish, while a tap on the same food does.
TEST_F(ServingGuestsTest, WhatAPressServesItselfIsNobodysMistake) {
    auto charged = Count(MessageKey::LevelManager_ServeWrongDish);
    auto press = ReplacePlace<EnergyStorageContainer>("Counter/Place1", [](EnergyStorageContainer& place) {
        place.UseSprite = true;
        place.CookAnimation = Dress("idle work1 done1 work2 done2 work6");
        place.MultistageCookerTimer = SceneObject::Create("Timer")->Add<MultistageCookerTimer>();
    });
    ASSERT_TRUE(Seat(Cheeseburger));
    // Two feeds, each with time to finish. The guest wants a cheeseburger, so the buns stay in the
    // press.
    for (int feed = 0; feed < 2; ++feed) {
        EXPECT_TRUE(press->OnServed(Box("Buns"), false));
        Pass(2.5);
    }
    EXPECT_FALSE(press->IsEmpty()) << "nobody has ordered it";
    EXPECT_EQ(*charged, 0);
    press->OnSingleTapped();
    Pass(0.3);
    EXPECT_EQ(*charged, 1) << "this was the player";

    press->RemoveProduct();
    // At strength 100 the flash finishes the work at once. Both feeds together spend one use, 3 to
    // 2, and a feed to a full press spends none.
    AddBuff(EffectType::FlashPot, 100, 3);
    for (int feed = 0; feed < 2; ++feed) {
        EXPECT_TRUE(press->OnServed(Box("Buns"), false));
        Pass(2.5);
    }
    EXPECT_EQ(Info->LevelBuffs.GetBuffByType(EffectType::FlashPot)->Count, 2) << "one glass, one flash";
    press->OnServed(Box("Buns"), false);
    Pass(2.5);
    EXPECT_EQ(Info->LevelBuffs.GetBuffByType(EffectType::FlashPot)->Count, 2) << "it was full";
}

TEST_F(ServingGuestsTest, WhoServesABoardByMagicTakesOnePortion) {
    Callback land;
    Messages().RegisterMessage(MessageKey::LevelManager_AutoServeOrder, Root.Life(),
                               [&](Handle<SceneObject>, const Callback& call) { land = call; });
    // Must go before the place is replaced, or it would keep working with a place that no longer
    // exists.
    Root->Find("Counter/Place1")->Get<SpecialServes>()->Destroy();  // it knows the place that was there
    auto board = ReplacePlace<MultipleTouchContainer>("Counter/Place1", [](MultipleTouchContainer& place) {
        place.UseSprite = place.IsFixedAmount = true;
        place.FixedAmount = 3;
        place.PrevTouchNum = 1;
        place.SkeletonAnim = Dress("idle done left1 left2");
    });
    // One serving fills the board with the fixed amount of three portions, which the loop then
    // takes down to 2, 1 and 0.
    ASSERT_TRUE(board->OnServed(Box("Buns"), false));
    for (int left : {2, 1, 0}) {
        ASSERT_TRUE(Seat(PlainBun));
        Tell(MessageKey::LevelManager_CheckAutoServe);
        ASSERT_TRUE(land);
        // Clears the callback before running it, so the next round's assertion proves that a new
        // message came and not that an old one was left over.
        std::exchange(land, nullptr)();
        EXPECT_EQ(board->PortionsLeft(), left);
        EXPECT_EQ(board->IsEmpty(), left == 0);
        // Long enough for the guest to free the only seat for the next round.
        Pass(8);
    }
}

}  // namespace
}  // namespace Game
