/*
 * Checks the money customers leave at their seats: how it is shown, collected by touch, at the end
 * of a level or by a booster, and how thieves and pets interfere. The fixture builds a restaurant
 * around an expense manager, sends the leave message in place of a customer and catches the
 * payment created in answer. Time runs in two ways: PlayFor updates the manager before each frame,
 * which hints and thieves depend on, while Pass lets time go by without that update. What was
 * collected is read from the level's record.
 */
#include "Game/Restaurant/Customer/Expense.h"

#include "Engine/Stage/PointerTarget.h"
#include "Game/DailyTasks/TaskMessages.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/Restaurant/AutoServeMessages.h"
#include "Game/Restaurant/Customer/CollectedExpenseMessages.h"
#include "Game/Restaurant/Customer/CustomerEntity.h"
#include "Game/Restaurant/Customer/ExpenseMessages.h"
#include "Game/Restaurant/Manager/ExpenseManager.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/UI/Pet/PetSkillEffectMessages.h"
#include "Tests/Game/Restaurant/LevelWorld.h"

namespace Game {
namespace {

using namespace MessageKey;

class Payments : public LevelWorld {
protected:
    Payments() { Begin({}); }

    void Begin(LevelEntry row) {
        Play(row);
        // A second Begin must remove the earlier manager at once, or two of them would answer the
        // same leave message.
        if (Manager) Manager->GetObject().DestroyNow();
        // Two places are listed for three seats, so seat 3 has nowhere to put money. One test
        // relies on this.
        auto written = Template::Read(R"(
object Restaurant
    ExpenseManager
        ExpensePos Restaurant/Place1 Restaurant/Place2
    object TipsPos
        object TipsPoint
    object Place1 position=-5,0
    object Place2 position=5,0
    object Seat1
        CustomerSeat Index=1
    object Seat2
        CustomerSeat Index=2
    object Seat3
        CustomerSeat Index=3
)",
                                      "Restaurant.txt");
        // The text after << is evaluated only when the check fails, so an empty error list is not
        // indexed.
        EXPECT_TRUE(written->Errors().empty()) << written->Errors()[0];
        Manager = written->Instantiate()->Get<ExpenseManager>();
        Manager->Expense = Template::Read(R"(
object Payment
    Expense TransTipPrice=./Prices/TipPrice HandAnim=./Hand TextPrice=./Prices TextDishPrice=./Prices/DishPrice \
        TextTipPrice=./Prices/TipPrice
    object Hand active=no
    object Prices
        object DishPrice
            CanvasText
        object TipPrice
            CanvasText
)",
                                          "Expense.txt");
        Manager->Thief = Template::Read("object Thief\n    Thief", "Thief.txt");
        Manager->ExpenseTipPrefab = Template::Read("object Hint", "Hint.txt");
        Manager->Initialize();
    }
    // With these numbers a thief comes after money has lain for 2 seconds and has it 3 seconds
    // later. A probability of 100 makes him certain.
    void BeginWithThieves(float probability) {
        LevelEntry row;
        row.ThiefEnabled = true;
        row.ThiefAppears = 2;
        row.ThiefSteals = 3;
        row.ThiefProbability = probability;
        Begin(row);
    }

    Handle<CustomerSeat> Seat(int index) {
        return Manager->GetObject().Find("Seat" + std::to_string(index))->Get<CustomerSeat>();
    }
    Handle<Expense> Leave(int seat, float dishes = 39.6f, float tips = 7.9f) {
        auto left = std::make_shared<LeaveExpenseData>();
        left->Seat = Seat(seat);
        // Marks the seat as holding money, as it would be after a paying guest. A test can then
        // see whether the manager frees it again.
        left->Seat->IsNoExpense = false;
        left->Gold = dishes;
        left->Tips = tips;
        Handle<Expense> created;
        // The listener writes to a local variable, so it has to be removed before this function
        // returns. If no payment is made, the returned handle stays empty.
        Messages().RegisterMessage(ExpenseEntity_CreateExpense, LifeId(*left->Seat),
                                   [&](Handle<Expense> payment) { created = payment; });
        Tell(CustomerEntity_LeaveExpense, left);
        Messages().RemoveMessage(ExpenseEntity_CreateExpense);
        return created;
    }
    // Entering is enough to collect; no press is needed.
    static void Touch(Handle<Expense> payment) { payment->GetObject().Get<PointerTarget>()->Enter({}); }
    // Runs the level, as its manager would.
    void PlayFor(double seconds) {
        for (; seconds > 0; seconds -= 0.02) {
            Manager->OnUpdateExpenses();
            Frame::Step(0.02);
        }
    }
    bool IsThiefThere() { return static_cast<bool>(Manager->GetObject().GetInChildren<Thief>()); }

