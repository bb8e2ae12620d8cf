#include <algorithm>

#include "Game/Ads/AdsGemPackProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/DailyTasks/DailyTaskConfig.h"
#include "Game/DailyTasks/TaskCondition.h"
#include "Game/DailyTasks/TaskList.h"
#include "Game/Decoration/DecorationTaskConfig.h"
#include "Game/Decoration/DecorationTaskProfile.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/Shop/DressUpShopController.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankProfile.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankProfile.h"

namespace Game {

namespace {

using enum DailyTaskType;
constexpr int BoosterUpgradesSystem = 401016;
constexpr int LastBeginnersLevel = 21002052, LastTownLevel = 21025059;

int Level() {
    return Profile<RestaurantProfile>()->LevelId;
}
bool IsWeekly(const DailyTaskEntry& task) {
    return task.Is(RefreshType::WeeklyTask);
}
bool IsWeeklyOrForBeginners(const DailyTaskEntry& task) {
    return IsWeekly(task) || Level() < LastBeginnersLevel;
}

// Where each level is new, a day has enough of them anyway.
REGISTER(TaskCondition{{ETT_GetLikes, ETT_GetHeart, ETT_Wins, ETT_PassNormalLevel, ETT_PassDifficultLevel,
                        ETT_SeeDialouge, ETT_CompleteDish},
                       [](const DailyTaskEntry& task) {
                           return IsWeekly(task) || Level() > LastTownLevel ||
                                  Profile<ChampionRankProfile>()->GetStatus() == ActivityStatus::IsActive;
                       }});
REGISTER(TaskCondition{{ETT_ChangeClothes, ETT_TakePhoto}, IsWeeklyOrForBeginners});
REGISTER(TaskCondition{{ETT_UpgradeDevice, ETT_UpgradeIngredient}, [](const DailyTaskEntry& task) {
                           return IsWeeklyOrForBeginners(task) && !Profile<RestaurantProfile>()->CheckAllEntityIsMax();
                       }});

REGISTER(TaskCondition{{ETT_UpgradeProps, ETT_UpgradePropsToMax}, [](const DailyTaskEntry&) {
                           return Profile<SystemProfile>()->QuerySystemIsUnlockById(BoosterUpgradesSystem);
                       }});
REGISTER(TaskCondition{{ETT_ViewAds, ETT_GetAdsGemReward}, [](const DailyTaskEntry&) {
                           return Profile<AdsGemPackProfile>()->GetStatus() == ActivityStatus::IsActive;
                       }});
REGISTER(TaskCondition{{ETT_DoDecorationTask}, [](const DailyTaskEntry&) {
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
template <int Pet>
bool HasPet(const DailyTaskEntry&) {
    return Profile<PetProfile>()->CheckContainsPet(Pet);
}
REGISTER(TaskCondition{{ETT_TriggerSkillOfLabrador}, HasPet<26001001>});
REGISTER(TaskCondition{{ETT_TriggerSkillOfAmerShort}, HasPet<26001002>});
REGISTER(TaskCondition{{ETT_TriggerSkillOfDoberman}, HasPet<26003002>});
REGISTER(TaskCondition{{ETT_TriggerSkillOfSiamese}, HasPet<26002001>});
REGISTER(TaskCondition{{ETT_TriggerSkillOfBeagle}, HasPet<26002002>});
REGISTER(TaskCondition{{ETT_TriggerSkillOfPomeranian}, HasPet<26003001>});

// Events

REGISTER(TaskCondition{{ETT_SmileyCollector}, [](const DailyTaskEntry&) {
                           constexpr double EnoughToCollect = 6 * 60 * 60;
                           return Profile<SmileyRankProfile>()->GetEndRemainTime() >= EnoughToCollect;
                       }});
REGISTER(TaskCondition{{GTT_ServeSmilingCustomer}, [](const DailyTaskEntry&) {
                           return Profile<SmileyRankProfile>()->GetStatus() == ActivityStatus::IsActive;
                       }});

}  // namespace

}  // namespace Game
