#include "Game/Common/RedPoint/RedPointEventUtil.h"

#include <algorithm>
#include <functional>
#include <unordered_map>

#include "Game/Achievement/AchievementsManager.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkProfile.h"
#include "Game/Activity/ReturnTask/ReturnTaskProfile.h"
#include "Game/Activity/VorazFishing/VorazFishingProfile.h"
#include "Game/Activity/Wheel/MagicActivityWheelDataController.h"
#include "Game/Ads/AdProfile.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Album/AlbumRedPointDataCtrl.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/GameSetting/CommunityProfile.h"
#include "Game/Common/GameComponent/Shop/MembershipProfile.h"
#include "Game/Common/GameComponent/Shop/ShopConfig.h"
#include "Game/Common/GameComponent/Shop/ShopProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/DailyTasks/DailyTaskProfile.h"
#include "Game/Decoration/DecorationTaskProfile.h"
#include "Game/DressUp/ClosetProfile.h"
#include "Game/DressUp/DressUpRedPointDataCtrl.h"
#include "Game/DressUp/Shop/DressUpShopController.h"
#include "Game/Guild/Event/GuildChestsProfile.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"
#include "Game/Guild/GuildCheckInController.h"
#include "Game/Guild/GuildGiftsController.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/Guild/GuildManager.h"
#include "Game/InviteFriend/InviteFriendProfile.h"
#include "Game/MailBox/MailManager.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankProfile.h"