    Handle<ExpenseManager> Manager;
};

TEST_F(Payments, CountWhenAFingerPassesOverThem) {
    Handle<Expense> payment = Leave(1);
    // The texts cut the fractions off, 39.6 to 39 and 7.9 to 7, while the record later receives
    // the exact sum of 47.5.
    EXPECT_EQ(payment->TextDishPrice->Text, "39");
    EXPECT_EQ(payment->TextTipPrice->Text, "7");
    EXPECT_FALSE(payment->IsBigMoney);
    PlayFor(1);
    EXPECT_EQ(Record().CurGolds, 0);
    EXPECT_FALSE(Seat(1)->IsNoExpense);

    Level->ChangeStatus(LevelStatus::Paused);
    Touch(payment);
    EXPECT_FALSE(payment->IsGet) << "not while the level rests";
    Level->ChangeStatus(LevelStatus::Running);
    Touch(payment);
    // The second touch must add nothing, or the record would show 95.
    Touch(payment);
    EXPECT_FLOAT_EQ(Record().CurGolds, 47.5f);
    EXPECT_TRUE(Seat(1)->IsNoExpense);
    PlayFor(2);
    EXPECT_FALSE(payment) << "its text has flown away";
    // In all 50 coins count as big money, while the 47.5 above did not.
    EXPECT_TRUE(Leave(1, 40, 10)->IsBigMoney);
}

TEST_F(Payments, AreCollectedAtTheEndWithoutAnybodyUpdatingThem) {
    auto payment = Leave(1);
    Leave(2, 10, 0);
    Tell(LevelManager_ClearingExpense);
    EXPECT_TRUE(Manager->IsClearingExpense);
    // Both sums, 47.5 and 10, are in the record as soon as the message is sent. IsClearingExpense
    // stays set until the payments have flown off, which has to work without the manager's update.
    EXPECT_FLOAT_EQ(Record().CurGolds, 57.5f);
    Pass(1.9);
    EXPECT_FALSE(Manager->IsClearingExpense);
    EXPECT_FALSE(payment);
    PlayFor(0.1);  // a level that goes on
    Tell(LevelManager_ClearingExpense);
    EXPECT_FALSE(Manager->IsClearingExpense) << "nothing is left";
    EXPECT_EQ(Log.Count(LogLevel::Error), 0u);
}

TEST_F(Payments, FreeTheirSeatWhenTheyCanNotLieThere) {
    Leave(3);
    // Without this the seat would stay marked as holding money that nobody can pick up.
    EXPECT_TRUE(Seat(3)->IsNoExpense);
    EXPECT_TRUE(Log.Has("ExpensePos for seat 3"));
    LevelEntry row;
    row.ExpenseSwitch = 1;
    Begin(row);
    EXPECT_FALSE(Leave(1)) << "a level without payments";
    EXPECT_TRUE(Seat(1)->IsNoExpense);
}

TEST_F(Payments, AHandPointsAtOneAndAHintAtSeveral) {
    auto first = Leave(1);
    // The hand appears after about 5 seconds: not yet at 4.8, but there at 5.2.
    PlayFor(4.8);
    EXPECT_FALSE(first->HandAnim->IsActiveSelf());
    PlayFor(0.4);
    EXPECT_TRUE(first->HandAnim->IsActiveSelf());
    auto second = Leave(2);
    PlayFor(0.5);
    // With two payments lying there both hands are gone, not just hidden, and one shared hint
    // takes their place. Collecting either payment removes the hint again.
    EXPECT_FALSE(first->HandAnim);
    EXPECT_FALSE(second->HandAnim);
    Handle<SceneObject> hints = Manager->GetObject().Find("TipsPos/TipsPoint");
    EXPECT_EQ(hints->ChildCount(), 1);
    Touch(second);
    PlayFor(0.1);
    EXPECT_EQ(hints->ChildCount(), 0);
}

