// What the player did. The place where it happened says so in one line, and knows nobody who counts it:
//
//     Did(Deed::ServedCalmGuest);
//     Did(Deed::SpentHearts, {.Count = 2});
//
// Whoever counts such things (tasks, guild, jigsaw, achievements, an event) registers from its own .cpp file:
//
//     REGISTER(DeedCounter{5, CountForSoupFestival});
#pragma once

#include "Game/Common/Utilities/Registered.h"
#include "Game/Engine.h"

namespace Game {

enum class Deed : int {
    // In a level. Its statistics still stand while it is told.
    StartedLevel,
    ServedCalmGuest,
    MadeCombo,
    ChasedThief,
    UsedPetSkill,  // Which: the pet
    LostLevel,     // the player may still buy a way to go on
    LeftLevel,     // by the pause window
    GaveUpLevel,   // after it was lost
    WonLevel,
    WonEveryStar,
    ClearedLevel,    // a win, once everybody has heard of it
    PlayedDelivery,  // the wave challenges, begun
    PlayedHunger,
    PassedDelivery,  // and to the last wave
    PassedHunger,

    // The restaurants.
    OpenedFirstRestaurant,  // the game opens it
    OpenedRestaurant,
    LearntDishes,  // Count: all dishes and devices that there are so far
    UpgradedDevice,
    UpgradedIngredient,
    GotBetterDevice,  // one that begins above its first level; Count: how far
    GotBetterIngredient,
    PerfectedDevice,  // nothing is left to upgrade
    PerfectedIngredient,

    // Hearts, boosters and pets.
    SpentHearts,
    LostHeartInLevel,
    RecoveredHeart,      // in the window for more hearts
    UsedBooster,         // Which: the booster
    UsedBoosterInLevel,  // the same; a use counts as one of the two
    CombinedBoosters,
    PerfectedBooster,  // two became the best one of their kind
    GotPet,
    GotPetPieces,
    UpgradedPet,
    FedPet,
    GotClothing,  // Which: a single piece
    ChangedClothes,
    ChangedLook,  // her face or hair
    VisitedClothingShop,
    TriedOnClothes,  // there
    BoughtClothes,   // however many at once
    SharedPhoto,
    SawStory,  // to its end
    WatchedAlbum,

    // Home.
    DidHomeTask,
    GotFurniture,
    ChangedFurniture,  // for another look; the first new one is no change

    // Every day.
    SignedIn,
    SignedInAnew,   // after a pause that breaks the row
    GotDailyGift,   // for a task of the day
    GotWeeklyGift,  // and of the week
    TurnedWheel,
    ExchangedThings,

    StartedGame,  // has left the start screen

    // Among others.
    ServedSmilingGuest,  // whose smile an event collects
    CollectedSmiles,     // Count: of a level that was won
    ViewedRanking,

    // In the guild.
    SpokeInGuild,
    AskedForHearts,  // and the guild heard it
    HelpedGuildmate,
    LikedGuildNews,
    DonatedCoins,
    DonatedValuables,  // gems or boosters
    BoughtInGuildShop,
    GotGuildWelfare,          // the present of the week
    CheckedInAtGuild,         // Count: the points it brought
    FinishedGuildTask,
    GatheredGuildExperience,  // Count

    // Real money and adverts.
    PaidInStore,
    PickedUpTownCoins,  // the bubble over a street
    PickedUpTownGems,
    GotAdvertGems,  // the day's pack
};

struct DeedDetails {
    int Count = 1;
    int Which = 0;  // the id of what it was done with
};

struct DeedCounter {
    int Turn;  // who counts first, where several count the same
    void (*Count)(Deed deed, const DeedDetails& details);
};

// One that fails to count is logged; the others still do.
void Did(Deed deed, const DeedDetails& details = {});

}  // namespace Game
