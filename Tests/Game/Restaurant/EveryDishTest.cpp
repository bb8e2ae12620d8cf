// Every dish of every kitchen, feasts included, at each upgrade: from the first tap to the coin, by touches alone. The
// kitchens come from the tables, so a new one is in here by itself.
#include <set>

#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Debug/Developers.h"
#include "Game/Restaurant/Customer/CustomerMessages.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/RestaurantEntity/MoveAbledSources.h"
#include "Game/Restaurant/RestaurantEntity/UpgradeAnimationEntity.h"
#include "Tests/Game/Restaurant/InKitchen.h"

namespace Game {

// Shared steps for cooking through a kitchen. Upgrade() writes to the profile and comes before
// Open(), which loads the level; Serve() then seats guests and plays until they have left.
// CookAll() joins the last two for all dishes of a level.
class EveryDish : public InKitchen {
protected:
    // All of them as good as that, if they can be.
    static void Upgrade(int region, int upgrade) {
        // An item that ends earlier stays at its own top: asked for 3, one with two levels gets 2.
        for (int id : Upgradable(region)) {
            auto item = Profile<RestaurantProfile>()->GetUpgradableEntryById(id);
            item->Level = std::min(upgrade, item->MaxLevel());
        }
    }
    // Devices come first, then ingredients; both kinds of id are looked up in the profile by the
    // same call.
    static std::vector<int> Upgradable(int region) {
        std::vector<int> ids;
        for (int id : Config<DeviceConfig>().GetCanUpgradeDeviceIdsByRegion(region, -1)) ids.push_back(id);
        for (int id : Config<IngredientConfig>().GetCanUpgradeIngredientIdsByRegion(region, -1)) ids.push_back(id);
        return ids;
    }

    // Nobody comes but those whom the test seats, and nothing ends the level.
    void Open(int levelId, LevelType kind = LevelType::Normal) {
        // One test opens many levels in a row, so none may depend on the energy that the last one
        // left.
        EnergyManager::Instance().ImmediatelyRestoreToMaxEnergy();
        Developers::ChooseLevel(levelId, kind);
        // A copy, so that the changes below stay out of the level's own row. It must be handed
        // over before LoadLevel().
        auto quiet = std::make_shared<LevelEntry>(ChosenLevel().Row());
        quiet->Goal = {LevelGoal::Dish, {1, 2, 3}};
        quiet->Limits = {.Timer = 100};
        quiet->Orders.FixedOrders.clear();
        quiet->Orders.StartWait = 60;
        quiet->Orders.MinWait = quiet->Orders.MaxWait = Patience;
        quiet->SpecialCusProbability = 0;
        quiet->ThiefEnabled = false;
        ChosenLevel().SetLevelEntry(quiet);
        Windows().DestroyAllWindows();
        LoadLevel();
        // A failed ASSERT only leaves this helper, not the test that called it; callers have to
        // look at Level() themselves.
        ASSERT_TRUE(Level() && Level()->IsRunning()) << levelId;
        // Belongs to the running level, so it can only be set after loading.
        Level()->LevelStatistics->ExtraLimitTimer = 1e6f;
        Pass(2);  // what is new is shown first
        Messages().DispatchMessage(MessageKey::CustomerManager_UpdatePresentStatus, false);
    }

    static void Seat(int seat, int dish) {
        Handle<CustomerManager> room = Level()->CustomerManager;
        room->ForceCreateCustomer({dish}, -1, seat);
        // Relies on the newest guest being the last in the list.
        for (const OrderRef& order : room->ActivatedCustomers().back()->GetAllCanCompleteOrders()) {
            order->Id = dish;  // who wants a surprise gets this one
            order->IsUniversal = false;
        }
    }
    // True once all have eaten and paid.
    bool Serve(const std::vector<int>& orders) {
        // The counters run on through the whole level, so the goals are set from where they stand
        // now: with 4 dishes served and 4 orders, this call waits for 8.
        const LevelStatistics& course = *Level()->LevelStatistics;
        Handle<CustomerManager> room = Level()->CustomerManager;
        const int dishes = course.CurDishCount + static_cast<int>(orders.size());
        float coins = course.CurGolds;
        for (size_t seat = 0; seat < orders.size(); ++seat) {
            Seat(static_cast<int>(seat), orders[seat]);
            coins += static_cast<float>(Config<DishConfig>().GetDishPrice(orders[seat]));
        }
        // All three are needed: a dish counts before its coins are in, and a guest may still be in
        // the room after either. Coins may exceed the sum of the prices.
        auto isOver = [&] {
            return course.CurDishCount >= dishes && course.CurGolds >= coins && room->ActivatedCustomers().empty();
        };
        // The deadline is in game time. Each turn makes one move of the player and then lets a
        // tenth of a second pass.
        for (double end = Clock::Time() + Patience; Clock::Time() < end && !isOver(); Pass(0.1)) {
            Act();
            // Boards empty again as dishes go out, so they are looked at in every turn and the
            // highest number is kept, across all levels of the test.
            for (const auto& board : Level()->WorkTable->GetAllInChildren<MultipleTouchContainer>())
                _portions[board->AmountLinkId] = std::max(_portions[board->AmountLinkId], board->PortionsLeft());
        }
        // Asked once more, because the last Pass() may have finished the round just as time ran
        // out.
        return isOver();
    }

