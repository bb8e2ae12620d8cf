/*
 * Plays whole customer visits in a small dining room and checks the payments, tips, hearts and
 * patience that come of them. The fixture opens the room, subscribes to the messages customers
 * send and gathers them in lists and counters, which the tests read after letting time pass.
 * Opening comes before seating, serving and adding boosters, because it creates the level, its
 * statistics and the customer manager. Dishes go either through the manager, as a plate that takes
 * time to arrive, or straight to the customer when the flight does not matter.
 */
#include "Game/Common/Prop/ConsumableType.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/Restaurant/Customer/CustomerMessages.h"
#include "Game/Restaurant/Customer/ExpenseMessages.h"
#include "Game/Restaurant/Customer/LostCustomerMessages.h"
#include "Game/Restaurant/Customer/ServedOrderMessages.h"
#include "Game/Restaurant/LevelEndMessages.h"
#include "Game/Restaurant/Model/BuffEffectMessages.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/SettlementMessages.h"
#include "Tests/Game/Restaurant/Customer/GuestWorld.h"

namespace Game {
namespace {

using Payment = std::shared_ptr<LeaveExpenseData>;

class Customers : public GuestWorld {
protected:
    // The base must open first: the listeners are tied to the life of the restaurant it creates.
    // The lists and counters are not reset here, so a test that opens twice has to clear them
    // itself.
    void Open(const std::vector<int>& order = {Soup, Cake}) {
        GuestWorld::Open(order);
        // Stores a copy of the values, so later changes to the shared data do not reach the list.
        On(MessageKey::CustomerEntity_LeaveExpense, [this](const Payment& data) { Paid.push_back(*data); });
        On(MessageKey::CustomerEntity_FailToLeave, [this](int, int, Handle<SceneObject>) { ++Angry; });
        On(MessageKey::CustomerEntity_FinishOrder, [this](int, bool isLiked) { Liked.push_back(isLiked); });
        On(MessageKey::CustomerEntity_SettleHeart, [this](int hearts) { Hearts.push_back(hearts); });
        On(MessageKey::CustomerEntity_CustomerLeft, [this](int, int) { ++Left; });
    }
    std::vector<LeaveExpenseData> Paid;
    // Liked keeps its bool as an int, so it can be compared with std::vector{1}, a list holding
    // the single value 1.
    std::vector<int> Liked, Hearts;
    int Angry = 0, Left = 0;
};

TEST_F(Customers, ComeInOrderEatPayAndGoAndComeAgain) {
    Open();
    Guests->StartCreateCustomer();
    Pass(0.1);
    ASSERT_EQ(Guests->ActivatedCustomers().size(), 1u);
    auto guest = Guests->ActivatedCustomers()[0];
    auto seat = guest->SeatInfo;
    EXPECT_EQ(guest->GetMoveStatus(), MoveStatus::Entering);
    EXPECT_FALSE(seat->IsEmpty());
    // Soup is among the orders, but the guest is still walking in and the bubble is closed, so no
    // plate may be accepted.
    EXPECT_FALSE(Serve(Soup));

    while (!guest->Menu->IsOpening()) Pass(0.02);
    EXPECT_EQ(guest->GetObject().LocalPosition().X, seat->Pos.X);
    Pass(2);
    // Waiting starts once the bubble is open. Two seconds later about 18 of the 20 are left.
    float patience = guest->Mood;
    EXPECT_LT(patience, 18.5f);

    EXPECT_FALSE(Serve(Tea));
    ASSERT_TRUE(Serve(Soup));
    EXPECT_FALSE(Serve(Soup)) << "the plate on its way has taken the only soup";
    // A third of 20 is about 6.7; added to roughly 18 it would pass the maximum, so patience stops
    // at 20.
    EXPECT_FLOAT_EQ(guest->Mood, 20) << "a dish restores up to a third of the patience";
    Pass(1);
    EXPECT_EQ(guest->GetEmotion(), EmotionStatus::Standby);
    EXPECT_EQ(guest->Menu->Orders.size(), 1u);
    ASSERT_TRUE(Serve(Cake));
    Pass(0.24);
    // The last plate makes the guest ready to go before the payment is made; the message follows
    // within the next 0.4 seconds.
    EXPECT_TRUE(guest->IsWaitLeaving());
    EXPECT_TRUE(Paid.empty());
    Pass(0.4);
    ASSERT_EQ(Paid.size(), 1u);
    EXPECT_EQ(Paid[0].Gold, 80);
    // Soup and cake cost 30 + 50 = 80, and the tip rate of 0.3 makes 24 of it at five hearts.
    EXPECT_FLOAT_EQ(Paid[0].Tips, 24);
    EXPECT_EQ(Liked, std::vector{1});
    EXPECT_EQ(Hearts, std::vector{5});
    EXPECT_EQ(Left, 1);
    EXPECT_TRUE(seat->IsNoCustomer);
    EXPECT_FALSE(seat->IsEmpty()) << "the money still lies there";

    Messages().DispatchMessage(MessageKey::CustomerManager_UpdatePresentStatus, false);
    // Waits until the guest has left the list, but for at most 1000 steps of 0.02, or 20 seconds,
    // so a guest who stays fails the next check instead of hanging the test.
    for (int i = 0; i < 1000 && std::ranges::count(Guests->ActivatedCustomers(), guest); ++i) Pass(0.02);
    EXPECT_EQ(guest->GetMoveStatus(), MoveStatus::None);
    int visit = guest->Visit();
    // Three more guests have to bring this same object back. Its visit number grows, while the
    // price of its earlier orders must be gone.
    Seat();
    Seat();
    Seat();
    EXPECT_GT(guest->Visit(), visit) << "nobody new was made for its kind";
    EXPECT_EQ(guest->OrdersPrice, 0);
}

TEST_F(Customers, WithoutPatienceGoAngryAndLeaveNothing) {
    Open();
    auto guest = Seat();
    Pass(11);
    EXPECT_EQ(guest->GetEmotion(), EmotionStatus::Unhappy);
    Pass(5);
    EXPECT_EQ(guest->GetEmotion(), EmotionStatus::Angry);
    EXPECT_TRUE(guest->Menu->ImgWarning->GetObject().IsActiveSelf());
    Serve(Soup);
    // About 4 seconds of patience were left after 16, and the soup adds a third of 20, giving
    // roughly 10.7. The 12 seconds that follow outlast this, so the guest goes angry and the eaten
    // soup brings no money.
    EXPECT_NEAR(guest->Mood, 4 + 20 / 3.0, 0.1);
    Pass(12);
    EXPECT_EQ(Angry, 1);
    EXPECT_TRUE(Paid.empty());
    EXPECT_TRUE(guest->SeatInfo->IsEmpty());
}

TEST_F(Customers, TipByTheirPatience) {
    struct Case {
        float Patience, Tip;
        int Hearts;
    };
    // Two cakes cost 100, so a full tip is 30. The hearts follow patience times five, rounded up:
    // 0.85 gives 4.25 and so 5 hearts, 0.8 gives 4. The tip is 30 times the hearts' share of five,
    // 24 for four hearts, except that a single heart brings nothing.
    for (Case each : {Case{1, 30, 5}, {0.85f, 30, 5}, {0.8f, 24, 4}, {0.6f, 18, 3}, {0.2f, 0, 1}, {0.01f, 0, 1}}) {
        Open();
        auto guest = Seat({Cake, Cake}, -1);
        guest->PayForTheOrder(Plate(Cake), guest->Menu->Orders[0]);
        guest->PayForTheOrder(Plate(Cake), guest->Menu->Orders[1]);
        // Set after both dishes are paid for, so nothing they give back can shift the share under
        // test.
        guest->Mood = guest->MaxMood * each.Patience;
        guest->TryForceSettlement();
        ASSERT_EQ(Paid.size(), 1u);
        EXPECT_EQ(Paid[0].Gold, 100);
        EXPECT_NEAR(Paid[0].Tips, each.Tip, 0.01) << each.Patience;
        EXPECT_EQ(Hearts, std::vector{each.Hearts}) << each.Patience;
        // The lists belong to the fixture and outlive the stage, so the next case would otherwise
        // find two payments.
        Paid.clear();
        Hearts.clear();
        Stage::Clear();
    }
}

TEST_F(Customers, PayWhatBoostersAndPetsMakeOfThePrice) {
    Open();
    Info->LevelBuffs.AddBuff(1, 20, EffectType::OrganicFood, -1);
    Level->LevelStatistics->AddReservePetSkill(PetSkillType::GetCoinWhenServing, {10});
    auto guest = Seat({Soup});
    ASSERT_TRUE(Serve(Soup));
    // The booster lifts 30 by 20 percent to 36, and the pet adds 10 percent of that, 3.6. Both are
    // counted as the plate is sent, before it lands.
    EXPECT_FLOAT_EQ(guest->OrdersPrice, 39.6f);
    EXPECT_FLOAT_EQ(guest->PetIncreasingOrdersPrice, 3.6f);

    Level->LevelStatistics->AddReservePetSkill(PetSkillType::GetMoreCoinWhenGetLike, {50});
    guest->IncreaseTipByPet(nullptr, 100);
    Pass(1);
    ASSERT_EQ(Paid.size(), 1u);
    // The like adds 50 percent to 39.6, making 59.4. The tip is 0.3 of this, 17.82, and the pet's
    // 100 percent adds the same again, which is also reported on its own.
    EXPECT_FLOAT_EQ(Paid[0].Gold, 59.4f);
    EXPECT_FLOAT_EQ(Paid[0].Tips, 59.4f * 0.3f * 2);
    EXPECT_FLOAT_EQ(Paid[0].PetIncreasingTips, 59.4f * 0.3f);
    EXPECT_TRUE(Paid[0].IsGetPetEffect);
}

// Cheap dishes would lose most of what the greens bring.
TEST_F(Customers, PayInWholeCoinsWhatPercentagesComeToInAll) {
    Open();
    Info->LevelBuffs.AddBuff(1, 45, EffectType::OrganicFood, -1);
    auto guest = Seat({Soup, Soup});
    ASSERT_TRUE(Serve(Soup));
    // One soup comes to 43.5 and counts as 43. Two come to 87, not to 43 + 43 = 86, so the
    // fraction has to be kept until the sum is cut.
    EXPECT_EQ(guest->OrdersPrice, 43);
    ASSERT_TRUE(Serve(Soup));
    EXPECT_EQ(guest->OrdersPrice, 87);
}

TEST_F(Customers, StandStillInTheirPatienceWhileAnyoneHoldsIt) {
    Open();
    auto guest = Seat();
    MoodHold first(guest), second(guest);
    Pass(1);
    EXPECT_EQ(guest->Mood, 20);
    first.Release();
    // Releasing the same hold again must not use up the other one, which still stops the patience.
    first.Release();
    Pass(1);
    EXPECT_EQ(guest->Mood, 20);
    guest->PauseMoodEffectByPet(nullptr, 3);
    // Assigning an empty hold releases the old one, which leaves the pet's pause of 3 seconds as
    // the last thing in the way.
    second = {};
    Pass(2.9);
    EXPECT_EQ(guest->Mood, 20) << "the time counts also without an icon";
    Pass(0.2);
    EXPECT_LT(guest->Mood, 20);

    // What was held in one visit does not concern the next.
    MoodHold late(guest);
    guest->OnGameOver();
    Pass(5);
    EXPECT_EQ(guest->GetMoveStatus(), MoveStatus::None);
    Seat(), Seat(), Seat();
    // If this late release counted against the new visit, it would cancel the hold taken next and
    // patience would fall below 20.
    late.Release();
    MoodHold hold(guest);
    Pass(1);
    EXPECT_EQ(guest->Mood, 20);
}

TEST_F(Customers, KeepTheirPatienceStillWhenACountdownIsCutShort) {
    Open();
    auto guest = Seat();
    guest->PauseMoodEffectByPet(nullptr, 60);
    Pass(1);
    // Just 1 of the 60 seconds has gone by, so a true IsUpdateMood afterwards cannot come from the
    // pause running out.
    guest->Menu->ResetOrders();
    Pass(0.1);
    EXPECT_TRUE(guest->IsUpdateMood());
}

TEST_F(Customers, GetWhatBoostersGiveAlsoWithoutTheirPictures) {
    Open();
    auto guest = Seat({Soup, Cake}, 0.3f);
    guest->RecoverMood({}, 0);
    EXPECT_NEAR(guest->Mood, 20, 0.1);
    // Patience goes to 0.2 of 20, which is 4. Fifty percent of 20 makes it 14, one heart adds a
    // fifth of 20 for 18, and relieving the limit fills it up.
    guest->ModifyMood(0.2f);
    guest->RecoverMoodEffectByPet(nullptr, 50);
    EXPECT_NEAR(guest->Mood, 14, 0.1);
    guest->RecoverHeartEffectByPet(nullptr, 1);
    EXPECT_NEAR(guest->Mood, 18, 0.1);
    guest->RelieveLimit();
    EXPECT_EQ(guest->Mood, 20);

    guest->UniversalFood(nullptr);
    guest->ServerRandomOrder({}).Detach();
    // Between them the two calls have paid for both orders, 30 + 50, before any time has passed.
    EXPECT_EQ(guest->OrdersPrice, 80);
    Pass(0.5);
    ASSERT_EQ(Paid.size(), 1u);
    EXPECT_TRUE(guest->IsUpdateMood());
}

TEST_F(Customers, WaitLongerAndSlowerWithHelp) {
    Row->SpecialCusProbability = 0;
    Open();
    auto& numbers = *Level->LevelStatistics;
    numbers.ExtraCustomerHeart = 10;
    numbers.ExtraCustomerRate = 50;
    numbers.AddReservePetSkill(PetSkillType::AddCustomerWaitTimePercent, {10});
    numbers.AddReservePetSkill(PetSkillType::AddCustomerWaitTime, {3});
    Info->LevelBuffs.AddBuff(1, 50, EffectType::MusicalPerformance, -1);
    Guests->StartCreateCustomer();
    Pass(0.1);
    auto guest = Guests->ActivatedCustomers()[0];
    // The level's 20, then 40 for ten extra hearts, 2 as ten percent of 20, and 3 flat. The
    // percentage is not taken of the lengthened wait.
    EXPECT_FLOAT_EQ(guest->MaxMood, 20 + 40 + 2 + 3);
    EXPECT_EQ(guest->SettleHeartNum(), 10);
    while (!guest->Menu->IsOpening()) Pass(0.02);
    EXPECT_EQ(guest->ChangeRate, 0.5f);
}

TEST_F(Customers, AreSlowedByMusicAlikeEachTimeTheyCome) {
    Open();
    Info->LevelBuffs.AddBuff(1, 20, EffectType::MusicalPerformance, -1);
    Level->LevelStatistics->AddExtraCustomerRate(10);
    Guests->StartCreateCustomer();
    int visits = 0;
    for (int i = 0; i < 3000 && visits < 9; ++i) {
        Pass(0.1);
        // Walks over a copy, since sending a guest away may change the manager's own list.
        for (const auto& guest : std::vector(Guests->ActivatedCustomers())) {
            if (!guest->IsWaiting() || !guest->Menu->IsOpening()) continue;
            Messages().DispatchMessage(MessageKey::LevelBuffData_AddMusicalPerformance);  // as it began while he talked
            // Music of 20 and an extra rate of 10 give 0.8 * 0.9 = 0.72. Had the message applied
            // the music twice, it would be 0.576.
            EXPECT_FLOAT_EQ(guest->ChangeRate, 0.8f * 0.9f);
            guest->OnGameOver();
            ++visits;
        }
    }
    EXPECT_EQ(visits, 9) << "three kinds of guests, three times each";
}

TEST_F(Customers, WithEverythingOnTheWayAreSettledAtTheEndAndOthersJustGo) {
    Open();
    Seat({Soup});
    auto hungry = Seat({Soup, Cake});
    ASSERT_TRUE(Serve(Soup));
    // No time has passed since the soup was sent, so the settlement itself has to bring the
    // payment, without waiting for the plate.
    Messages().DispatchMessage(MessageKey::LevelManager_StartSettlement);
    ASSERT_EQ(Paid.size(), 1u);
    EXPECT_EQ(Paid[0].Gold, 30);
    Messages().DispatchMessage(MessageKey::LevelManager_TimeOverWin);
    EXPECT_EQ(hungry->GetMoveStatus(), MoveStatus::Leaving);
    Pass(8);
    EXPECT_TRUE(Guests->ActivatedCustomers().empty());
    EXPECT_EQ(Paid.size(), 1u) << "nothing that landed late is paid again";
    EXPECT_EQ(Liked.size(), 1u);
    EXPECT_EQ(Angry, 0);
}

TEST_F(Customers, AreNotAngryOnceEverythingIsOnItsWay) {
    Open();
    Level->LevelStatistics->DisableRecoverHeart = true;
    auto guest = Seat({Soup, Soup});
    Serve(Soup);
    Pass(0.04);
    Serve(Soup);
    // Next to no patience is left while both soups are still flying. It runs out within the second
    // that follows, yet the guest must pay and not count as angry.
    guest->Mood = 0.001f;
    Pass(1);
    EXPECT_EQ(Angry, 0);
    EXPECT_EQ(Paid.size(), 1u);
}

}  // namespace
}  // namespace Game
