/*
 * Registers tests that say whether a task of a given kind can be done by this player at this
 * moment. Each test gets the row of the task and answers from live profiles and tables, so the
 * same row may pass today and fail tomorrow. IsPossible is a plain function pointer, so no lambda
 * here may capture; what varies between similar tests is passed as a template argument instead, as
 * with the table, the pet or the challenge. Nothing is kept between calls.
 */
#include <algorithm>

#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkProfile.h"
#include "Game/Ads/AdsGemPackProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/DailyTasks/DailyTaskConfig.h"
#include "Game/DailyTasks/TaskCondition.h"
#include "Game/DailyTasks/TaskList.h"
#include "Game/Decoration/DecorationTaskConfig.h"
#include "Game/Decoration/DecorationTaskProfile.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/Shop/DressUpShopController.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/PetHome/Pets.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/Model/LevelType.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankProfile.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankProfile.h"

namespace Game {

namespace {

using enum DailyTaskType;

int Level() {
    return Profile<RestaurantProfile>()->LevelId;
}
bool IsWeekly(const DailyTaskEntry& task) {
    return task.Is(RefreshType::WeeklyTask);
}
// Weekly tasks pass at any level, the others only strictly below the given level, so on reaching
// it a player no longer gets them.
bool IsWeeklyOrForBeginners(const DailyTaskEntry& task) {
    return IsWeekly(task) || Level() < Levels::Numbered(2, 52);
}

// As many steps as the task wants, of devices or of food, in the kitchens that are open.
template <class Table>
bool CanStillUpgrade(const DailyTaskEntry& task) {
    // Adds up the levels still to be gained over the whole table and compares the sum with the
    // task's count. The steps may be spread: a task for 3 passes with one device that has 3 levels
    // left, or with three that have 1 each.
    Handle<RestaurantProfile> kitchens = Profile<RestaurantProfile>();
    int steps = 0;
    for (const auto& row : Config<Table>().AllEntries()) {
        // Rows that can't be upgraded, or that ask for a higher level than the player's, add
        // nothing.
        if (row.NotUpgrade == 1 || row.MinLevel > Level()) continue;
        const auto known = kitchens->FindEntity(row.Id);
        // An item that the profile doesn't know counts as level 1: with a MaxLevel of 5 it adds 4
        // steps, while one known at level 3 adds 2. The floor of 0 keeps an item above its maximum
        // from taking away steps that others offer.
        steps += std::max(0, row.MaxLevel - (known ? known->Level : 1));
    }
    return steps >= task.CompleteParam;
}

// Where each level is new, a day has enough of them anyway.
REGISTER(TaskCondition{{ETT_GetLikes, ETT_GetHeart, ETT_Wins, ETT_PassNormalLevel, ETT_PassDifficultLevel,
                        ETT_SeeDialouge, ETT_CompleteDish},
                       [](const DailyTaskEntry& task) {
                           // A daily task of these kinds needs a player past the given level or a
                           // champion rank that is active; the level itself is not yet enough.
                           return IsWeekly(task) || Level() > Levels::Numbered(25, 59) ||
                                  Profile<ChampionRankProfile>()->GetStatus() == ActivityStatus::IsActive;
                       }});
REGISTER(TaskCondition{{ETT_ChangeClothes, ETT_TakePhoto}, IsWeeklyOrForBeginners});
REGISTER(TaskCondition{{ETT_UpgradeDevice}, [](const DailyTaskEntry& task) {
                           // The cheap test comes first, so the table is walked only for tasks
                           // that pass it.
                           return IsWeeklyOrForBeginners(task) && CanStillUpgrade<DeviceConfig>(task);
                       }});
REGISTER(TaskCondition{{ETT_UpgradeIngredient}, [](const DailyTaskEntry& task) {
                           return IsWeeklyOrForBeginners(task) && CanStillUpgrade<IngredientConfig>(task);
                       }});

REGISTER(TaskCondition{{ETT_UpgradeProps, ETT_UpgradePropsToMax}, [](const DailyTaskEntry&) {
                           return Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::BoosterUpgrades);
                       }});
REGISTER(TaskCondition{{ETT_ViewAds, ETT_GetAdsGemReward}, [](const DailyTaskEntry&) {
                           return Profile<AdsGemPackProfile>()->GetStatus() == ActivityStatus::IsActive;
                       }});
REGISTER(TaskCondition{{ETT_DoDecorationTask}, [](const DailyTaskEntry&) {
                           // The last unlock task stands for all of them: once it is either
                           // completed or finished, there is no decoration left to ask for. Either
                           // state alone rules the task out.
                           const int last = Config<DecorationTaskConfig>().GetLastUnlockTaskId();
                           Handle<DecorationTaskProfile> home = Profile<DecorationTaskProfile>();
                           return !home->CheckIsCompleted(last) && !home->CheckTaskFinished(last);
                       }});
REGISTER(TaskCondition{{ETT_PurchaseClothes},
                       [](const DailyTaskEntry&) { return !DressUpShopController().IsOwnedAllShopClothing(); }});

// Pets

REGISTER(TaskCondition{{ETT_FeedPets},
                       [](const DailyTaskEntry&) { return Profile<PetProfile>()->QueryCanSelectPets().size() > 1; }});
REGISTER(TaskCondition{{ETT_GetPetClothes},
                       [](const DailyTaskEntry&) { return !Config<PetClothingConfig>().IsOwnedAllClothing(); }});
// The pet is a template argument because a lambda that captured it would not convert to
// IsPossible.
template <int Pet>
bool HasPet(const DailyTaskEntry&) {
    return Profile<PetProfile>()->CheckContainsPet(Pet);
}
REGISTER(TaskCondition{{ETT_TriggerSkillOfLabrador}, HasPet<Pets::Labrador>});
REGISTER(TaskCondition{{ETT_TriggerSkillOfAmerShort}, HasPet<Pets::AmerShort>});
REGISTER(TaskCondition{{ETT_TriggerSkillOfDoberman}, HasPet<Pets::Doberman>});
REGISTER(TaskCondition{{ETT_TriggerSkillOfSiamese}, HasPet<Pets::Siamese>});
REGISTER(TaskCondition{{ETT_TriggerSkillOfBeagle}, HasPet<Pets::Beagle>});
REGISTER(TaskCondition{{ETT_TriggerSkillOfPomeranian}, HasPet<Pets::Pomeranian>});

// Events

// The challenges take turns, and one that is shut today may not open again before the list is renewed.
bool AreChallengesKnown() {
    return Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::WaveChallenges);
}
template <LevelType Challenge>
bool IsChallengeOpen(const DailyTaskEntry& task) {
    const int event = Config<AmusementParkConfig>().GetEventIdByLevelType(Challenge);
    auto challenge = Profile<AmusementParkProfile>()->QueryByEventId(event);
    // CheckEvent comes before IsActivated and LeftTimes are read, and it runs even while the
    // challenges are locked, since the tests are joined only after it.
    challenge->CheckEvent();
    // The turns that are left must cover the whole task: one that asks for 3 is withheld when only
    // 2 remain.
    return AreChallengesKnown() && challenge->IsActivated() && challenge->LeftTimes >= task.CompleteParam;
}
REGISTER(TaskCondition{{ETT_PlayDelivery, ETT_PassDelivery}, IsChallengeOpen<LevelType::DeliveryChallenge>});
REGISTER(TaskCondition{{ETT_PlayHungry, ETT_PassHungry}, IsChallengeOpen<LevelType::HungerChallenge>});
REGISTER(TaskCondition{{ETT_ExchangeProps}, [](const DailyTaskEntry&) {
                           return AreChallengesKnown() && Profile<AmusementParkProfile>()->AnyActivityActived();
                       }});

REGISTER(TaskCondition{{ETT_SmileyCollector}, [](const DailyTaskEntry&) {
                           // Six hours in seconds, 21600. With exactly that much time left the
                           // task is still given.
                           constexpr double EnoughToCollect = 6 * 60 * 60;
                           return Profile<SmileyRankProfile>()->GetEndRemainTime() >= EnoughToCollect;
                       }});
REGISTER(TaskCondition{{GTT_ServeSmilingCustomer}, [](const DailyTaskEntry&) {
                           return Profile<SmileyRankProfile>()->GetStatus() == ActivityStatus::IsActive;
                       }});

}  // namespace

}  // namespace Game
