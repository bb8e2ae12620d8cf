// What a badge can stand for. Its feature says when it is lit, and what may change that: see Badge.h.
#pragma once

#include <string_view>

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

ENUM(RedPointEventType, None, ShopFreeItem_PetBiscuit, ShopPetTab, MainShopBtn, MainMailBtn, Main_PetBtn,
     ShopHotSaleTab, ShopFreeItem_MagicWheel, ShopMembershipCard, ShopPropTab, ShopFreeItem_ShopAds,
     DailyTasksAndAchievementBtn, DailyTasksBtn, WeeklyTasksBtn, AchievementsBtn, Main_AlbumBtn, AlbumTabPicture,
     AlbumTabCollection, AlbumTabRole, Home_DressUpBtn, Main_HeadIcon, Main_HomeBtn, DressUpClothingGroup_1,
     DressUpClothingGroup_2, DressUpClothingGroup_3, DressUpClothingGroup_4, DressUpClothingGroup_5,
     DressUpClothingGroup_6, DressUpClothingGroup_7, DressUpClothingGroup_8, DressUpCustomizationGroup_1,
     DressUpCustomizationGroup_2, DressUpCustomizationGroup_3, DressUpCustomizationGroup_4, DressUpCustomizationGroup_5,
     DressUpCustomizationGroup_6, DressUpPetClothingGroup_1, DressUpCustomization, DressUpShop, SmileyRank,
     FishingActivityBtn, CommunityReward, HomeDecorate, GuildEntrance, GuildEventLabel, GuildEvent, GuildTask,
     GuildHeartRequestOrGift, GuildCheckinReward, GuildChests, ReturnTaskEntry, ReturnTaskDayPage, AmusementPark,
     AmusementParkActivityItem, InviteFriend, MainTownBottomMenu, RestaurantPK)

// What features announce when it may have changed.
ENUM(SubjectType, ENET_Shop_PetTab = 1, ENET_Main_PetBtn, ENET_MainMailBtn, ENET_Shop_HotSaleTab,
     ENET_Shop_MembershipCard, ENET_Shop_PropTab, ENET_DailyTasks_CanGetReward, ENET_WeeklyTasks_CanGetReward,
     ENET_Achievements_CanGetReward, ENET_DressUp_NewSkin, ENET_Album_HasNew, ENET_SmileyRankCanGetStateReward,
     ENET_FishingActivity_CanGetReward, ENET_CommunityReward, ENET_HomeDecorate_CanDoTask, ENET_GuildTaskCanComplete,
     ENET_GuildHeartOrGiftCanClaim, ENET_GuildCheckinCanClaim, ENET_GuildEventOpen, ENET_GuildEventCheck,
     ENET_GuildEventClaimReward, ENET_GuildEventChests, ENET_ReturnTask, ENET_InviteFriend, ENET_RestaurantPK)

// For features that bring a badge or a subject of their own: a number made of the name, beyond those above.
constexpr int NumberOfName(std::string_view name) {
    unsigned hash = 2166136261;
    for (char c : name) hash = (hash ^ static_cast<unsigned char>(c)) * 16777619;
    return static_cast<int>((hash >> 2) | 1 << 30);
}
constexpr RedPointEventType BadgeNamed(std::string_view name) {
    return static_cast<RedPointEventType>(NumberOfName(name));
}
constexpr SubjectType SubjectNamed(std::string_view name) {
    return static_cast<SubjectType>(NumberOfName(name));
}

}  // namespace Game