    void CookAll(int levelId, LevelType kind = LevelType::Normal) {
        Open(levelId, kind);
        if (!Level()) return;
        // The dishes are taken in overlapping pairs: A, B, C gives A B A B, then B C B C, then C A
        // C A, the last one wrapping round to the start.
        const std::vector<int> dishes =
            Config<DishConfig>().DishesForRegionAndLevel(Level()->LevelInfo()->Region(), levelId);
        EXPECT_GT(dishes.size(), 2u) << levelId;
        for (size_t i = 0; i < dishes.size(); ++i) {
            // Two of each: a device has to do its work again, and to tell one dish from the other.
            const int dish = dishes[i], next = dishes[(i + 1) % dishes.size()];
            if (Serve({dish, next, dish, next})) continue;
            ADD_FAILURE() << "level " << levelId << ": dish " << dish << " or " << next << " isn't served; there are "
                          << WhatLiesThere();
            // Starts afresh, so that guests and food left from the failed round don't spoil the
            // next pair.
            Open(levelId, kind);
        }
        EXPECT_EQ(Level()->LevelStatistics->CurLostCustomerCount, 0) << levelId;
    }
    // Lists the places that hold something, each with its parent's name and the ids on it, to show
    // where the cooking got stuck.
    static std::string WhatLiesThere() {
        std::string all;
        for (const auto& place : Level()->WorkTable->GetAllInChildren<ProductContainer>()) {
            if (place->IsEmpty()) continue;
            all += "\n    " + place->GetObject().Parent()->Name() + "/" + place->Name() + ":";
            for (int id : On(place)) all += " " + std::to_string(id);
        }
        return all;
    }
    // The set turns an error that is logged in every frame into a single failure.
    void ExpectNoErrors() {
        std::set<std::string> errors;
        for (const std::string& error : Log.Texts(LogLevel::Error)) errors.insert(error);
        for (const std::string& error : errors) ADD_FAILURE() << error;
    }

