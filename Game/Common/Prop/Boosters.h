// The rows of ConsumablesConfig that code asks for.
#pragma once

namespace Game::Boosters {

// Used in a level
inline constexpr int Chocolate = 12010011, Cake = 12010021, Recipe = 12010091, LunchBox = 12010101,
                     TimeFreezer = 12010241;
// Chosen before it; what can be combined has better ones behind it
inline constexpr int OrganicFood = 12020031, BestOrganicFood = 12020033, QuickFlame = 12020041,
                     BestQuickFlame = 12020043, SafePan = 12020051, Violin = 12020071;
// Offered when it is lost
inline constexpr int Hourglass = 12030111, BestHourglass = 12030113, Doorbell = 12030121, BestDoorbell = 12030123,
                     SecondChance = 12030131;

inline constexpr int EndlessHearts = 12040141, Heart = 12040146;
inline constexpr int Biscuit = 12050151, Sausage = 12050152, Feast = 12050153;  // for pets
inline constexpr int RandomPieces = 12060171, ChallengeToken = 12080201, AdTicket = 12100251,
                     GuildExperience = 12110261;

}  // namespace Game::Boosters
