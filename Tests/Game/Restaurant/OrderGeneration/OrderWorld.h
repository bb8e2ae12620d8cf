// A diner with two groups of dishes: burgers, of which there are simple and complex ones, and coffee.
#pragma once

#include "Engine/Core/Random.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/DishGroupConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Tests/Game/SaveWorld.h"

namespace Game {

// Tests derive from this and adjust Row or replace a table before they create orders. The numbers
// below are chosen so that expected counts and prices can be worked out by hand.
class OrderWorld : public SaveWorld {
protected:
    static constexpr int Burger = 24001001, BigBurger = 24001002, Coffee = 24001003, LateBurger = 24001004;

    OrderWorld() {
        Start();
        // A fixed seed makes the drawn dishes the same in each run.
        Random::Shared().Seed(7);
        // Gold lists the price per upgrade. Only the first ingredient has a recommended upgrade,
        // at level 21001005, so the second stays at 20 in expected prices.
        Use<IngredientConfig>(R"(
            23000101 Region=1 MaxLevel=3 Gold=10,12,14 RecomLevels=21001005
            23000102 Region=1 MaxLevel=3 Gold=20,22,24)");
        // LateBurger belongs to the burger group but opens at 21001009, after the level in Row, so
        // it must not be ordered.
        Use<DishConfig>(R"(
            24001001 Region=1 Cmplx=1 DishGroup=25001001 Ingredients=23000101 MinLevel=21001001
            24001002 Region=1 Cmplx=4 DishGroup=25001001 Ingredients=23000101,23000102 MinLevel=21001001
            24001003 Region=1 Cmplx=2 DishGroup=25001002 Ingredients=23000102 MinLevel=21001001
            24001004 Region=1 Cmplx=9 DishGroup=25001001 Ingredients=23000102 MinLevel=21001009)");
        // With weights of 3 and 1, forty dishes are thirty burgers and ten coffees.
        Use<DishGroupConfig>(R"(
            25001001 Region=1 Num=1 Type=1 Weight=3 Dishes=24001001,24001002,24001004
            25001002 Region=1 Num=2 Type=4 Weight=1 Dishes=24001003)");
        Row.Id = 21001001;
        Row.Region = 1;
        Row.Goal = {LevelGoal::Dish, {10, 15, 20}};
        // Equal bounds leave no room for chance in the density.
        Row.Orders.MinDensity = Row.Orders.MaxDensity = 2;
        Row.Orders.MinWait = 20;
        Row.Orders.MaxWait = 40;
    }

    // What the player's last failure of the level has left.
    MissionEntry& LastTry() { return *Profile<PlayerBehaviorProfile>()->QueryMissionById(Row.Id); }

    LevelEntry Row;
};

}  // namespace Game
