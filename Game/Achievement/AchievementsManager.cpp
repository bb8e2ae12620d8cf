/*
 * Changes the counters and notices which tiers a change has newly reached. RecordNum and SetNum
 * both end in Change, which compares what was reached before and after, puts tiers to be announced
 * on a waiting list and notifies the red point. The numbers themselves live in AchievementProfile;
 * the manager holds only that list, until ClearWaitTipList empties it. The rest counts days, drops
 * switched-off achievements and leads the player to where one is worked for.
 */
#include "Game/Achievement/AchievementsManager.h"

#include <algorithm>

#include "Game/Achievement/AchievementProfile.h"
#include "Game/Achievement/AchievementsConfig.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/TimeCore/NewDay.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/DailyTasks/TaskWindowMessages.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

// Counting

int AchievementsManager::StarsFor(int condition) {
    // Takes the offset off again: condition 35012 stands for region 12.
    return Profile<RestaurantProfile>()->GetSumStarByRegionId(condition - StarsOfRestaurant(0));
}

int AchievementsManager::GetRecordNum(AchievementType type) const {
    return Profile<AchievementProfile>()->GetNum(static_cast<int>(type));
}

// A tier is announced once, also when a streak breaks and is made again.
static int ReachedIn(int condition) {
    const auto record = Profile<AchievementProfile>()->Find(condition);
    return record ? record->Reached() : 0;
}

void AchievementsManager::Change(int condition, int num, bool isAdd) {
    // Has to be read before AddNum, which may raise it; afterwards there would be no telling which
    // tiers are new.
    const int last = ReachedIn(condition);
    Profile<AchievementProfile>()->AddNum(condition, num, isAdd);
    CheckAddTips(condition, last);
}

void AchievementsManager::CheckAddTips(int condition, int lastNum) {
    const AchievementsConfig& table = Config<AchievementsConfig>();
    const int claimed = Profile<AchievementProfile>()->GetClaimedIdByCondition(condition);
    // Once the last tier is claimed nothing is left to announce. A condition without tiers ends
    // here too when nothing is claimed for it, as both sides are 0.
    if (claimed == table.GetMaxIdInSameCondition(condition)) return;
    const int num = ReachedIn(condition);
    // One change can pass several tiers. Going from 8 to 25 with targets of 10, 20 and 30 brings
    // up the first two: 8 lies below both and 25 doesn't reach the third.
    for (const AchievementsEntry* tier : table.GetAchievementsByCondition(condition)) {
        const int target = tier->CompleteCondition.Num;
        if (lastNum >= target || num < target || std::ranges::find(_waitTipIdList, tier->Id) != _waitTipIdList.end())
            continue;
        if (tier->Tips == 1) _waitTipIdList.push_back(tier->Id);
        // Notified also for tiers that aren't announced, since they can be claimed all the same.
        RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_Achievements_CanGetReward);
    }
}

bool AchievementsManager::CheckIsTip() const {
    // While the system is locked the list keeps its tiers, so they can still be announced after it
    // opens.
    return !_waitTipIdList.empty() && Config<SystemUnlockConfig>().CheckUnlock(Systems::Achievements);
}
bool AchievementsManager::CheckAchievementCanGetReward() const {
    return Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::Achievements) &&
           Profile<AchievementProfile>()->AnyAchievementClaimable();
}

// Days

void AchievementsManager::RecordLogin() {
    Handle<AchievementProfile> profile = Profile<AchievementProfile>();
    // Called when the game starts and on each arrival in the town, so the day has to be compared
    // first; otherwise every visit would count as a login.
    if (BeginsNewDay(profile->LastLoginTime, TimeKit::GetLocalTime().Date())) {
        RecordNum(AchievementType::TalentOfSigning, 1);
        RecordNum(AchievementType::KingOfSigning, 1);
    }
    profile->SaveToCache();
    SetDressUpNum();
}

// Whoever had clothes before they were counted.
void AchievementsManager::SetDressUpNum() {
    // Works only while the counter is 0. After that each new piece is counted by its deed, and
    // setting the number again would replace that count.
    if (GetRecordNum(AchievementType::MasterOfDressing) != 0) return;
    const auto& clothing = Config<ClothingConfig>();
    // Not every id among the owned clothes need be clothing by the table, so only those that it
    // confirms are counted.
    auto owned = std::ranges::count_if(Profile<ClosetProfile>()->OwnedClothes,
                                       [&clothing](int id) { return clothing.CheckIsClothing(id); });
    SetNum(AchievementType::MasterOfDressing, static_cast<int>(owned));
}

// One tier that is switched off doesn't take away what was reached and claimed in the others.
void AchievementsManager::RemoveDisableAchievement() {
    Handle<AchievementProfile> profile = Profile<AchievementProfile>();
    const auto removed = std::erase_if(profile->Achievements, [](const auto& record) {
        const AchievementsConfig::Rows tiers =
            Config<AchievementsConfig>().GetAchievementsByCondition(record->Condition);
        // all_of is true for an empty list, so without the first check a record whose condition
        // has no rows would be removed as well. As it stands, such a record is kept.
        return !tiers.empty() && std::ranges::all_of(tiers, [](const AchievementsEntry* tier) {
            return tier->Flag == AchievementsEntry::Off;
        });
    });
    if (removed > 0) profile->SaveToCache();
}

// Where an achievement is worked for

void AchievementsManager::GoToTarget(int condition) {
    using enum AchievementType;
    using namespace GoToManager;
    // Leaves before the message below, so the tasks' window stays open when there is nowhere to
    // go.
    if (condition == static_cast<int>(Invalid)) return;
    Messages().DispatchMessage(MessageKey::DailyTaskWindow_Close);
    // Comes before the switch, because a restaurant's condition is an id and not one of the
    // AchievementType values.
    if (IsRestaurant(condition)) return GotoLackStarLevel(condition);
    switch (static_cast<AchievementType>(condition)) {
        case EquipmentMaster:
        case FoodMaster:
        case StarRestaurant:
        case PremiumFood: return OpenCurDeviceUpgradePanel();
        case CaringPerson: return GotoGuild(GuildCenterPage::GuildCenterPage);
        case GemCollector:
        case MasterOfPetCardPiece: return GotoShop();
        case PetLove:
        case PetFriend:
        case PetCaringMaster:
        case PetEnthusiast: return GotoFeedPet();
        case MasterOfFurniture: return GotoHome();
        case MasterOfDressing: return GotoClothShop();
        case BoosterAlchemist: return GotoCompound();
        // These two lead nowhere; the tasks' window has been told to close by then.
        case Socialist:
        case SmileyCollector: return;
        // Takes in every kind without a case of its own, such as LevelMaster or MasterOfFood,
        // which grow by playing levels.
        default: return OpenCurMaxLevel();
    }
}

}  // namespace Game
