// Configurations of events that come with the seasons. A requirement is a number of passed levels.
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Engine/Data/DateTime.h"
#include "Game/Common/Prop/Reward.h"

namespace Game {

struct CalendarReward {
    std::vector<Reward> Daily;
    std::vector<Reward> Extra;
    RECORD(CalendarReward, Daily, Extra)
};

struct Calendar {
    std::string ProductId;
    std::vector<Reward> InstantRewards;
    float Discount = 0;
    // The day is the place in the list, as CalendarReward holds no day number: entry 0 is the
    // first day, and moving an entry moves its rewards to another day.
    std::vector<CalendarReward> CalendarRewards;  // one for each day
    RECORD(Calendar, ProductId, InstantRewards, Discount, CalendarRewards)
};

struct AdventCalendarConfig {
    std::vector<Calendar> Calendars;
    RECORD(AdventCalendarConfig, Calendars)
};

// With RequirementToShow 20 and RequirementToJoin 30, a player who has passed 25 levels sees the
// event but can't join it yet.
struct ChristmasMapConfig {
    int RequirementToShow = 0;
    int RequirementToJoin = 0;
    std::vector<Reward> FinalRewards;
    RECORD(ChristmasMapConfig, RequirementToShow, RequirementToJoin, FinalRewards)
};

struct LevelRewards {
    int Level = 0;
    std::vector<Reward> FreeRewards;
    std::vector<Reward> PremiumRewards;
    RECORD(LevelRewards, Level, FreeRewards, PremiumRewards)
};

// One restaurant in spite of the plural: MiniMapConfig holds a list of these, each with its own
// products and its own start and end.
struct FoodFestivalRestaurants {
    int RestaurantId = 0;
    std::string ProductId1;
    std::string ProductId2;
    int Discount = 0;
    DateTime StartTime;
    DateTime EndTime;
    std::vector<LevelRewards> Rewards;
    RECORD(FoodFestivalRestaurants, RestaurantId, ProductId1, ProductId2, Discount, StartTime, EndTime, Rewards)
};

struct MiniMapConfig {
    int Requirement = 0;
    std::vector<FoodFestivalRestaurants> Restaurants;
    std::vector<std::vector<Reward>> KeyRewards;
    // The type is written with Game:: because the member bears the same name, which inside this
    // struct means the member.
    std::vector<Game::LevelRewards> LevelRewards;
    RECORD(MiniMapConfig, Requirement, Restaurants, KeyRewards, LevelRewards)
};

struct PuzzleChestItem {
    std::vector<Reward> Rewards;
    // Carried in the item itself, so the chest is known without relying on the item's place in
    // PuzzleChests.
    int ChestIndex = 0;
    RECORD(PuzzleChestItem, Rewards, ChestIndex)
};

struct PuzzleConfig {
    std::string EventType;
    std::vector<PuzzleChestItem> PuzzleChests;
    RECORD(PuzzleConfig, EventType, PuzzleChests)
};

}  // namespace Game