    // Used twice: as the wait between guests in Open() and as the time limit of one Serve().
    static constexpr double Patience = 60;
    std::map<int, int> _portions;  // by board: the most that it held
};

// A class of its own, because tests with a parameter and plain TEST_F tests can't share one
// fixture.
class EveryDishAt : public EveryDish, public testing::WithParamInterface<int> {};

TEST_P(EveryDishAt, UpgradeGoesFromTheFirstTapToTheCoin) {
    const int upgrade = GetParam();
    for (int levelId : LastLevels()) {
        Upgrade(Config<LevelConfig>().GetRegionById(levelId), upgrade);
        CookAll(levelId);
    }
    const DeviceConfig& devices = Config<DeviceConfig>();
    // Boards that were never seen with a portion are left out. One upgrade holds for the whole
    // test, so a single number is right for each board.
    for (const auto& [board, most] : _portions)
        if (most > 0 && devices.IsGrowingPortions(board))
            EXPECT_EQ(most, devices.GetCookerNum(board, upgrade)) << "sold with board " << board;
    ExpectNoErrors();
}

INSTANTIATE_TEST_SUITE_P(Each, EveryDishAt, testing::Values(1, 2, 3));

TEST_F(EveryDish, OfAFeastGoesFromTheFirstTapToTheCoin) {
    // No Upgrade() here: feasts are cooked with whatever the profile holds.
    for (const auto& [levelId, kind] : LevelsOfAll())
        if (kind == LevelType::Activity) CookAll(levelId, kind);
    ExpectNoErrors();
}

// The machine that fills the cups stands before them, and lets none of them go on the way.
TEST_F(EveryDish, OfAnUrnStandsWhereFingersFindIt) {
    // Counted so that the test can't pass by finding no urn at all.
    int urns = 0;
    for (const auto& [levelId, kind] : LevelsOfAll()) {
        Open(levelId, kind);
        auto urn = Level()->WorkTable->GetInChildren<MoveAbledContainer>();
        if (!urn) continue;
        ++urns;
        // One tap on the urn for each cup in use; the comma keeps the pause under the same
        // condition.
        for (const auto& cup : urn->_movedTrans)
            if (cup->IsActive()) Tap(*urn->Owner()), Pass(0.6);
        Pass(12);
        for (const auto& cup : urn->_movedTrans) {
            if (!cup->IsActive()) continue;
            EXPECT_TRUE(cup->Get<ProductContainer>()->IsReadyToServe()) << levelId << " " << cup->Name();
            // The first collider found at the cup's middle has to be the cup itself, or a finger
            // there would reach something else.
            const auto touched = Collider::PickAll(cup->Position().XY());
            EXPECT_TRUE(!touched.empty() && touched[0]->Owner() == cup) << levelId << " " << cup->Name();
        }
        for (const auto& steam : urn->WorkAni) EXPECT_EQ(steam->PlayingAnimation(), "idle") << levelId;
    }
    EXPECT_GE(urns, 10);
}

// Two plates could take the last thing; only one guest wants it.
TEST_F(EveryDish, GetsItsToppingThoughAnotherPlateComesFirst) {
    const DishConfig& dishes = Config<DishConfig>();
    int tried = 0;
    for (int levelId : LastLevels()) {
        Open(levelId);
        const auto all = dishes.DishesForRegionAndLevel(Level()->LevelInfo()->Region(), levelId);
        for (int wanted : all)
            for (int other : all) {
                Food laid = dishes.GetIngredients(wanted);
                const Food otherFood = dishes.GetIngredients(other);
                // The last ingredient is taken as the topping, and the rest is what already lies
                // on the second plate.
                const int topping = laid.back();
                laid.pop_back();
                auto crate = BoxOf(topping);
                auto plates = crate ? crate->_target.As<ContainerGroup>() : nullptr;
                // A pair is only of use if the other dish lacks the topping, something is left
                // without it, and the crate fills a group of at least two plates.
                if (laid.empty() || Has(otherFood, topping) || !plates || plates->ProductContainers.size() < 2)
                    continue;
                auto first = plates->ProductContainers[0], second = plates->ProductContainers[1];
                if (!first->ServesCustomers() || !first->UseSprite || !second->IsActiveAndEnabled() ||
                    dishes.QueryById(wanted)->DishGroup != dishes.QueryById(other)->DishGroup)
                    continue;
                // The level is opened once for many pairs, so the plates still hold the food of
                // the last one.
                for (const auto& place : {first, second}) place->RemoveProduct();
                first->ForceReceivedDish(other);
                second->ForceReceivedIngredients(laid);
                Seat(0, wanted);
                Seat(1, other);
                Tap(*crate->Owner());
                // If wanted is {1, 2, 3} and other is {1, 2}, both plates hold the same and either
                // may become the wanted dish. If other is {1}, only the second plate is right.
                const bool isRight = Same(On(second), dishes.GetIngredients(wanted)) ||
                                     (Same(laid, otherFood) && Same(On(first), dishes.GetIngredients(wanted)));
                EXPECT_TRUE(isRight) << wanted << " beside " << other;
                // Both guests must be gone before the next pair is seated at 0 and 1.
                Level()->CustomerManager->WalkOffAllCustomer();
                Pass(8);
                ++tried;
            }
    }
    EXPECT_GT(tried, 50);
}

// What a purchase changes is shown at the start of the next level.
TEST_F(EveryDish, HasItsUpgradesShown) {
    for (int levelId : LastLevels()) {
        Open(levelId);
        // Compares two sources: the ids that the scene's animations name, and those that the
        // tables offer for upgrade.
        std::set<int> shown;
        for (const auto& node : Level()->WorkTable->GetAllInChildren<UpgradeAnimationEntity>(true))
            shown.insert(node->LinkedId);
        for (int id : Upgradable(Config<LevelConfig>().GetRegionById(levelId)))
            EXPECT_TRUE(shown.contains(id)) << "nobody sees the upgrade of " << id;
    }
}

TEST_F(EveryDish, ThatIsPressedTakesTheSecondsThatAreSold) {
    int presses = 0;
    for (int upgrade : {1, 2, 3})
        for (int levelId : LastLevels()) {
            const int region = Config<LevelConfig>().GetRegionById(levelId);
            const auto devices = Config<DeviceConfig>().GetCanUpgradeDeviceIdsByRegion(region, -1);
            // Only a press wants fewer pieces when it is better.
            if (std::ranges::none_of(devices, [](int id) {
                    // Portions of {3, 2, 1} mark a kitchen with a press; {1, 2, 3} or equal
                    // numbers don't.
                    const auto portions = Config<DeviceConfig>().GetPortions(id);
                    return portions.front() > portions.back();
                }))
                continue;
            Upgrade(region, upgrade);
            Open(levelId);
            auto press = Level()->WorkTable->GetInChildren<EnergyStorageContainer>();
            ASSERT_TRUE(press) << levelId;
            Handle<IngredientContainer> crate = BoxOf(press->AcceptIngredientId.at(0));
            // The clock starts after loading and before the first tap. The loop relies on Tap() to
            // move time on, and gives up after 20 seconds if the press never gets ready.
            const double begun = Clock::Time();
            while (!press->IsReadyToServe() && Clock::Time() < begun + 20) Tap(crate->GetObject());
            const float sold = Config<DeviceConfig>().GetCookTime(press->LinkedId(), upgrade);
            EXPECT_NEAR(Clock::Time() - begun, sold, 0.5) << levelId << " at " << upgrade;
            ++presses;
        }
    // Three upgrades in at least four kitchens; fewer would mean that the filter above has lost
    // some.
    EXPECT_GE(presses, 12);
}

}  // namespace Game