TEST_F(Payments, AThiefTakesWhatLiesTooLong) {
    BeginWithThieves(100);
    auto payment = Leave(1);
    PlayFor(1.9);
    EXPECT_FALSE(IsThiefThere());
    PlayFor(0.2);
    EXPECT_TRUE(IsThiefThere());
    Level->ChangeStatus(LevelStatus::Paused);
    // The manager is still updated here, so it has to heed the pause by itself. Five seconds would
    // otherwise complete the theft.
    PlayFor(5);
    EXPECT_TRUE(payment) << "thieves rest with the level";
    Level->ChangeStatus(LevelStatus::Running);
    // With the 2.1 seconds before the pause this makes 5.3, past the 2 + 3 the thief needs. The
    // money still exists but can no longer be collected.
    PlayFor(3.2);
    Touch(payment);
    EXPECT_FALSE(payment->IsGet) << "in his hands already";
    PlayFor(0.5);
    EXPECT_FALSE(payment);
    EXPECT_FALSE(IsThiefThere());
    EXPECT_TRUE(Seat(1)->IsNoExpense);
    EXPECT_EQ(Record().CurGolds, 0);
}

TEST_F(Payments, AThiefRunsWhenThePlayerIsFaster) {
    BeginWithThieves(100);
    auto found = Count(DailyTaskWindow_CheckTask);
    auto payment = Leave(2);
    // Three seconds lie between his arrival at 2 and the theft at 5, so the touch comes in time
    // and reports the daily task once.
    PlayFor(3);
    Touch(payment);
    EXPECT_EQ(*found, 1);
    PlayFor(0.1);
    EXPECT_FALSE(IsThiefThere());
    EXPECT_FLOAT_EQ(Record().CurGolds, 47.5f);

    Touch(Leave(2));
    PlayFor(3);
    EXPECT_FALSE(IsThiefThere()) << "nobody comes for what is gone";
}

TEST_F(Payments, APetFrightensThievesAway) {
    BeginWithThieves(100);
    Record().AddReservePetSkill(PetSkillType::DecreaseThiefProbability, {100});
    Callback arrive;
    // Keeps the arrival callback instead of showing the effect, so the test decides when the pet
    // gets there.
    Messages().RegisterMessage(PetSkill_ShowPetSkillEffect, LifeId(*Level),
                               [&](bool, const auto&, const Callback& onArrival) { arrive = onArrival; });
    auto payment = Leave(1);
    // Eight seconds are longer than the 5 a theft takes, so the payment would be gone had the pet
    // not been called in.
    PlayFor(8);
    ASSERT_TRUE(arrive);
    EXPECT_TRUE(payment);
    arrive();
    PlayFor(0.1);
    EXPECT_FALSE(IsThiefThere());
    PlayFor(5);
    EXPECT_TRUE(payment) << "no second one comes";
}

TEST_F(Payments, ABoosterPicksThemUp) {
    BeginWithThieves(100);
    Info->LevelBuffs.AddBuff(1, 0, EffectType::AutoPickup, -1);
    Callback pickUp;
    Messages().RegisterMessage(LevelManager_CheckAutoPickUp, LifeId(*Level),
                               [&](const auto&, const Callback& collect) { pickUp = collect; });
    auto payment = Leave(1);
    // While the booster runs, a touch does nothing and no thief comes after the usual 2 seconds.
    // The money waits for the callback kept above and is counted the moment that is called.
    Touch(payment);
    PlayFor(3);
    EXPECT_FALSE(payment->IsGet);
    EXPECT_FALSE(IsThiefThere());
    pickUp();
    EXPECT_FLOAT_EQ(Record().CurGolds, 47.5f);
}

}  // namespace
}  // namespace Game
