/*
 * Takes payments through a StoreClient and turns them into goods. Buy asks the store, then
 * DeliverUnfinished goes through what the store still holds as unfinished, and HandOver grants one
 * purchase by way of the registered ProductDelivery entries. The Delivered list in PurchaseProfile
 * bridges the time between granting and telling the store, so a purchase met again isn't granted
 * again. A visit to the town runs the same delivery for what was left over.
 */
#include "Game/Store/Purchases.h"

#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Game/Analytics/AnalyticsEvents.h"
#include "Game/Analytics/AnalyticsTracking.h"
#include "Game/Common/GameComponent/Shop/PurchaseMessages.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/MainTown/TownVisit.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Store/TestStore.h"
#include "Game/UserData/FirstProfile.h"

namespace Game {

REGISTER_CLASS(PurchaseProfile);

namespace {

std::shared_ptr<StoreClient> g_store;

// Made on first use, so UseStore can put another in place before. After UseStore(nullptr) the next
// call makes a TestStore again.
StoreClient& Store() {
    if (!g_store) g_store = std::make_shared<TestStore>(Settings::Get("Store", "test") == "test");
    return *g_store;
}

// The first feature that answers ends the search. An empty Granted is an answer as well; nullopt
// alone passes the product on.
std::optional<Granted> Deliver(const std::string& productId) {
    for (const ProductDelivery& feature : Registered<ProductDelivery>::All())
        if (auto rewards = feature.Deliver(productId)) return rewards;
    return std::nullopt;
}

// False when the disk doesn't take it: the store may only hear of it once it would also be there after a restart.
bool HandOver(const StorePurchase& purchase, Granted& shown) {
    auto profile = Profile<PurchaseProfile>();
    // Granted before, but the store hasn't heard of it yet: this just tries again to get the file
    // stored.
    if (std::ranges::find(profile->Delivered, purchase.TransactionId) != profile->Delivered.end())
        return GameSave::StoreCacheFile(true);
    std::optional<Granted> rewards = Deliver(purchase.ProductId);
    if (!rewards) {
        Log::Error("The player has paid for " + purchase.ProductId + ", which nothing in the game delivers");
        // The purchase stays unfinished, so a later call tries it again.
        return false;
    }
    shown.Add(*rewards);
    Did(Deed::PaidInStore);
    // The id is noted before the file is stored. If storing fails, the goods are already granted
    // and in shown, and the next attempt takes the short way above instead of granting twice.
    profile->Delivered.push_back(purchase.TransactionId);
    ++profile->Count;
    profile->SaveToCache();
    return GameSave::StoreCacheFile(true);
}

}  // namespace

void Purchases::UseStore(std::shared_ptr<StoreClient> store) {
    g_store = std::move(store);
}
bool Purchases::IsReady() {
    return Store().IsReady();
}
std::string Purchases::PriceText(const std::string& productId) {
    return Store().PriceText(productId);
}
double Purchases::Price(const std::string& productId) {
    return Store().Price(productId);
}

Granted Purchases::DeliverUnfinished() {
    Granted shown;
    bool hasFinished = false;
    auto profile = Profile<PurchaseProfile>();
    for (const StorePurchase& purchase : Store().Unfinished()) {
        bool isDelivered = false;
        // isDelivered starts as false, so a handover that breaks off counts as failed. The loop
        // then goes on to the next purchase.
        Guarded("handing over " + purchase.ProductId, [&] { isDelivered = HandOver(purchase, shown); });
        if (!isDelivered) continue;
        // The store is told first and the id forgotten after. The other way round, a stop in
        // between would leave a purchase that is still unfinished and no longer known as
        // delivered, and it would be granted again.
        Store().Finish(purchase.TransactionId);
        std::erase(profile->Delivered, purchase.TransactionId);
        profile->SaveToCache();
        hasFinished = true;
    }
    if (hasFinished) PersistentObjectLocator::Get<GameSave>().StoreCacheFileAndTryUpload();
    return shown;
}

Task<Purchases::Outcome> Purchases::Buy(std::string productId) {
    Outcome outcome;
    // With A left over from before and B bought now, the store lists A and B afterwards. B alone
    // is logged below, while the rewards hold the goods of both.
    const std::vector<StorePurchase> earlier = Store().Unfinished();  // reported in their time
    if (!co_await Store().Buy(productId)) co_return outcome;
    outcome.IsBought = true;
    // Must come before DeliverUnfinished, which finishes purchases and so takes them off the list
    // that is read here.
    for (const StorePurchase& purchase : Store().Unfinished())
        if (purchase.ProductId == productId &&
            std::ranges::find(earlier, purchase.TransactionId, &StorePurchase::TransactionId) == earlier.end())
            AnalyticsTracking::Instance().LogEvent(
                EventTransaction{.Store = EnumName(AnalyticsTracking::GetStore()),
                                 .TransactionId = purchase.TransactionId,
                                 .ProductId = productId,
                                 .Revenue = Store().Price(productId),
                                 .Currency = "USD",
                                 .UserLastPlayedMissionID = Profile<RestaurantProfile>()->LastLevelId});
    outcome.Rewards = DeliverUnfinished();
    auto firsts = Profile<FirstProfile>();
    if (!firsts->CheckFirstFinishedStatus(FirstType::FirstPurchase)) {
        firsts->SetFirstFinishedStatus(FirstType::FirstPurchase);
        Messages().DispatchMessage(MessageKey::Purchase_FirstPurchase, productId);
    }
    co_return outcome;
}

// Rewards of several leftover purchases are gathered into one Granted and shown together; with
// nothing left over no window opens.
static Task<> HandOverWhatWasPaid() {
    Granted rewards = Purchases::DeliverUnfinished();
    if (!rewards.IsEmpty()) co_await RewardHelper::Show(std::move(rewards));
}
REGISTER(TownVisit{TownVisit::Settled, HandOverWhatWasPaid});

}  // namespace Game
