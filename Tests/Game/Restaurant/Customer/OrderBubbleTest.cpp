/*
 * Tests the bubble that shows a guest's orders: its layout, its opening and closing, and how
 * served dishes are matched to orders, paid and announced. In most tests Open() starts the level,
 * With() seats a guest and hands back the bubble, and Serve() offers a dish. Pass() then moves
 * time on to just before or after the moment a change is due, so the durations are part of what is
 * tested.
 */
#include "Game/Activity/Entity/IActivityScoreInLevel.h"
#include "Game/Restaurant/Customer/ComboMessages.h"
#include "Game/Restaurant/Customer/MenuActivityScore.h"
#include "Game/Restaurant/Customer/OrderMessages.h"
#include "Game/Restaurant/Customer/ServedOrderMessages.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Tests/Game/Restaurant/Customer/GuestWorld.h"

namespace Game {
namespace {

class Bubble : public GuestWorld {
protected:
    // Keeps the guest in Guest as well, since tests go on to reserve, pay or read the price
    // through it; a second call replaces the earlier one.
    Handle<OrderEntity> With(const std::vector<int>& order) {
        Guest = Seat(order);
        return Guest->Menu;
    }
    Handle<CustomerEntity> Guest;
};

TEST_F(Bubble, SetsItsDishesOutAroundTheMiddle) {
    Open();
    struct Case {
        // Two dishes are centred as one stack with a gap of 10: 100 + 10 + 60 reaches from 85 to
        // -85, so the middles are at 35 and -55. With three, the middle dish itself stays at 0 and
        // the others are stacked from it: 30 + 10 + 50 = 90 and -(30 + 10 + 40) = -80.
        std::vector<float> Heights, Places;
    };
    for (const Case& each : {Case{{100}, {0}}, {{100, 60}, {35, -55}}, {{100, 60, 80}, {90, 0, -80}}}) {
        auto menu = With(std::vector(each.Heights.size(), Soup));
        for (size_t i = 0; i < each.Heights.size(); ++i) menu->Orders[i]->RectTrans->SetHeight(each.Heights[i]);
        menu->UpdateLayout(true);
        for (size_t i = 0; i < each.Places.size(); ++i)
            EXPECT_FLOAT_EQ(menu->Orders[i]->Go->LocalPosition().Y, each.Places[i]);
    }
}

TEST_F(Bubble, PopsOpenAndTakesNothingAfterItHasBegunToClose) {
    Open();
    auto menu = With({Soup});
    menu->HideMenu();
    Pass(0.2);
    EXPECT_FALSE(menu->Root->IsActiveSelf());
    int opened = 0;
    // The callback comes at the end of the opening: nothing yet after 0.1 seconds, exactly one
    // call by 0.26.
    menu->ShowMenu([&] { ++opened; });
    Pass(0.1);
    EXPECT_FALSE(menu->IsOpening());
    Pass(0.16);
    EXPECT_TRUE(menu->IsOpening());
    EXPECT_EQ(opened, 1);

    // Closing after 0.06 seconds drops the pending callback too, so the count stays at 1.
    menu->ShowMenu([&] { ++opened; });
    Pass(0.06);
    menu->HideMenu();
    Pass(0.3);
    EXPECT_FALSE(menu->IsOpening());
    EXPECT_EQ(opened, 1);
}

TEST_F(Bubble, FillsItsDishesInOrderAndSkipsWhatIsPromised) {
    Open();
    auto menu = With({Soup, Soup, Cake});
    auto soup = Plate(Soup);
    // The promise goes to the first soup, so the next plate must fill the second one. A third
    // finds no open order and is refused, although the promised soup isn't eaten yet.
    OrderRef promised = Guest->TryReserveTheOrder(soup);
    EXPECT_EQ(promised, menu->Orders[0]);
    EXPECT_TRUE(Serve(Soup));
    EXPECT_TRUE(menu->Orders[1]->IsDone);
    EXPECT_FALSE(Serve(Soup));
    Guest->PayForTheOrder(soup, promised);
    Pass(1);
    // Both soups are gone once paid and faded; only the cake remains.
    EXPECT_EQ(menu->Orders.size(), 1u);
}

TEST_F(Bubble, TellsTheComboOfEachDishAndFliesItInADishLevel) {
    for (bool countsDishes : {false, true}) {
        // The goal has to be in the row before Open() starts the level. The first round runs with
        // the goal as the fixture left it.
        if (countsDishes) Row->Goal = {LevelGoal::Dish, {100}};
        Open();
        std::string story;
        On(MessageKey::OrderEntity_CompleteOrder, [&](Vec3) { story += "complete "; });
        On(MessageKey::ComboPlayControl_ShowCombo, [&](Vec3, int) { story += "combo "; });
        On(MessageKey::OrderEntity_CompleteOrderEnd, [&](Handle<SceneObject>, bool, int) { story += "end "; });
        With({Soup, Cake});
        Serve(Soup);
        Pass(0.26);
        EXPECT_EQ(story, "complete combo ");
        // By now 0.58 seconds have passed, and the end is told only where dishes are the goal.
        Pass(0.32);
        EXPECT_EQ(story, countsDishes ? "complete combo end " : "complete combo ");
        Stage::Clear();
    }
}

TEST_F(Bubble, BendsTheWayOfAPlateToEitherSide) {
    struct Case {
        Vec2 Bubble, Order;
        bool OtherSide;
        // The middle (3, 4) has the direction (0.6, 0.8), which gives offsets of 0.32 in X and
        // 0.24 in Y. OtherSide turns both signs; swapping the ends turns only that of Y. In the
        // last case the middle is the origin itself, which has no direction, and the point must
        // stay there.
        Vec2 Point;
    };
    // The middle is 5 from the origin, and a fifth of the distance is 0.4.
    for (const Case& each : {Case{{2, 4}, {4, 4}, false, {3.32f, 3.76f}},
                             {{2, 4}, {4, 4}, true, {2.68f, 4.24f}},
                             {{4, 4}, {2, 4}, false, {3.32f, 4.24f}},
                             {{4, 4}, {2, 4}, true, {2.68f, 3.76f}},
                             {{-1, 0}, {1, 0}, false, {0, 0}}}) {
        Vec3 point = OrderEntity::ControlPoint(each.Bubble, each.Order, each.OtherSide);
        EXPECT_NEAR(point.X, each.Point.X, 0.001);
        EXPECT_NEAR(point.Y, each.Point.Y, 0.001);
    }
}

TEST_F(Bubble, TakesAnyDishAfterABoosterHasRestoredIt) {
    Open();
    With({Soup, Cake});
    Guest->RecoverOrder(nullptr);
    EXPECT_FALSE(Serve(Soup)) << "while it turns, nothing fits";
    Pass(0.5);
    EXPECT_TRUE(Guest->IsUpdateMood());
    // Neither tea was ordered: a restored order accepts what comes, and the price follows the
    // dishes served.
    EXPECT_TRUE(Serve(Tea));
    EXPECT_TRUE(Serve(Tea));
    EXPECT_EQ(Guest->OrdersPrice, 160) << "what was eaten is paid";
}

TEST_F(Bubble, ThatTakesAnythingIsServedLastWhileItsOwnerHasAHeartLeft) {
    BubbleKind = "UniversalOrderEntity";
    Open({Soup, Soup, Soup});
    // The empty list still yields three orders in this kind of bubble.
    auto menu = With({});
    ASSERT_EQ(menu->Orders.size(), 3u);
    EXPECT_EQ(menu->Orders[2]->Id, 2);
    EXPECT_EQ(Guest->GetPayForPriority(), 1);
    // The priority is worked out from the mood at the time of asking, so the same guest moves from
    // 1 to 0.
    Guest->Mood = 3.9f;
    EXPECT_EQ(Guest->GetPayForPriority(), 0);
    for (int dish : {Tea, Cake, Soup}) EXPECT_TRUE(Serve(dish));
    EXPECT_EQ(Guest->OrdersPrice, 160);
}

TEST_F(Bubble, HidesItsSecretEveryFewSeconds) {
    Open({Soup, Cake});
    auto made = Template::Read(R"(
object Menu
    MysteryOrderEntity Root=./Root OrderRoot=./Root/Orders BuffListLeft=./Root BuffListRight=./Root MysteryOrderGo=Any
    object Root
        object Orders
)",
                               "Test.txt")
                    ->Instantiate();
    auto menu = made->Get<MysteryOrderEntity>();
    menu->Reset();
    for (int dish : {Soup, Cake}) menu->AddOrder(dish, Level->ProductManager->CreateOrder(dish, 0, menu->OrderRoot));
    auto isDishSeen = [&](int i) { return menu->Orders[static_cast<size_t>(i)]->Go->Child(0)->IsActiveSelf(); };
    auto isCoverSeen = [&](int i) { return menu->Orders[static_cast<size_t>(i)]->Go->Child(1)->IsActiveSelf(); };
    menu->ShowMenu({}, true);
    Pass(3.1);
    EXPECT_TRUE(!isDishSeen(0) && isCoverSeen(0));
    // Completed while covered, the order must lose its cover without showing the dish again.
    menu->CompleteOrder(menu->Orders[0], false);
    EXPECT_TRUE(!isDishSeen(0) && !isCoverSeen(0));
    Pass(0.2);
    Pass(2.9);
    ASSERT_EQ(menu->Orders.size(), 1u);
    // The cake has moved up to index 0, and the next change of the cycle has uncovered it.
    EXPECT_TRUE(isDishSeen(0) && !isCoverSeen(0));
    menu->HideMenu();
    // Longer than one phase of the cycle: a hidden menu must no longer cover its dishes.
    Pass(4);
    EXPECT_TRUE(isDishSeen(0));
}

}  // namespace
}  // namespace Game
