// When each badge is lit, and which subjects may change that. The tests read what other features know.
#pragma once

#include <vector>

#include "Engine/Core/Value.h"
#include "Game/Common/RedPoint/RedPointEventType.h"

namespace Game {

enum class AlbumType : int;
enum class RefreshType : int;

namespace RedPointEventUtil {

std::vector<SubjectType> GetSubjectTypeList(RedPointEventType type);
// The parameter is the day for ReturnTaskDayPage and the event's id for AmusementParkActivityItem; without it these two
// are dark.
bool CheckNoticState(RedPointEventType type, const Value& parameter = {});

// Shop
bool CheckMainShopBtn();
bool CheckShopPetBiscuit();
bool CheckMagicWheel();
bool CheckShopMembershipCard();
bool CheckShopAds();
// The player's own things
bool CheckMainMailBtn();
bool CheckMainPetBtn();
bool CheckAlbumCanShowRedPoint(AlbumType type);  // None: of any type
bool CheckDressUpCanShowRedPoint(RedPointEventType type);
bool CheckDressUpCustomization();
bool CheckDressUpShop();
bool CheckHomeDecorate();
bool CheckCommunityReward();
bool CheckInviteFriendEntryRedPoint();
// Tasks and events
bool CheckDailyTasksCanGetReward(RefreshType kind);
bool CheckAchievementCanGetRewardAll();
bool CheckSmileyRank();
bool CheckFishingActivityCanShowRedPoint();
bool CheckReturnTaskEntryRedPoint(RedPointEventType type, const Value& parameter);
bool CheckAmusementPark();
bool CheckAmusementParkActivityItem(const Value& eventId);
bool CheckRestaurantPK();
// Guild
bool CheckGuildEntrance();
bool CheckGuildTasks();
bool CheckGuildHeartRequestOrGift();
bool CheckGuildCheckinReward();
bool CheckGuildChests();
bool CheckGuildEvent();       // one is running
bool CheckGuildEventLabel();  // one is new, or pays

}  // namespace RedPointEventUtil

namespace RedPointHelper {
void CheckGuildShowRedPoint();  // asks the server for news of gifts and the check-in
}

}  // namespace Game
