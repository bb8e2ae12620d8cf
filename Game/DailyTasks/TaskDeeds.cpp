// What the tasks of the day and the week count of the player's deeds.
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/DailyTasks/DailyTaskType.h"
#include "Game/DailyTasks/TaskMessages.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/PetHome/Pets.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {

namespace {

using enum DailyTaskType;

// Only sends the message; progress is kept by the task lists. What the number means depends on the
// method: with Add it is an increase, with Equals a value to be reached, or a reset when it is 0,
// as TaskEntry::Count applies it.
void Count(DailyTaskType task, int count = 1, SetValueMethod method = SetValueMethod::Add) {
    Messages().DispatchMessage(MessageKey::DailyTaskWindow_CheckTask, task, count, method);
}

// Reads the level that was just won, without a check for null, so the win has to be told while the
// level and its statistics are still there.
void CountWin() {
    const LevelInfo& level = *Level()->LevelInfo();
    const LevelStatistics& reached = *Level()->LevelStatistics;
    Count(ETT_Wins);
    // Likes count only in levels whose goal is likes, whereas hearts and dishes count after any
    // win.
    if (level.LevelGoal() == LevelGoal::Like) Count(ETT_GetLikes, reached.CurLikeCount);
    Count(ETT_GetHeart, reached.HeartCount);
    Count(ETT_CompleteDish, reached.CurDishCount);
    // Levels with a Diff of 1 count as neither difficult nor normal, though they still count as
    // wins.
    if (level.Diff() == 2) Count(ETT_PassDifficultLevel);
    if (level.Diff() == 0) Count(ETT_PassNormalLevel);
}

// Finds the task kind that belongs to one pet. A pet without a case gives ETT_Invalid, which the
// caller takes as nothing more to count. A new pet with a task of its own needs a case here, and a
// HasPet condition if the task is to be withheld from players without that pet.
DailyTaskType SkillOf(int pet) {
    switch (pet) {
        case Pets::Labrador: return ETT_TriggerSkillOfLabrador;
        case Pets::AmerShort: return ETT_TriggerSkillOfAmerShort;
        case Pets::Siamese: return ETT_TriggerSkillOfSiamese;
        case Pets::Beagle: return ETT_TriggerSkillOfBeagle;
        case Pets::Pomeranian: return ETT_TriggerSkillOfPomeranian;
        case Pets::Doberman: return ETT_TriggerSkillOfDoberman;
        default: return ETT_Invalid;
    }
}

// Turns one deed into the counts of one or more task kinds. Deeds without a case are ignored, so a
// new kind of deed changes no task until it gets one here.
void CountForTasks(Deed deed, const DeedDetails& details) {
    switch (deed) {
        case Deed::StartedLevel: return Count(ETT_PlayLevel);
        case Deed::MadeCombo: return Count(ETT_Combo);
        case Deed::ChasedThief: return Count(ETT_FoundThieves);
        case Deed::UsedPetSkill:
            Count(ETT_TriggerPetSkill);
            // A skill counts for the general task and then for the pet's own: Labrador's advances
            // ETT_TriggerPetSkill and ETT_TriggerSkillOfLabrador. For a pet without its own kind,
            // only the first message is sent.
            if (DailyTaskType own = SkillOf(details.Which); own != ETT_Invalid) Count(own);
            return;
        case Deed::LeftLevel:
        // Needs Equals, as adding 0 would leave the progress where it was.
        case Deed::GaveUpLevel: return Count(ETT_Wins, 0, SetValueMethod::Equals);  // wins in a row
        case Deed::WonLevel: return CountWin();
        case Deed::WonEveryStar: return Count(ETT_PerfectPassLevel);
        case Deed::ClearedLevel: return Count(ETT_ClearLevel);
        case Deed::PlayedDelivery: return Count(ETT_PlayDelivery);
        case Deed::PlayedHunger: return Count(ETT_PlayHungry);
        case Deed::PassedDelivery: return Count(ETT_PassDelivery);
        case Deed::PassedHunger: return Count(ETT_PassHungry);
        // The comma runs both counts, left to right: an upgrade advances the task for either sort
        // and the task for devices alone. Ingredients do the same below.
        case Deed::UpgradedDevice: return Count(ETT_UpgradeDeviceOrIngred), Count(ETT_UpgradeDevice);
        case Deed::UpgradedIngredient: return Count(ETT_UpgradeDeviceOrIngred), Count(ETT_UpgradeIngredient);
        // Here the deed brings its own amount: spending 5 hearts advances the task by 5, not by 1.
        case Deed::SpentHearts: return Count(ETT_ConsumeHeart, details.Count);
        case Deed::RecoveredHeart: return Count(ETT_RecoverHeart);
        // Boosters used before and in a level feed the same task.
        case Deed::UsedBooster:
        case Deed::UsedBoosterInLevel: return Count(ETT_UseProps);
        case Deed::CombinedBoosters: return Count(ETT_UpgradeProps);
        case Deed::PerfectedBooster: return Count(ETT_UpgradePropsToMax);
        case Deed::UpgradedPet: return Count(ETT_UpgradePet);
        case Deed::ChangedClothes: return Count(ETT_ChangeClothes);
        case Deed::ChangedLook: return Count(ETT_ChangeImage);
        case Deed::VisitedClothingShop: return Count(ETT_VisitClothinStore);
        case Deed::BoughtClothes:
            // The deed doesn't say whom the clothes are for, so the pets' table decides: an id
            // found there counts as pet clothing, any other as the player's own. An id present in
            // both tables would count for the pet.
            return Count(Config<PetClothingConfig>().QueryById(details.Which) ? ETT_GetPetClothes
                                                                              : ETT_PurchaseClothes);
        case Deed::SharedPhoto: return Count(ETT_TakePhoto);
        case Deed::SawStory: return Count(ETT_SeeDialouge);
        case Deed::WatchedAlbum: return Count(ETT_WatchAlbum);
        case Deed::DidHomeTask: return Count(ETT_DoDecorationTask);
        case Deed::ChangedFurniture: return Count(ETT_ChangeDecoration);
        case Deed::SignedIn: return Count(ETT_KeepSignIn);
        case Deed::SignedInAnew: return Count(ETT_KeepSignIn, 1, SetValueMethod::Equals);
        case Deed::GotDailyGift: return Count(ETT_ClaimDailyActiveGift);
        case Deed::GotWeeklyGift: return Count(ETT_ClaimWeeklyActiveGift);
        case Deed::TurnedWheel: return Count(ETT_PlayLuckyWheel);
        case Deed::ExchangedThings: return Count(ETT_ExchangeProps);
        case Deed::FedPet: return Count(ETT_FeedPets);
        case Deed::PaidInStore: return Count(ETT_Pay);
        case Deed::PickedUpTownCoins: return Count(ETT_PickupMapCoin);
        case Deed::PickedUpTownGems: return Count(ETT_PickupMapGem);
        case Deed::GotAdvertGems: return Count(ETT_GetAdsGemReward);
        case Deed::CollectedSmiles: return Count(ETT_SmileyCollector, details.Count);
        case Deed::ViewedRanking: return Count(ETT_ViewLeaderboard);
        case Deed::DonatedCoins: return Count(ETT_GuildGoldDonate);
        case Deed::DonatedValuables: return Count(ETT_GuildDiamondDonate);
        case Deed::BoughtInGuildShop: return Count(ETT_PurchaseInGuildShop);
        case Deed::GotGuildWelfare: return Count(ETT_GetGuildWelfare);
        case Deed::CheckedInAtGuild: return Count(ETT_GuildSignIn, details.Count);
        case Deed::FinishedGuildTask: return Count(ETT_ClearGuildQuest);
        case Deed::GatheredGuildExperience: return Count(ETT_GatherGuildExp, details.Count);
        default: return;
    }
}
// CountForTasks is local to these lines and has no other caller, so this registration is its only
// way in.
REGISTER(DeedCounter{1, CountForTasks});

}  // namespace

}  // namespace Game
