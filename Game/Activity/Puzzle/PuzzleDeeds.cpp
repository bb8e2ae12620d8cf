// What the jigsaw quest counts of the player's deeds.
#include "Game/Activity/Puzzle/PuzzleMessages.h"
#include "Game/Activity/Puzzle/PuzzleTaskType.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/DailyTasks/DailyTaskType.h"

namespace Game {

// Goes by message because the profile's CheckTaskProgress is private. Each call adds 1 to the one
// open task of that kind, and changes nothing if there is none.
static void Count(PuzzleTaskType task) {
    Messages().DispatchMessage(MessageKey::Puzzle_CheckTasks, task, 1, SetValueMethod::Add);
}

// Translates a deed into the kind of task it counts for; other deeds are ignored. Ads and logins
// have no case here because the profile counts them itself, in OnAdsCompleted and
// CheckLastLoginTime. A new kind of task needs a case here or a count of its own, or it stays at
// 0.
static void CountForJigsaw(Deed deed, const DeedDetails&) {
    switch (deed) {
        case Deed::ServedCalmGuest: return Count(PuzzleTaskType::ServingCustomersWhoAreNotAngry);
        case Deed::UsedBoosterInLevel: return Count(PuzzleTaskType::UsingPropsInLevels);
        case Deed::FedPet: return Count(PuzzleTaskType::FeedPets);
        case Deed::ChangedFurniture: return Count(PuzzleTaskType::ReplaceFurniture);
        case Deed::GotDailyGift: return Count(PuzzleTaskType::CompleteDailyTasks);
        case Deed::TriedOnClothes: return Count(PuzzleTaskType::TryOnDifferentClothing);
        case Deed::SpokeInGuild: return Count(PuzzleTaskType::SpeechesOfTheGuild);
        case Deed::HelpedGuildmate: return Count(PuzzleTaskType::HelpGuildMembers);
        case Deed::DonatedCoins: return Count(PuzzleTaskType::DonateGoldCoinsToTheGuild);
        case Deed::PlayedDelivery: return Count(PuzzleTaskType::PlayDelivery);
        case Deed::PlayedHunger: return Count(PuzzleTaskType::PlayHungry);
        default: return;
    }
}
REGISTER(DeedCounter{3, CountForJigsaw});

}  // namespace Game