namespace Game {
namespace {

constexpr int PetSystem = 401004;
constexpr int WaveChallengeSystem = 401006;
constexpr int ShopAdSystem = 401020;
constexpr int FreePetBiscuit = 3004008;  // a row of the shop
constexpr int AdTicket = 12100251;       // a consumable that stands for an advert

using Test = std::function<bool(RedPointEventType type, const Value& parameter)>;
struct Condition {
    std::vector<SubjectType> Subjects;  // in the order in which badges join them
    Test IsLit;
};

Test When(bool (*test)()) {
    return [test](RedPointEventType, const Value&) { return test(); };
}
Test AlbumHas(AlbumType type) {
    return [type](RedPointEventType, const Value&) { return RedPointEventUtil::CheckAlbumCanShowRedPoint(type); };
}
Test TasksPay(RefreshType kind) {
    return [kind](RedPointEventType, const Value&) { return RedPointEventUtil::CheckDailyTasksCanGetReward(kind); };
}

std::unordered_map<RedPointEventType, Condition> MakeConditions() {
    using enum RedPointEventType;
    using enum SubjectType;
    using namespace RedPointEventUtil;
    std::unordered_map<RedPointEventType, Condition> conditions{
        {ShopFreeItem_PetBiscuit, {{}, When(CheckShopPetBiscuit)}},
        {ShopPetTab, {{ENET_Shop_PetTab}, When(CheckShopPetBiscuit)}},
        {MainShopBtn,
         {{ENET_Shop_PetTab, ENET_Shop_HotSaleTab, ENET_Shop_PropTab, ENET_Shop_MembershipCard},
          When(CheckMainShopBtn)}},
        {MainMailBtn, {{ENET_MainMailBtn}, When(CheckMainMailBtn)}},
        {Main_PetBtn, {{ENET_Main_PetBtn}, When(CheckMainPetBtn)}},
        {ShopHotSaleTab, {{ENET_Shop_HotSaleTab}, When(CheckMagicWheel)}},
        {ShopFreeItem_MagicWheel, {{}, When(CheckMagicWheel)}},
        {ShopMembershipCard, {{ENET_Shop_MembershipCard}, When(CheckShopMembershipCard)}},
        {ShopPropTab, {{ENET_Shop_PropTab}, When(CheckShopAds)}},
        {ShopFreeItem_ShopAds, {{}, When(CheckShopAds)}},
        {DailyTasksAndAchievementBtn,
         {{ENET_DailyTasks_CanGetReward, ENET_WeeklyTasks_CanGetReward, ENET_Achievements_CanGetReward}, When([] {
              return CheckDailyTasksCanGetReward(RefreshType::DailyTask) ||
                     CheckDailyTasksCanGetReward(RefreshType::WeeklyTask) || CheckAchievementCanGetRewardAll();
          })}},
        {DailyTasksBtn, {{ENET_DailyTasks_CanGetReward}, TasksPay(RefreshType::DailyTask)}},
        {WeeklyTasksBtn, {{ENET_WeeklyTasks_CanGetReward}, TasksPay(RefreshType::WeeklyTask)}},
        {AchievementsBtn, {{ENET_Achievements_CanGetReward}, When(CheckAchievementCanGetRewardAll)}},
        {Main_AlbumBtn, {{ENET_Album_HasNew}, AlbumHas(AlbumType::None)}},
        {AlbumTabPicture, {{ENET_Album_HasNew}, AlbumHas(AlbumType::Picture)}},
        {AlbumTabCollection, {{ENET_Album_HasNew}, AlbumHas(AlbumType::Collection)}},
        {AlbumTabRole, {{ENET_Album_HasNew}, AlbumHas(AlbumType::Role)}},
        {Main_HomeBtn, {{ENET_HomeDecorate_CanDoTask, ENET_Album_HasNew}, When([] {
                            return CheckHomeDecorate() || CheckAlbumCanShowRedPoint(AlbumType::None);
                        })}},
        {DressUpCustomization, {{}, When(CheckDressUpCustomization)}},
        {DressUpShop, {{}, When(CheckDressUpShop)}},
        {SmileyRank, {{ENET_SmileyRankCanGetStateReward}, When(CheckSmileyRank)}},
        {FishingActivityBtn, {{ENET_FishingActivity_CanGetReward}, When(CheckFishingActivityCanShowRedPoint)}},
        {CommunityReward, {{ENET_CommunityReward}, When(CheckCommunityReward)}},
        {HomeDecorate, {{ENET_HomeDecorate_CanDoTask}, When(CheckHomeDecorate)}},
        {GuildEntrance,
         {{ENET_GuildCheckinCanClaim, ENET_GuildHeartOrGiftCanClaim, ENET_GuildTaskCanComplete},
          When(CheckGuildEntrance)}},
        {GuildEventLabel, {{ENET_GuildEventCheck, ENET_GuildEventClaimReward}, When(CheckGuildEventLabel)}},
        {GuildEvent, {{ENET_GuildEventOpen}, When(CheckGuildEvent)}},
        {GuildTask, {{ENET_GuildTaskCanComplete}, When(CheckGuildTasks)}},
        {GuildHeartRequestOrGift, {{ENET_GuildHeartOrGiftCanClaim}, When(CheckGuildHeartRequestOrGift)}},
        {GuildCheckinReward, {{ENET_GuildCheckinCanClaim}, When(CheckGuildCheckinReward)}},
        {GuildChests, {{ENET_GuildEventChests}, When(CheckGuildChests)}},
        {ReturnTaskEntry, {{ENET_ReturnTask}, CheckReturnTaskEntryRedPoint}},
        {ReturnTaskDayPage, {{ENET_ReturnTask}, CheckReturnTaskEntryRedPoint}},
        {AmusementPark, {{}, When(CheckAmusementPark)}},
        {AmusementParkActivityItem,
         {{}, [](RedPointEventType, const Value& eventId) { return CheckAmusementParkActivityItem(eventId); }}},
        {InviteFriend, {{ENET_InviteFriend}, When(CheckInviteFriendEntryRedPoint)}},
        {MainTownBottomMenu, {{}, AlbumHas(AlbumType::None)}},
        {RestaurantPK, {{ENET_RestaurantPK}, When(CheckRestaurantPK)}},
        {Main_CollectBtn, {{}, When([] { return CheckMainMailBtn() || CheckMainPetBtn() || CheckDressUpShop(); })}},
    };
    Condition isNewInCloset{{ENET_DressUp_NewSkin},
                            [](RedPointEventType type, const Value&) { return CheckDressUpCanShowRedPoint(type); }};
    conditions[Home_DressUpBtn] = conditions[Main_HeadIcon] = isNewInCloset;
    for (int group = static_cast<int>(DressUpClothingGroup_1); group <= static_cast<int>(DressUpPetClothingGroup_1);
         ++group)
        conditions[static_cast<RedPointEventType>(group)] = isNewInCloset;
    return conditions;
}

const Condition* ConditionOf(RedPointEventType type) {
    static const auto conditions = MakeConditions();
    auto found = conditions.find(type);
    return found == conditions.end() ? nullptr : &found->second;
}

bool IsUnlocked(int systemId) {
    return Profile<SystemProfile>()->QuerySystemIsUnlockById(systemId);
}

bool IsInGuild() {
    return Profile<GuildInformationProfile>()->CacheTeamId != -1;
}

bool IsRunning(const ServerActivity& event) {
    DateTime now = TimeKit::GetServerTimeUtc();
    return event.EventId != -1 && event.StartDateTime() < now && now <= event.EndDateTime();
}

bool IsNewTournament() {
    Handle<GuildTournamentProfile> tournament = Profile<GuildTournamentProfile>();
    return IsInGuild() && tournament->GetStatus() == ActivityStatus::IsActive && tournament->IsCheckedNewEvent();
}

bool DoesTournamentPay() {
    Handle<GuildTournamentProfile> tournament = Profile<GuildTournamentProfile>();
    ActivityStatus status = tournament->GetStatus();
    if (!IsInGuild() || tournament->EventId == -1 || status <= ActivityStatus::WaitingActive) return false;
    if (status == ActivityStatus::SettledAndWaitReceiveRewards) return true;
    const auto& controller = GuildManager::Instance().EventController;
    if (!controller || !controller->EventState) return false;
    std::vector<StageReward> stages = controller->GetStageRewards();
    return std::any_of(stages.begin(), stages.end(), [&](const StageReward& stage) {
        return controller->CanClaimStageRewards(stage.Stage) && controller->TeamScore() >= stage.Requirement;
    });
}

}  // namespace

std::vector<SubjectType> RedPointEventUtil::GetSubjectTypeList(RedPointEventType type) {
    const Condition* condition = ConditionOf(type);
    return condition ? condition->Subjects : std::vector<SubjectType>();
}

bool RedPointEventUtil::CheckNoticState(RedPointEventType type, const Value& parameter) {
    const Condition* condition = ConditionOf(type);
    return condition && condition->IsLit(type, parameter);
}

bool RedPointEventUtil::CheckMainShopBtn() {
    return CheckShopPetBiscuit() || CheckMagicWheel() || CheckShopAds() || CheckShopMembershipCard();
}

bool RedPointEventUtil::CheckShopPetBiscuit() {
    int level = Profile<RestaurantProfile>()->LevelId;
    if (level < Config<SystemUnlockConfig>().GetUnlockLevelUId(PetSystem)) return false;
    if (const ShopEntry* item = Config<ShopConfig>().QueryById(FreePetBiscuit)) {
        const ConsumablesEntry* biscuit = Config<ConsumablesConfig>().QueryById(item->Product.Reward.Id);
        if (biscuit && biscuit->MinLevel > level) return false;
    }
    return !Profile<ShopProfile>()->CheckNowIsInTime(FreePetBiscuit);
}

bool RedPointEventUtil::CheckMagicWheel() {
    MagicActivityWheelDataController wheel(MagicActivityWheelDataController::MagicWheelActivityId);
    return wheel.CheckIsUnlock() && wheel.IsFree();
}

bool RedPointEventUtil::CheckShopMembershipCard() {
    return Profile<MembershipProfile>()->CheckShowRedPoint();
}

bool RedPointEventUtil::CheckShopAds() {
    return AdsProvider::Instance().IsRewardedAdReady(AdPlacement::RewardedVideoDailyShopReward) &&
           (Profile<AdProfile>()->CanShowAdsByLocation(AdLocation::DailyShopReward) ||
            Profile<ConsumablesProfile>()->GetCount(AdTicket) > 0) &&
           Config<SystemUnlockConfig>().CheckUnlock(ShopAdSystem);
}

bool RedPointEventUtil::CheckMainMailBtn() {
    return MailManager::Instance().canShowRedPoint;
}

bool RedPointEventUtil::CheckMainPetBtn() {
    const auto& pets = Profile<PetProfile>()->Pets;
    return std::any_of(pets.begin(), pets.end(), [](const PetRef& pet) { return pet->Unlocked && !pet->IsChecked; });
}

bool RedPointEventUtil::CheckAlbumCanShowRedPoint(AlbumType type) {
    return IsUnlocked(SystemUnlockConfig::AlbumId) && AlbumRedPointDataCtrl().CheckAlbumCanShowRedPoint(type);
}

bool RedPointEventUtil::CheckDressUpCanShowRedPoint(RedPointEventType type) {
    return DressUpRedPointDataCtrl().QueryRedPointStatusByRedPointEventType(type);
}

bool RedPointEventUtil::CheckDressUpCustomization() {
    return Profile<ClosetProfile>()->HaveNewCustomizationSkin;
}

bool RedPointEventUtil::CheckDressUpShop() {
    return DressUpShopController().CheckDisplayRedPoint();
}

bool RedPointEventUtil::CheckHomeDecorate() {
    return Profile<DecorationTaskProfile>()->CheckIsNeedShowRedPoint();
}

bool RedPointEventUtil::CheckCommunityReward() {
    return Profile<CommunityProfile>()->CheckShowCommunityWindow();
}

bool RedPointEventUtil::CheckInviteFriendEntryRedPoint() {
    return Profile<InviteFriendProfile>()->CanShowRedPoint();
}

bool RedPointEventUtil::CheckDailyTasksCanGetReward(RefreshType kind) {
    Handle<DailyTaskProfile> tasks = Profile<DailyTaskProfile>();
    return IsUnlocked(SystemUnlockConfig::DailyTaskId) &&
           (tasks->AnyTaskCanComplete(kind) || tasks->AnyGiftReceivable(kind));
}

bool RedPointEventUtil::CheckAchievementCanGetRewardAll() {
    return IsUnlocked(SystemUnlockConfig::AchievementsId) &&
           AchievementsManager::Instance().CheckAchievementCanGetReward();
}

bool RedPointEventUtil::CheckSmileyRank() {
    Handle<SmileyRankProfile> rank = Profile<SmileyRankProfile>();
    return std::any_of(rank->StageRewards.begin(), rank->StageRewards.end(), [&](const StageReward& stage) {
        return stage.Requirement <= rank->Score && stage.Stage > rank->StageRewardsClaimed;
    });
}

bool RedPointEventUtil::CheckFishingActivityCanShowRedPoint() {
    return Profile<VorazFishingProfile>()->IsWaitClaimFinalReward();
}

bool RedPointEventUtil::CheckReturnTaskEntryRedPoint(RedPointEventType type, const Value& parameter) {
    const int* day = parameter.As<int>();
    bool isForOneDay = type == RedPointEventType::ReturnTaskDayPage;
    if (isForOneDay && !day) return false;
    const auto& tasks = Profile<ReturnTaskProfile>()->Tasks;
    return std::any_of(tasks.begin(), tasks.end(), [&](const std::shared_ptr<DayTaskEntry>& task) {
        return task->State == TaskState::Receivable && (!isForOneDay || task->Day == *day);
    });
}

bool RedPointEventUtil::CheckAmusementPark() {
    if (!IsUnlocked(WaveChallengeSystem)) return false;
    if (CheckRestaurantPK()) return true;
    Handle<AmusementParkProfile> park = Profile<AmusementParkProfile>();
    park->CheckEvent();
    return std::any_of(park->Events.begin(), park->Events.end(),
                       [](const auto& event) { return event->CheckNeedShowRedPoint(); });
}

bool RedPointEventUtil::CheckAmusementParkActivityItem(const Value& eventId) {
    const int* id = eventId.As<int>();
    return id && Profile<AmusementParkProfile>()->QueryByEventId(*id)->CheckNeedShowRedPoint();
}

bool RedPointEventUtil::CheckRestaurantPK() {
    Handle<RestaurantPKProfile> duel = Profile<RestaurantPKProfile>();
    ActivityStatus status = duel->GetStatus();
    return status == ActivityStatus::SettledAndWaitReceiveRewards ||
           (status == ActivityStatus::IsActive && !duel->PlayerCheckedEnterButton);
}

bool RedPointEventUtil::CheckGuildEntrance() {
    if (!IsUnlocked(SystemUnlockConfig::GuildId) || !IsInGuild()) return false;
    return CheckGuildTasks() || Profile<GuildInformationProfile>()->ShowRedPoint() || CheckGuildEventLabel() ||
           CheckGuildChests();
}

bool RedPointEventUtil::CheckGuildTasks() {
    return IsInGuild() && Profile<GuildInformationProfile>()->AnyTaskCanClaim();
}

bool RedPointEventUtil::CheckGuildHeartRequestOrGift() {
    Handle<GuildInformationProfile> guild = Profile<GuildInformationProfile>();
    return IsInGuild() && (guild->NeedShowHeartCanClaimRedPoint || guild->NeedShowGiftCanClaimRedPoint);
}

bool RedPointEventUtil::CheckGuildCheckinReward() {
    return IsInGuild() && Profile<GuildInformationProfile>()->GuildSignCanClaim;
}

bool RedPointEventUtil::CheckGuildChests() {
    return Profile<GuildChestsProfile>()->CanShowRedPoint();
}

bool RedPointEventUtil::CheckGuildEvent() {
    return IsUnlocked(SystemUnlockConfig::GuildId) && IsInGuild() &&
           (IsRunning(*Profile<GuildTournamentProfile>()) || IsRunning(*Profile<GuildChestsProfile>()));
}

bool RedPointEventUtil::CheckGuildEventLabel() {
    return IsNewTournament() || DoesTournamentPay();
}

void RedPointHelper::CheckGuildShowRedPoint() {
    if (!IsInGuild() || !NetworkHelper::CheckConnections()) return;
    GuildGiftsController().CheckRedPoint();
    GuildCheckInController().CheckRedPoint();
}

}  // namespace Game
