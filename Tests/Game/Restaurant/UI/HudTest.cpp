/*
 * Checks the display of a running level: goals, limits, clock, flying coins, lights and buffs. A
 * test builds a LevelEntry with Row, starts level and display with Play, and then acts as the rest
 * of the game would, by sending messages or changing LevelStatistics. Results are read from texts,
 * positions and the children of the display after some frames have passed. Level and Hud are
 * shared by the whole fixture and replaced by Play, so tests that play several rows destroy the
 * old display first.
 */
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Prop/OneMoreTimeMessages.h"
#include "Game/Restaurant/Customer/CollectedExpenseMessages.h"
#include "Game/Restaurant/Customer/ComboMessages.h"
#include "Game/Restaurant/Customer/Expense.h"
#include "Game/Restaurant/Customer/ServedOrderMessages.h"
#include "Game/Restaurant/LevelGoalMessages.h"
#include "Game/Restaurant/LevelHelpMessages.h"
#include "Game/Restaurant/LevelStatisticsMessages.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/SettlementMessages.h"
#include "Game/Restaurant/UI/Pet/PetSkillEffectMessages.h"
#include "Game/Restaurant/UI/Pet/ReservedPetSkillMessages.h"
#include "Tests/Game/Restaurant/UI/HudWorld.h"

