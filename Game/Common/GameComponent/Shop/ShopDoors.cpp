/*
 * Opens the shop from elsewhere and decides when its red points are lit. The go-to calls differ
 * only in the tab index they pass; both end in the same opening of the window. Each badge is
 * registered with the subjects it listens to and a test, and the two tests here read the player's
 * level, tickets, waiting times and adverts. The badge of the main button has no test of its own:
 * it is lit as soon as one of the tabs is.
 */
#include "Game/Ads/AdProfile.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/Shop/MembershipProfile.h"
#include "Game/Common/GameComponent/Shop/ShopConfig.h"
#include "Game/Common/GameComponent/Shop/ShopCounter.h"
#include "Game/Common/GameComponent/Shop/ShopProfile.h"
#include "Game/Common/GameComponent/Shop/ShopWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/RedPoint/RedPointEventUtil.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

Task<> UIWindowHelper::OpenShopWindow() {
    return OpenShopWindow({});
}
Task<> UIWindowHelper::OpenShopWindow(ShopWindowParameter param) {
    co_await Windows().Open<ShopWindow>(param);
}

void GoToManager::GotoShop() {
    UIWindowHelper::OpenShopWindow().Detach();
}
void GoToManager::GotoBoostShop() {
    // Counts the window's sorted tabs from 0, so 1 is the second one. The window clamps it to the
    // tabs it has.
    UIWindowHelper::OpenShopWindow({.OpenIndex = 1}).Detach();
}

using enum RedPointEventType;
using enum SubjectType;

// Pets must be unlocked, the biscuit's own minimum level reached and no waiting time running. With
// pets from 5 and the biscuit from 7, a player at 6 fails the second test.
static bool IsBiscuitFree() {
    int level = Profile<RestaurantProfile>()->LevelId;
    if (level < Config<SystemUnlockConfig>().GetUnlockLevelUId(Systems::Pets)) return false;
    if (const ShopEntry* item = Config<ShopConfig>().QueryById(ShopCounter::FreePetBiscuit)) {
        const ConsumablesEntry* biscuit = Config<ConsumablesConfig>().QueryById(item->Product.Reward.Id);
        if (biscuit && biscuit->MinLevel > level) return false;
    }
    return !Profile<ShopProfile>()->CheckNowIsInTime(ShopCounter::FreePetBiscuit);
}

static bool IsAdvertReady() {
    if (!Config<SystemUnlockConfig>().CheckUnlock(Systems::ShopAdverts)) return false;
    if (Profile<ConsumablesProfile>()->GetCount(Boosters::AdTicket) > 0) return true;  // good without an advert, too
    return AdsProvider::Instance().IsRewardedAdReady(AdPlacement::RewardedVideoDailyShopReward) &&
           Profile<AdProfile>()->CanShowAdsByLocation(AdLocation::DailyShopReward);
}

REGISTER(Badge{MainShopBtn, {ENET_Shop_PetTab, ENET_Shop_HotSaleTab, ENET_Shop_PropTab, ENET_Shop_MembershipCard}, [] {
                   auto isLit = [](RedPointEventType tab) { return RedPointEventUtil::CheckNoticState(tab); };
                   return isLit(ShopPetTab) || isLit(ShopHotSaleTab) || isLit(ShopPropTab) ||
                          isLit(RedPointEventType::ShopMembershipCard);
               }});
// This one names no subject; the cell notifies it through Mark. The tab's badge below shares the
// test, and hears of a change through ENET_Shop_PetTab.
REGISTER(Badge{ShopFreeItem_PetBiscuit, {}, IsBiscuitFree});
REGISTER(Badge{ShopPetTab, {ENET_Shop_PetTab}, IsBiscuitFree});
REGISTER(Badge{RedPointEventType::ShopMembershipCard, {ENET_Shop_MembershipCard}, [] {
                   return Profile<MembershipProfile>()->CheckShowRedPoint();
               }});
REGISTER(Badge{ShopPropTab, {ENET_Shop_PropTab}, IsAdvertReady});
REGISTER(Badge{ShopFreeItem_ShopAds, {}, IsAdvertReady});

}  // namespace Game
