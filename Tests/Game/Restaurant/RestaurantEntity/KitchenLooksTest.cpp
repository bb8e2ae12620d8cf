/*
 * Enters the authored levels and measures what a player would see and touch: distances between
 * things, orders beside the display, leftovers of a closed display, and the effect of upgrades and
 * boosters. Level() is the level entered last, so handles are fetched again after an Enter.
 * Purchases and levels go through the profile and must be set before the level they should show in
 * is entered. Tests that change the screen put it back to 1920 by 1080.
 */
#include <gtest/gtest.h>

#include "Engine/Animation/Skeleton.h"
#include "Engine/Graphics/DrawList.h"
#include "Engine/Stage/Collider.h"
#include "Game/Restaurant/Customer/CustomerEntity.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/RestaurantEntity/Base/ProductContainer.h"
#include "Game/Restaurant/RestaurantEntity/Model/CookerTimer.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"
#include "Game/Restaurant/Touch/ContainerTapResponder.h"
#include "Game/Restaurant/UI/GameTarget/GameTargetHud.h"
#include "Tests/Game/Photograph.h"
#include "Tests/Game/Restaurant/InKitchen.h"

namespace Game {

// The authored kitchens, as fingers and eyes find them.
class KitchenLooks : public InKitchen {
protected:
    // Phone and renderer must both have the new size before the change is announced; the short
    // wait lets the layout follow.
    void Show(Vec2 screen) {
        Phone.ScreenSize = screen;
        Renderer::SetWindowSize(static_cast<int>(screen.X), static_cast<int>(screen.Y));
        Phone.ScreenChanged();
        Pass(0.1);
    }
};

TEST_F(KitchenLooks, FingersTellAllThingsApart) {
    constexpr float Diagonal = 152.4f, Finger = 8.5f;  // millimetres, on phones of six inches
    for (int levelId : LastLevels()) {
        for (int upgrade : {1, 3}) {
            // Tries the whole range of device and ingredient ids and skips those without an entry.
            // It has to happen before Enter, so that the kitchen is built with these levels.
            for (int kind : {22000000, 23000000})
                for (int id = kind + 101; id < kind + 1800; ++id)
                    if (auto entity = Profile<RestaurantProfile>()->GetUpgradableEntryById(id)) entity->Level = upgrade;
            Enter(levelId);
            ASSERT_TRUE(Level() && Level()->IsRunning());
            Pass(5);
            Photograph("Kitchen" + std::to_string(levelId) + "_" + std::to_string(upgrade));
        }
        // Gathered after the loop above, so these things belong to the kitchen at upgrade 3.
        std::vector<Handle<ContainerTapResponder>> things =
            Level()->WorkTable->GetAllInChildren<ContainerTapResponder>();
        EXPECT_GT(things.size(), 8u);
        for (Vec2 screen : {Vec2{1920, 1080}, {2340, 1080}, {2400, 1080}}) {
            Show(screen);
            // At 1920 by 1080 the diagonal is about 2203 pixels, so a pixel is about 0.069 mm and
            // a finger about 123 pixels. At 2400 by 1080 a finger takes about 147.
            const float millimetres = Diagonal / screen.Length();
            auto onScreen = [](const auto& thing) {
                return Camera::Main()->ToScreen(thing->GetObject().Position().XY());
            };
            for (size_t i = 0; i < things.size(); ++i) {
                // A centre must lie at least half a finger from the left and right edges.
                EXPECT_GE(onScreen(things[i]).X * millimetres, Finger / 2) << things[i]->Name();
                EXPECT_LE(onScreen(things[i]).X * millimetres, screen.X * millimetres - Finger / 2);
                for (size_t other = 0; other < i; ++other) {
                    Vec2 way = onScreen(things[i]) - onScreen(things[other]);
                    // The larger of the two distances counts, so things straight above one another
                    // are fine if they are a finger apart in height. Starting below `i` compares
                    // each pair once.
                    EXPECT_GE(std::max(std::abs(way.X), std::abs(way.Y)) * millimetres, Finger)
                        << things[i]->GetObject().Parent()->Name() << "/" << things[i]->Name() << " and "
                        << things[other]->GetObject().Parent()->Name() << "/" << things[other]->Name() << " at "
                        << screen.X;
                }
            }
            Rect pause = Level()->TargetHud->PauseBtn->GetObject().Get<CanvasRect>()->WorldBox();
            Vec2 size = Camera::Main()->ToScreen({pause.Right(), pause.Y}) - Camera::Main()->ToScreen({pause.X, pause.Y});
            EXPECT_GE(size.X * millimetres, Finger) << "the buttons of the display, at " << screen.X;
        }
        Show({1920, 1080});
    }
}

TEST_F(KitchenLooks, TheDisplayHidesNoOrder) {
    Enter(21001010);
    const std::vector<int> dishes = Config<DishConfig>().DishesForRegionAndLevel(1, 21001010);
    // Three dishes for each of four seats make long orders everywhere. The level must offer at
    // least three, as the list is read without a check.
    for (int seat = 0; seat < 4; ++seat)
        Level()->CustomerManager->ForceCreateCustomer({dishes[0], dishes[1], dishes[2]}, -1, seat);
    for (Vec2 screen : {Vec2{1920, 1080}, {2400, 1080}}) {
        Show(screen);
        Photograph("Orders" + std::to_string(static_cast<int>(screen.X)));
        // Measured anew for each screen, as the display may shift with the width.
        const float display = Level()->TargetHud->RootBg->GetObject().Get<CanvasRect>()->WorldBox().Y;
        for (const Handle<CustomerEntity>& guest : Level()->CustomerManager->ActivatedCustomers()) {
            Rect order = guest->Menu->MenuBackground->GetObject().Get<CanvasRect>()->WorldBox();
            EXPECT_LE(order.Bottom(), display) << "seat " << guest->SeatIndex() << " at " << screen.X;
        }
    }
    Show({1920, 1080});
}

// A canvas group fades only what belongs to its canvas.
TEST_F(KitchenLooks, NothingOfADisplayThatHasGoneHangsInTheAir) {
    Profile<RestaurantProfile>()->LevelId = 21002005;
    for (const char* result : {"CustomerOverWin", "LostCustomer"}) {
        Enter(21001010);
        Pass(2);
        // Makes sure the display has skeletons to leave behind; without them the loop below would
        // prove little.
        EXPECT_GE(Level()->TargetHud->GetObject().GetAllInChildren<Skeleton>().size(), 3u);
        Settings::Set("Result", result);
        Pass(4);
        // This window doesn't have to appear, and is closed only if it does.
        if (Windows().IsShowingWindow("GameFailReasonWindow")) TouchIn("GameFailReasonWindow", "BaseInfo/BtnClose");
        Pass(1);
        for (const Handle<Skeleton>& drawn : SceneObject::FindComponents<Skeleton>()) {
            Handle<CanvasGroup> group = drawn->GetObject().GetInParents<CanvasGroup>();
            // A skeleton outside any canvas group passes. It fails only if its group has faded to
            // 0 while its own tint still shows.
            EXPECT_FALSE(group && group->Alpha == 0 && drawn->Tint.A > 0) << drawn->Name() << " after " << result;
        }
    }
}

// Quicker, more at a time, and of better stuff.
TEST_F(KitchenLooks, WhatCoinsBuyIsSeenInTheNextLevel) {
    // Before is played ahead of the purchase and Next after it, so the two runs differ by the
    // upgrade.
    struct Purchase {
        int City, Device, Before, Next;
        std::string Crate, Pans;
    };
    for (const Purchase& each : {Purchase{34001, 22000204, 21002002, 21002003, "Dumplings", "Steamer"},
                                 Purchase{34002, 22000601, 21006003, 21006004, "Eggs", "EggPans"}}) {
        auto restaurants = Profile<RestaurantProfile>();
        restaurants->SetCurCityId(each.City);
        auto cook = [&](int level) {
            Enter(level);
            Pass(5);  // what is new is shown first
            TapOn(each.Crate);
            double begun = Clock::Time();
            while (!Place(each.Pans + "/Place1")->IsReadyToServe() && Clock::Time() < begun + 20) Frame::Step(Step);
            Photograph("Upgrade" + std::to_string(level));
            return Clock::Time() - begun;
        };
        auto countPans = [&] {
            // Children that are switched off don't count, so a place that appears with the upgrade
            // raises the number.
            return std::ranges::count_if(Level()->WorkTable->Find(each.Pans)->Children(),
                                         [](const auto& place) { return place->IsActive(); });
        };
        const double time = cook(each.Before);
        const auto pans = countPans();

        auto device = restaurants->GetUpgradableEntryById(each.Device);
        // Sets the purse to exactly the price, whatever it held before.
        Profile<CurrencyProfile>()->GetCurrencyData(PriceOfUpgrade(*device).CoinId)->Amount =
            PriceOfUpgrade(*device).Coins;
        ASSERT_NE(BuyUpgrade(each.Device), UpgradeResult::TooExpensive);
        // An upgrade that takes time is hurried to its end, so that it can be received before the
        // next level begins.
        if (device->IsUpgrading) device->SpeedUpOverTime();
        device->TryReceiving();
        EXPECT_LT(cook(each.Next), time - 1) << each.Pans;
        EXPECT_GT(countPans(), pans) << each.Pans;
    }
}

TEST_F(KitchenLooks, BoostersAreSeenOnTheDevicesTheyHelp) {
    Enter(21001010);
    Pass(1.5);
    LevelBuffData& buffs = Level()->LevelInfo()->LevelBuffs;
    Handle<ProductContainer> griddle = Place("Griddle/Place1");
    auto isCovered = [&] { return griddle->NoBurntPan->Entity->GetObject().IsActive(); };
    EXPECT_FALSE(isCovered());
    TapOn("Patties");
    auto burns = [&] {
        auto ring = griddle->GetObject().GetInChildren<CookerTimer>();
        return ring && ring->BurntNode->IsActive();
    };
    // Looks every half second for up to 10 seconds, and stops early so that the patty is only
    // starting to burn.
    for (int i = 0; i < 20 && !burns(); ++i) Pass(0.5);
    EXPECT_TRUE(burns());
    buffs.AddBuff(1, -1, EffectType::NoBurnt, -1);
    EXPECT_FALSE(burns());
    // The cover is only expected on an empty pan, so the burning patty goes first. The state is
    // then updated by hand, and the wait leaves time for the cover to appear.
    griddle->RemoveProduct();
    griddle->NoBurntPan->UpdateBurntState();
    Pass(1.2);
    EXPECT_TRUE(isCovered());
    TapOn("Patties");
    Photograph("PatientPan");

    // The patty in the first place is still raw, so the next tap fills the second place, which the
    // buff makes ready with no time passing.
    EXPECT_FALSE(griddle->IsReadyToServe());
    buffs.AddBuff(2, 100, EffectType::FlashPot, 3);
    TapOn("Patties");
    Handle<ProductContainer> second = Place("Griddle/Place2");
    EXPECT_TRUE(second->IsReadyToServe());
    EXPECT_TRUE(second->ProductHolder->ProductCooking->GetObject().Find("Flash")->IsActive());
    Photograph("QuickFlame");
}

}  // namespace Game
