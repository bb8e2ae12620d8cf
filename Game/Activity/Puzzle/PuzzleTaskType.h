// What tasks of the jigsaw quest count; whoever does such a thing reports it with Puzzle_CheckTasks.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

ENUM(PuzzleTaskType, Invalid = -1, AccumulatedLogin = 1, SpeechesOfTheGuild, PlayDelivery, FeedPets,
     TryOnDifferentClothing, HelpGuildMembers, WatchAds, ServingCustomersWhoAreNotAngry, DonateGoldCoinsToTheGuild,
     CompleteDailyTasks, UsingPropsInLevels, ReplaceFurniture, PlayHungry)

}  // namespace Game
