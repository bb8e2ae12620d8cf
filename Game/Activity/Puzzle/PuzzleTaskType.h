// What tasks of the jigsaw quest count. Places say Did(Deed::…); PuzzleDeeds.cpp tells which task that is.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

ENUM(PuzzleTaskType, Invalid = -1, AccumulatedLogin = 1, SpeechesOfTheGuild, PlayDelivery, FeedPets,
     TryOnDifferentClothing, HelpGuildMembers, WatchAds, ServingCustomersWhoAreNotAngry, DonateGoldCoinsToTheGuild,
     CompleteDailyTasks, UsingPropsInLevels, ReplaceFurniture, PlayHungry)

}  // namespace Game