namespace Game {
namespace {

class HudTest : public HudWorld {
protected:
    // Counts direct children of the display by the beginning of their name, so "Fly" covers both
    // FlyCoin and FlyGoal. Objects already marked for destruction can still hang in the tree and
    // are left out.
    int Flying(std::string_view name) {
        int count = 0;
        for (const Handle<SceneObject>& child : Hud->GetObject().Children())
            count += child->Name().starts_with(name) && !child->IsDestroying();
        return count;
    }
};

TEST_F(HudTest, ShowsTheWayToThreeStars) {
    Play(Row(LevelGoal::Gold, {100, 200, 300}, 80));
    EXPECT_EQ(TextOf("Root/ScoreGoal/Numbers/Max"), "/100");
    EXPECT_EQ(TextOf("Root/SideGoal/Now"), "80");
    Handle<GameLevelScoreGoalItem> goal = Hud->LevelScoreGoalItem;
    goal->FixValue = 0;
    // The shares fit straight lines through 0.6 at 100, 0.8 at 200 and 1 at 300: 50 is half of
    // 0.6, and 150 lies midway between 0.6 and 0.8. Beyond the last star the share stays at 1.
    for (auto [value, share] : {std::pair{0, 0.0f}, {50, 0.3f}, {150, 0.7f}, {250, 0.9f}, {300, 1.0f}, {900, 1.0f}})
        EXPECT_NEAR(goal->GetCurPercent(value), share, 0.001f) << value;

    // 200 gold passes the first two stars in one go, so the display has to end at the third goal
    // without resting at "/200".
    Level->LevelStatistics->AddGold(200);
    // The update runs on by itself after Detach; the 1.5 seconds below give it time to finish.
    goal->UpdateValue(Level->LevelGoalReached()).Detach();
    Pass(1.5);
    EXPECT_EQ(TextOf("Root/ScoreGoal/Numbers/Now"), "200");
    EXPECT_EQ(TextOf("Root/ScoreGoal/Numbers/Max"), "/300") << "both stars at once";
    EXPECT_EQ(Part("Root/ScoreGoal/Next")->Position().X, Part("Root/ScoreGoal/Star3")->Position().X);
    Save("HudGold");
}

TEST_F(HudTest, IconsWaitForTheIntroInItsOrder) {
    struct Case {
        bool NoGuestLeaves, NoTrash, NoBurn;
        std::vector<std::string> Targets;
    };
    // The order is score, side goal, then limits. With three limits the side goal drops out, so
    // the list stays at four icons.
    for (const Case& each :
         {Case{false, false, false, {"Root/ScoreGoal/Icon", "Root/SideGoal/Icon"}},
          Case{true,
               false,
               true,
               {"Root/ScoreGoal/Icon", "Root/SideGoal/Icon", "Root/Limits/0/Icon", "Root/Limits/1/Icon"}},
          Case{true,
               true,
               true,
               {"Root/ScoreGoal/Icon", "Root/Limits/0/Icon", "Root/Limits/1/Icon", "Root/Limits/2/Icon"}}}) {
        LevelEntry row = Row(LevelGoal::Dish, {5, 8, 10});
        row.Limits.NoAwayVistors = each.NoGuestLeaves;
        row.Limits.NoTrash = each.NoTrash;
        row.Limits.NoBurn = each.NoBurn;
        Play(row);
        Handle<SceneObject> limits = Part("Root/Limits");
        // Gives the limits their index as name, so that paths such as "Root/Limits/0/Icon" find
        // them.
        for (int i = 0; i < limits->ChildCount(); ++i) limits->Child(i)->SetName(std::to_string(i));
        ASSERT_EQ(Hud->GoalTargets().size(), each.Targets.size());
        for (size_t i = 0; i < each.Targets.size(); ++i) {
            EXPECT_EQ(Hud->GoalTargets()[i]->Owner(), Part(each.Targets[i])) << each.Targets[i];
            // Transparent but already in place: the icons become visible when the message below
            // reports the end of the intro flight.
            EXPECT_EQ(Hud->GoalTargets()[i]->Tint.A, 0);
        }
        bool hasLimit = limits->ChildCount() > 0;
        EXPECT_EQ(Part("Root/Line")->IsActive(), hasLimit);
        EXPECT_EQ(Hud->RootTrans->Width(), hasLimit ? GameTargetHud::LimitedWidth : 800);
        Tell(MessageKey::LevelManager_FlyGoalTargetEnd);
        for (const auto& icon : Hud->GoalTargets()) EXPECT_EQ(icon->Tint.A, 1);
        Save("HudLimits" + std::to_string(limits->ChildCount()), {1024, 768});
        // Destroyed at once rather than at the end of a frame, so the next row starts without the
        // old display and level.
        Hud->GetObject().DestroyNow();
        Level->GetObject().DestroyNow();
    }
}

TEST_F(HudTest, KeepsClearOfNotches) {
    Play(Row(LevelGoal::Gold, {100, 200, 300}, 80));
    float left = Part("LeftNode")->Position().X, right = Part("RightNode")->Position().X;
    Hud->GetObject().DestroyNow();
    // Set before Play, so the new display starts with the notches. The later change reaches a
    // display that already exists, which is why it needs ScreenChanged.
    Phone.SafeArea = {100, 0, 3126, 1536};
    Play(Row(LevelGoal::Gold, {100, 200, 300}, 80));
    Frame::Step(0.02);
    // The camera shows 2 * 7.68 units for 1536 pixels, so 100 pixels are one unit. On the right,
    // 3326 - 3126 = 200 pixels would be two units, but the shift stops at 1.2.
    EXPECT_NEAR(Part("LeftNode")->Position().X - left, 1, 0.01f);
    EXPECT_NEAR(Part("RightNode")->Position().X - right, -1.2f, 0.01f) << "but never far";
    Phone.SafeArea = {0, 0, 3326, 1536};
    Phone.ScreenChanged();
    Frame::Step(0.02);
    EXPECT_NEAR(Part("LeftNode")->Position().X, left, 0.01f);
    EXPECT_NEAR(Part("RightNode")->Position().X, right, 0.01f);
}

// Pictures are missing in this test, which must change nothing.
TEST_F(HudTest, LightsActInFixedTimeAndBeforeTheResult) {
    Play(Row(LevelGoal::Gold, {100, 200, 300}, 80));
    std::string done;
    Hud->ShowRayLightEffect({-8, -5}, false, Part("Root"), [&] { done += "a"; });
    // Without a target the light must still call back, or whatever waits for it would hang.
    Hud->ShowRayLightEffect({}, false, nullptr, [&] { done += "b"; });
    // An empty callback has to be accepted as well.
    Tell(MessageKey::PetSkill_ShowPetSkillEffect, false, Part("Root"), Callback());
    Pass(0.2);
    Save("HudLight");
    // 0.26 seconds have passed and nothing has acted; after 0.38 both have. The moment therefore
    // lies between these two, whatever pictures could be loaded.
    Pass(0.06);
    EXPECT_EQ(done, "");
    Pass(0.12);
    EXPECT_EQ(done, "ab");

    Hud->ShowRayLightEffect({}, true, Part("Root"), [&] {
        done += "c";
        Hud->ShowRayLightEffect({}, false, Part("Root"), [&] { done += "d"; });
    });
    // The settlement must not wait for lights. It finishes "c" at once, and also "d", which starts
    // only inside the callback of "c"; no frame passes in between.
    Tell(MessageKey::LevelManager_StartSettlement);
    EXPECT_EQ(done, "abcd");
    Pass(1);
    EXPECT_EQ(done, "abcd") << "each acts once";
}

TEST_F(HudTest, PaymentsAndCombosFlyAsTheGoalWants) {
    struct Case {
        LevelGoal Goal;
        bool IsBig;
        float Tips;
        int PaymentCoins, ComboCoins, ComboGoals;
    };
    // With Gold as goal a plain payment sends 5 coins, a big one with a tip 8. With Tips as goal
    // coins fly only if there is a tip, and with Like none do. A combo sends coins for Gold and a
    // single goal for Combo.
    for (const Case& each : {Case{LevelGoal::Gold, false, 0, 5, 4, 0}, Case{LevelGoal::Gold, true, 3, 8, 4, 0},
                             Case{LevelGoal::Tips, false, 0, 0, 0, 0}, Case{LevelGoal::Tips, false, 2, 5, 0, 0},
                             Case{LevelGoal::Combo, false, 0, 5, 0, 1}, Case{LevelGoal::Like, true, 3, 0, 0, 0}}) {
        Play(Row(each.Goal, {100, 200, 300}, 80));
        Handle<Expense> payment = SceneObject::Create("Payment")->Add<Expense>();
        payment->IsBigMoney = each.IsBig;
        payment->Tips = each.Tips;
        Tell(MessageKey::ExpenseEntity_GetExpense, payment);
        EXPECT_EQ(Flying("FlyCoin"), each.PaymentCoins) << EnumName(each.Goal);
        Tell(MessageKey::ComboBrand_FlyGold, 9, payment->Owner(), true);
        // No frame has passed since the payment, so its coins are still in the air and are counted
        // along.
        EXPECT_EQ(Flying("FlyCoin"), each.PaymentCoins + each.ComboCoins) << EnumName(each.Goal);
        EXPECT_EQ(Flying("FlyGoal"), each.ComboGoals) << EnumName(each.Goal);
        Pass(1);
        EXPECT_EQ(Flying("Fly"), 0);
        Hud->GetObject().DestroyNow();
        Level->GetObject().DestroyNow();
    }
}

TEST_F(HudTest, EachLandedGoalMayBringOneMoreByThePet) {
    Play(Row(LevelGoal::Dish, {5, 8, 10}));
    auto extra = Count(MessageKey::LevelManager_GetExtraGoal);
    Handle<SceneObject> dish = SceneObject::Create("Dish");
    // The skill has to be reserved before the order is completed, since it acts on the goals of
    // that order.
    Tell(MessageKey::PetManager_AddReservePetSkill, PetSkillType::GetExtraGoal, std::vector<float>{100, 2.9f});
    Tell(MessageKey::OrderEntity_CompleteOrderEnd, dish, true, 3);
    Pass(0.08);
    EXPECT_EQ(Flying("FlyGoal"), 2) << "one after the other";
    dish->Destroy();  // its customer leaves; what it earned counts all the same
    Pass(1);
    EXPECT_EQ(*extra, 3);
    // Three goals from the order and three extra ones make six.
    EXPECT_EQ(Level->LevelStatistics->CurDishCount, 6);
}

TEST_F(HudTest, TheLastSecondsAreCountedDown) {
    Play(Row(LevelGoal::Gold, {100, 200, 300}, 20));
    // Play creates just the main display, so the warning is made and initialized by the test.
    auto warning = Make("InsufficientTimeTips")->Get<InsufficientTimeTips>();
    warning->Initialize();
    Handle<SceneObject> glow = warning->Tips->Owner(), icon = Part("Root/SideGoal/Icon");
    struct Case {
        float Passed;
        const char* Shown;
        bool IsCounted;
    };
    // The text rounds up: 20 - 9.6 = 10.4 shows "11", and 20 - 19.95 = 0.05 still shows "1"
    // although the countdown has ended. The last case goes back to 8 seconds left, so that the
    // checks below find the warning switched on.
    for (const Case& each : {Case{9.6f, "11", false}, Case{10, "10", true}, Case{19.6f, "1", true},
                             Case{19.95f, "1", false}, Case{20, "0", false}, Case{12, "8", true}}) {
        Level->LevelStatistics->IntervalTime = each.Passed;
        Tell(MessageKey::LevelStatistics_AddIntervalTime, SideGoal::Time);
        Frame::Step(0.02);
        EXPECT_EQ(TextOf("Root/SideGoal/Now"), each.Shown);
        EXPECT_EQ(Hud->Countdown->IsActive(), each.IsCounted) << each.Passed;
    }
    EXPECT_TRUE(glow->IsActive());
    Pass(0.3);
    EXPECT_GT(icon->LocalScale().X, 1) << "it pulses";
    Save("HudLastSeconds");
    // Frozen time is no reason to hurry, so the glow goes out although 8 seconds are left.
    Level->LevelStatistics->FreezingTime = 2;
    Frame::Step(0.02);
    EXPECT_FALSE(glow->IsActive());
    // The freeze is lifted first, so that the reached goal alone keeps the glow off.
    Level->LevelStatistics->FreezingTime = 0;
    Level->LevelStatistics->AddGold(300);
    Frame::Step(0.02);
    EXPECT_FALSE(glow->IsActive()) << "nothing is missing any more";
}

TEST_F(HudTest, AFreezeStopsTheClockAndHandsTheIconBack) {
    Play(Row(LevelGoal::Gold, {100, 200, 300}, 80));
    Handle<SceneObject> icon = Part("Root/SideGoal/Icon"), freezer = Part("Root/SideGoal/Freezer");
    // The freezer first flies to the clock. The level pauses for that time: at 0.4 seconds the
    // icons have changed places, at 0.7 the level runs again.
    Tell(MessageKey::LevelStatistics_AddFreezingTime, 5, Part("RightNode/Tools"));
    EXPECT_EQ(Level->Status(), LevelStatus::Paused);
    Pass(0.4);
    EXPECT_FALSE(icon->IsActive());
    EXPECT_TRUE(freezer->IsActive());
    EXPECT_EQ(Level->Status(), LevelStatus::Paused);
    Pass(0.3);
    EXPECT_TRUE(Level->IsRunning());
    PassLevelTime(1);
    EXPECT_EQ(TextOf("Root/SideGoal/Freezer/Time/Text"), "4");
    // PassLevelTime did add a second, but it was taken from the 5 frozen ones: "4" are left and
    // the level still has its 80.
    EXPECT_EQ(Level->RemainingTime(), 80);
    Save("HudFrozen");
    // Together with the second before this makes 5.1, just past the end of the freeze.
    PassLevelTime(4.1f);
    EXPECT_TRUE(icon->IsActive());
    EXPECT_FALSE(freezer->IsActive());
}

TEST_F(HudTest, ALostLevelGoesOnOnlyWithABooster) {
    Play(Row(LevelGoal::Gold, {100, 200, 300}, 20));
    Level->LevelStatistics->IntervalTime = 20;
    Level->ChangeStatus(LevelStatus::Paused);
    Tell(MessageKey::LevelManager_UsePropResume, SecondChance);
    // Without a booster in stock the message must neither resume the level nor leave touches
    // locked.
    Tell(MessageKey::LevelManager_UsePropResume, Hourglass);
    Pass(4);
    EXPECT_EQ(Level->Status(), LevelStatus::Paused) << "the player has none";
    EXPECT_TRUE(UITouchController::IsEnabled());

    Own(Hourglass, 1);
    Tell(MessageKey::LevelManager_UsePropResume, Hourglass);
    // The hourglass takes between 2.5 and 3.1 seconds, with touches locked until the level runs
    // again. It adds its 10 seconds to the 0 that were left.
    Pass(2.5);
    EXPECT_EQ(Level->Status(), LevelStatus::Paused);
    EXPECT_FALSE(UITouchController::IsEnabled());
    Pass(0.6);
    EXPECT_TRUE(Level->IsRunning());
    EXPECT_TRUE(UITouchController::IsEnabled());
    EXPECT_EQ(TextOf("Root/SideGoal/Now"), "10");
    EXPECT_EQ(Held(Hourglass), 0);

    auto helped = Count(MessageKey::OneMoreTime_RecoverAllCustomer);
    Own(SecondChance, 1);
    Level->ChangeStatus(LevelStatus::Paused);
    Tell(MessageKey::LevelManager_UsePropResume, SecondChance);
    // This booster resumes the level within the message itself, without a frame passing.
    EXPECT_TRUE(Level->IsRunning());
    EXPECT_EQ(*helped, 1);
}

TEST_F(HudTest, BuffsCountTheirUses) {
    // Buffs added before Play have to be picked up when the display starts; SafePan below joins
    // while it is running.
    Info->LevelBuffs.AddBuff(Organic, false);
    Info->LevelBuffs.AddBuff(12020081, false);
    Play(Row(LevelGoal::Gold, {100, 200, 300}, 80));
    Pass(0.1);
    // Tells a buff without a counter, "", from one that has left the bar, "gone".
    auto count = [&](EffectType type) {
        Handle<CountBuffItem> item = Hud->BuffCountBar->GetBuffItem(type);
        return item ? item->TextCount->Text : "gone";
    };
    EXPECT_EQ(count(EffectType::OrganicFood), "");
    EXPECT_EQ(count(EffectType::NoThrowAway), "3");
    Save("HudBuffs");
    Info->LevelBuffs.CostBuff(EffectType::NoThrowAway, true);
    EXPECT_EQ(count(EffectType::NoThrowAway), "2");
    // One of three uses is spent above; these two take the last, and the item has to disappear
    // instead of showing "0".
    for (int i = 0; i < 2; ++i) Info->LevelBuffs.CostBuff(EffectType::NoThrowAway, true);
    EXPECT_EQ(count(EffectType::NoThrowAway), "gone");

    Info->LevelBuffs.AddBuff(SafePan, true);  // in the pause window
    Pass(0.1);
    EXPECT_EQ(count(EffectType::NoBurnt), "");
}

}  // namespace
}  // namespace Game
