/*
 * Lets guests come, wait, eat and leave in simulated time, and checks who comes, when, to which
 * seat and in what mood. Level rows and restaurant tables are changed before Open(), which sets up
 * the world from them. Guests then arrive at the manager's pace after StartCreateCustomer(), or
 * are placed directly with Seat(). Messages sent to the manager or counted from it show what the
 * rest of the game would see.
 */
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Prop/OneMoreTimeMessages.h"
#include "Game/Restaurant/Customer/CustomerMessages.h"
#include "Game/Restaurant/Customer/ExpenseMessages.h"
#include "Game/Restaurant/Customer/LostCustomerMessages.h"
#include "Game/Restaurant/Customer/ServedOrderMessages.h"
#include "Game/Restaurant/Customer/SpecialCustomerMessages.h"
#include "Game/Restaurant/Customer/SpecialCustomers.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/SettlementMessages.h"
#include "Game/Restaurant/UI/ShortcutTool/BoosterMessages.h"
#include "Tests/Game/Restaurant/Customer/GuestWorld.h"

namespace Game {
namespace {

class Crowd : public GuestWorld {
protected:
    size_t Count() const { return Guests->ActivatedCustomers().size(); }
};

// The first guest comes at once and the others about five seconds apart. Three kinds fill three of
// the four seats, and no kind comes twice.
TEST_F(Crowd, GrowsAtItsPaceUntilEveryKindIsHere) {
    Open();
    int arrivals = 0;
    On(MessageKey::CustomerManager_GenerateCustomer, [&](int) { ++arrivals; });
    Pass(1);
    EXPECT_EQ(Count(), 0u) << "the doors are closed";
    Guests->StartCreateCustomer();
    Pass(0.1);
    EXPECT_EQ(Count(), 1u);
    Pass(5);
    EXPECT_EQ(Count(), 2u);
    Pass(5);
    EXPECT_EQ(Count(), 3u);
    Pass(5);
    EXPECT_EQ(Count(), 3u) << "there is a seat, but nobody to take it";
    EXPECT_EQ(arrivals, 3);
    EXPECT_EQ(Guests->SeatInfo.EmptyCount(), 1);
    EXPECT_FALSE(Log.Has("a customer's visit")) << "an error ended somebody's frame";
}

TEST_F(Crowd, CatchesUpAfterAllSeatsWereTaken) {
    Open();
    // A seat whose IsNoExpense is false takes nobody, even though it is listed as empty.
    for (const auto& seat : Guests->SeatInfo.EmptySeats) seat->IsNoExpense = false;
    Guests->StartCreateCustomer();
    Pass(12);
    EXPECT_EQ(Count(), 0u);
    for (const auto& seat : Guests->SeatInfo.EmptySeats) seat->IsNoExpense = true;
    // Guests due at about 0, 5 and 10 seconds were held back. They now enter one a frame, so three
    // frames bring all three.
    Frame::Step(0.02);
    EXPECT_EQ(Count(), 1u);
    Frame::Step(0.02);
    Frame::Step(0.02);
    EXPECT_EQ(Count(), 3u);
}

TEST_F(Crowd, EndsWithTheLastCustomerOfTheLevel) {
    Open();
    // In 14 seconds three guests would be due; the level's number stops the arrivals at two.
    Info->CustomerNum = 2;
    Guests->StartCreateCustomer();
    Pass(14);
    EXPECT_EQ(Count(), 2u);
}

TEST_F(Crowd, EntersByTheNearestDoorWhereTheLevelSaysSo) {
    Row->NearestSeat = true;
    Open();
    Guests->StartCreateCustomer();
    for (int i = 0; i < 3; ++i) {
        Pass(0.02);
        auto guest = Guests->ActivatedCustomers().back();
        // Looks right after the arrival, while the guest is still near the door: seats 1 and 2 are
        // reached from the left, where X is negative, the others from the right.
        EXPECT_EQ(guest->SeatIndex() <= 2, guest->GetObject().LocalPosition().X < 0);
        Pass(5);
    }
}

TEST_F(Crowd, LetsNoQuickCookWait) {
    for (bool isQuick : {false, true}) {
        Row->NearestSeat = true;
        Open({Soup});
        Guests->StartCreateCustomer();
        Pass(2.6);
        ASSERT_EQ(Count(), 1u);
        // Serving at 2.6 seconds brings the next guest forward. At 4.8 seconds there are two if
        // the cook was quick, and otherwise still one.
        if (isQuick) EXPECT_TRUE(Serve(Soup));
        Pass(2.2);  // the next is planned for the fifth second
        EXPECT_EQ(Count(), isQuick ? 2u : 1u);
        // The second round opens a new restaurant and level, so the old ones must go at once.
        Restaurant->DestroyNow();
        Level->GetObject().DestroyNow();
    }
}

TEST_F(Crowd, OfASpecialLevelFillsAllSeatsAtOnce) {
    Row->SpecialCusProbability = 100;
    Row->SpecialCusWeight = {{Courier, 0}, {Wolf, 1}};
    Open();
    Guests->StartCreateCustomer();
    // No time has passed since the start, so all four guests came within the call itself.
    EXPECT_EQ(Count(), 4u);
    EXPECT_EQ(Find(Courier), Guests->ActivatedCustomers()[0]) << "a first row of weight 0 is still drawn with a 0";
    EXPECT_EQ(Config<CustomerConfig>().GetProbability(Wolf), 1);
}

TEST_F(Crowd, HasEachSpecialCustomerOnceInAnOrdinaryLevel) {
    Row->SpecialCusProbability = 100;
    Open();
    Guests->StartCreateCustomer();
    Pass(16);
    EXPECT_EQ(Count(), 4u);
    // Four guests came and all three special ones are among them, so a single seat is left for
    // anybody else.
    EXPECT_TRUE(Find(Courier) && Find(Thief) && Find(Wolf));
}

TEST_F(Crowd, LeavesOutWhoHasNoTemplate) {
    Use<RestaurantConfig>("35001 Region=1 Customer=28001,28999");
    Open();
    EXPECT_TRUE(Log.Has("Customer 28999 can't come"));
    Guests->StartCreateCustomer();
    // Six seconds would be enough for two guests, but the one without a template doesn't count as
    // a kind that can come.
    Pass(6);
    EXPECT_EQ(Count(), 1u);
}

// The first soup goes to the guest at 0.4 and not to the calmer one, who gets the second. The
// guest at 0.2 ordered cake alone, so a third soup finds no taker.
TEST_F(Crowd, ServesTheLeastPatientFirst) {
    Open();
    auto calm = Seat({Soup}), nervous = Seat({Cake, Soup}, 0.4f), other = Seat({Cake}, 0.2f);
    EXPECT_TRUE(Serve(Soup));
    EXPECT_EQ(nervous->OrdersPrice, 30);
    EXPECT_TRUE(Serve(Soup));
    EXPECT_EQ(calm->OrdersPrice, 30);
    EXPECT_FALSE(Serve(Soup));
    // All four orders are found, including the two soups that have already been served.
    EXPECT_EQ(Guests->GetAllCustomerOrdersWithDishGroup(25001001).size(), 4u);
    EXPECT_EQ(Guests->GetCanCompleteCustomer(), other);
}

TEST_F(Crowd, OffersTheMostPatientForAHigherTipOnce) {
    Open();
    EXPECT_FALSE(Guests->GetIncreaseTipCustomer());
    auto nervous = Seat({Soup}, 0.4f), calm = Seat({Soup});
    EXPECT_EQ(Guests->GetIncreaseTipCustomer(), calm);
    // Whoever has had the raise is passed over, so the next offer goes to the less patient guest.
    calm->IsIncreaseTipByPet = true;
    EXPECT_EQ(Guests->GetIncreaseTipCustomer(), nervous);
}

TEST_F(Crowd, ReservesADishForAPlateThatWillTravel) {
    Open();
    Seat({Soup});
    auto nervous = Seat({Soup}, 0.25f);
    auto place = Restaurant->Find("Kitchen")->Get<ProductContainer>();
    EXPECT_FALSE(Guests->FindTargetToReserve(place));
    place->ProductHolder = Plate(Soup);
    // With the limit 0.3 only the guest at 0.25 is considered. Once that order is reserved, the
    // same search finds nobody, while the search without a limit still finds the other guest.
    auto reservation = Guests->FindLessSpecificMoodTargetToReserve(place, 0.3f);
    ASSERT_TRUE(reservation);
    EXPECT_EQ(reservation.Customer, nervous);
    EXPECT_TRUE(reservation.Order->IsBeReserved);
    EXPECT_FALSE(Guests->FindLessSpecificMoodTargetToReserve(place, 0.3f));
    EXPECT_TRUE(Guests->FindTargetToReserve(place));
}

TEST_F(Crowd, SpendsABoosterOnlyWhenItHelpsSomebody) {
    constexpr int Chocolate = 12010011;
    Open();
    auto props = Profile<ConsumablesProfile>();
    props->GetOrCreateEntry(Chocolate)->Count = 2;
    Handle<SceneObject> button = SceneObject::Create("Button");
    auto use = [&] { Messages().DispatchMessage(MessageKey::ShortcutTool_RecoverCustomer, button, false, Chocolate); };
    // Nobody is there to be cheered up, so the stock must stay at 2.
    use();
    EXPECT_EQ(props->GetCount(Chocolate), 2);
    auto calm = Seat({}, 0.5f), nervous = Seat({}, 0.2f);
    use();
    EXPECT_EQ(props->GetCount(Chocolate), 1);
    // A full mood is 20 here. The booster restores the guest at 0.2 and leaves the one at 0.5 with
    // 10; the message below then restores everybody.
    EXPECT_NEAR(nervous->Mood, 20, 0.1);
    EXPECT_NEAR(calm->Mood, 10, 0.1);
    Messages().DispatchMessage(MessageKey::OneMoreTime_RecoverAllCustomer, Vec3(), true);
    EXPECT_NEAR(calm->Mood, 20, 0.1);
}

TEST_F(Crowd, SeatsALessonsCustomerWhereItIsWanted) {
    Open();
    int arrivals = 0;
    On(MessageKey::CustomerManager_GenerateCustomer, [&](int) { ++arrivals; });
    auto guest = Seat({Tea}, 0.5f, 2);
    // The wanted seat counts from 0 but SeatIndex() from 1, so 2 becomes 3.
    EXPECT_EQ(guest->SeatIndex(), 3);
    EXPECT_EQ(guest->GetObject().LocalPosition().X, 2);
    EXPECT_EQ(guest->Menu->Orders[0]->Id, Tea);
    EXPECT_NEAR(guest->Mood, 10, 0.1);
    // There is no seat 9, so nobody is created. Guests placed by force aren't announced as
    // arrivals either, as the count of 0 shows.
    Guests->ForceCreateCustomer({}, -1, 9);
    EXPECT_EQ(Count(), 1u);
    EXPECT_EQ(arrivals, 0);
}

TEST_F(Crowd, StandsStillWhileTheLevelIsPaused) {
    Open();
    Guests->StartCreateCustomer();
    Pass(0.5);
    auto guest = Guests->ActivatedCustomers()[0];
    float x = guest->GetObject().LocalPosition().X;
    Level->ChangeStatus(LevelStatus::Paused);
    Pass(1);
    EXPECT_EQ(guest->GetObject().LocalPosition().X, x);
    // The level runs again before it finishes, so the guests are able to walk out.
    Level->ChangeStatus(LevelStatus::Running);
    Level->ChangeStatus(LevelStatus::Finish);
    Guests->WalkOffAllCustomer();
    Pass(5);
    EXPECT_EQ(Count(), 0u);
}

using SpecialGuests = GuestWorld;

TEST_F(SpecialGuests, ACourierOrdersSeveralTimesAndPaysOnce) {
    Use<RestaurantConfig>("35001 Region=1 Customer=28104");
    Row->SpecialCusProbability = 100;
    Open({Soup});
    std::vector<LeaveExpenseData> paid;
    int served = 0;
    On(MessageKey::CustomerEntity_LeaveExpense,
       [&](const std::shared_ptr<LeaveExpenseData>& data) { paid.push_back(*data); });
    On(MessageKey::CustomerEntity_FinishOrder, [&](int, bool) { ++served; });
    Guests->StartCreateCustomer();
    Pass(0.1);
    auto courier = Find<DeliveryMan>(Courier);
    ASSERT_TRUE(courier);
    while (!courier->Menu->IsOpening()) Pass(0.02);
    ASSERT_TRUE(Serve(Soup));
    // Long enough for the first order to be finished, but too short for the next menu to open.
    Pass(0.56);
    EXPECT_EQ(served, 1);
    // The end of the level finds him between two orders.
    Messages().DispatchMessage(MessageKey::LevelManager_StartSettlement);
    EXPECT_EQ(served, 1);
    Pass(0.5);
    EXPECT_TRUE(courier->IsWaiting());
    EXPECT_TRUE(paid.empty());
    // The settlement doesn't cut the visit short: one more order opens, and payment waits until
    // that is served.
    ASSERT_EQ(courier->Menu->Orders.size(), 1u);
    ASSERT_TRUE(Serve(courier->Menu->Orders[0]->Id));
    Pass(0.6);
    EXPECT_EQ(served, 2);
    ASSERT_EQ(paid.size(), 1u);
    // Two soups at 30 each make at least 60, paid in a single sum.
    EXPECT_GE(paid[0].Gold, 60);
    EXPECT_EQ(courier->GetMoveStatus(), MoveStatus::Leaving);
}

TEST_F(SpecialGuests, AThiefLeavesWithTheHeartItWaitsForAndAWolfOnlyOnce) {
    Use<RestaurantConfig>("35001 Region=1 Customer=28105,28106,28001");
    Row->SpecialCusProbability = 100;
    Open({Soup});
    int angry = 0;
    On(MessageKey::CustomerEntity_FailToLeave, [&](int, int, Handle<SceneObject>) { ++angry; });
    Guests->StartCreateCustomer();
    Pass(6);
    auto thief = Find<MagicThief>(Thief);
    auto wolf = Find<Werewolf>(Wolf);
    ASSERT_TRUE(thief && wolf);
    while (!thief->Menu->IsOpening() || !wolf->Menu->IsOpening()) Pass(0.02);
    // Both moods are set well above 0, so whatever happens next is not caused by patience running
    // out.
    thief->Mood = 4.5f;
    wolf->Mood = 9.9f;
    Pass(0.1);
    // The wolf is busy for a moment and then waits again with its menu open, whereas the thief
    // leaves for good within the next half second.
    EXPECT_EQ(wolf->GetMoveStatus(), MoveStatus::None);
    Pass(0.3);
    EXPECT_TRUE(wolf->IsWaiting() && wolf->Menu->IsOpening());
    EXPECT_EQ(angry, 0);
    Pass(0.5);
    EXPECT_EQ(angry, 1);
    EXPECT_EQ(thief->GetMoveStatus(), MoveStatus::Leaving);

    auto victim = Seat({Soup});
    float own = wolf->Mood, others = victim->Mood;
    Messages().DispatchMessage(MessageKey::CustomerEntity_WolfScream, wolf);
    Pass(0.22);
    // The scream halves the moods of others and spares the wolf's own. The tolerance covers the
    // patience lost in the 0.22 seconds between.
    EXPECT_NEAR(victim->Mood, others / 2, 0.3);
    EXPECT_NEAR(wolf->Mood, own, 0.3);
}

}  // namespace
}  // namespace Game
