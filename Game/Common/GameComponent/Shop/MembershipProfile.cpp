/*
 * Keeps the two membership cards: the table that describes them, what the save knows of each, and
 * what the server last said. A purchase is noted by RecordPurchase, which drops the server data
 * and so makes the next check ask for it anew. Answers of the server, to a claim or to a plain
 * query, end in MembershipInfo::SetSubscriptions, which updates each card, grants presents that
 * have become due and sets the time of the next query. Granted presents gather there until
 * TakePresents fetches them, either right after a claim or on a later visit to the town.
 */
#include "Game/Common/GameComponent/Shop/MembershipProfile.h"

#include <algorithm>

#include "Engine/Data/Utf8.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/GameComponent/Shop/ShopCounter.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/RemoteConfig/RemoteRule.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/MainTown/TownVisit.h"
#include "Game/Store/Purchases.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

REGISTER_CLASS(MembershipConfig);
REGISTER_CLASS(MembershipProfile);
REGISTER(UncountedProfile{MembershipProfile::SimpleName});

// The table

static std::vector<Reward> ContentsOf(int bundleId) {
    // An unknown bundle gives an empty list here without a word; MembershipConfig::Check is where
    // a wrong id gets reported.
    const RewardBundleEntry* bundle = Config<RewardBundleConfig>().QueryById(bundleId);
    return bundle ? bundle->BundledRewards : std::vector<Reward>();
}
static bool IsGems(const Reward& reward) {
    return Config<CurrencyConfig>().GetCurrencyType(reward.Id) == CurrencyType::Gem;
}

std::vector<Reward> MembershipEntry::GetBuyRewards() const {
    return ContentsOf(BuyRewardBundleId);
}
std::vector<Reward> MembershipEntry::GetDayRewards() const {
    return ContentsOf(DailyRewardBundleId);
}
// Adds up only the gems of the purchase bundle. Other goods in it don't count here, whereas
// GetWorth also prices consumables.
int MembershipEntry::GetBuyDiamondRewardAmount() const {
    int gems = 0;
    for (const Reward& reward : GetBuyRewards())
        if (reward.IsCurrency() && IsGems(reward)) gems += reward.Amount;
    return gems;
}

const MembershipEntry* MembershipConfig::QueryMembershipEntry(MembershipType type) const {
    auto row = std::ranges::find(Entries, type, &MembershipEntry::MembershipType);
    return row == Entries.end() ? nullptr : &*row;
}
void MembershipConfig::Check(TableCheck& check) const {
    for (const MembershipEntry& row : Entries) {
        check.At(row);
        check.Needs<RewardBundleConfig>("BuyRewardBundleId", row.BuyRewardBundleId);
        check.Needs<RewardBundleConfig>("DailyRewardBundleId", row.DailyRewardBundleId);
        // The duration multiplies the worth of a day in GetTotalRewardWorth, so zero would make
        // the daily presents count for nothing.
        check.That(row.Duration_Day > 0, "lasts at least a day");
    }
}

// A card

MembershipItem::MembershipItem(MembershipType type, MembershipProfile& profile)
    : Type(type), Entry(Config<MembershipConfig>().QueryMembershipEntry(type)), _profile(profile) {}

// Null until the card has been bought for the first time. The pointer leads into the profile's
// vector, where an insertion by RecordPurchase can move the records, so look it up again rather
// than keep it across a co_await.
MembershipLocalData* MembershipItem::LocalData() const {
    auto& known = _profile.MembershipEntries;
    auto found = std::ranges::find(known, Type, &MembershipLocalData::MembershipType);
    return found == known.end() ? nullptr : &*found;
}
// The server's name for the card is made from the enumerator, as in WEEKLY. Requests send it and
// SetSubscriptions finds its answers by it, so renaming an enumerator would break both.
std::string MembershipItem::WireName() const {
    return ToUpper(EnumName(Type));
}
bool MembershipItem::IsCanGetServerData() const {
    return LocalData() && LocalData()->IsValid;
}

// The save is asked first: a card that it doesn't hold as bought waits to be bought, whatever else
// is known. Loading means bought, but without a usable answer from the server yet.
MembershipItemStatus MembershipItem::GetItemStatus() const {
    if (!IsCanGetServerData()) return MembershipItemStatus::WaitBuy;
    if (!SubscriptionData) return MembershipItemStatus::Loading;
    if (!SubscriptionData->IsValid) return MembershipItemStatus::WaitBuy;
    // The seconds are those of the last answer and aren't counted down here. A claimed card turns
    // to WaitClaim only when a new answer says 0, which is why SetSubscriptions plans its next
    // query by them.
    return SubscriptionData->SecondsUntilReward == 0 ? MembershipItemStatus::WaitClaim : MembershipItemStatus::Claimed;
}
int MembershipItem::GetDaysRemaining() const {
    return SubscriptionData && SubscriptionData->IsValid ? SubscriptionData->DaysRemaining : -1;
}

// What the server lists for a running card goes before the table. The table's bundle fills in
// before the purchase, while loading, and when the server names no benefits.
std::vector<Reward> MembershipItem::GetDayRewards() const {
    if (!SubscriptionData || !SubscriptionData->IsValid || SubscriptionData->Benefits.empty())
        return Entry ? Entry->GetDayRewards() : std::vector<Reward>();
    std::vector<Reward> rewards;
    for (const RewardInfo& benefit : SubscriptionData->Benefits) rewards.emplace_back(benefit.Id, benefit.Count);
    return rewards;
}

// A missing subscription leaves the data null, so a bought card stays on Loading and is asked for
// again.
void MembershipItem::SetSubscription(const Subscription* subscription) {
    MembershipLocalData* local = LocalData();
    if (!local) return;
    SubscriptionData = nullptr;
    if (!subscription) return;
    // Renewed holds the end that a new purchase has to pass. If a card runs until the 10th and is
    // bought again on the 5th, Renewed is the 10th: an answer that still ends on the 10th is shown
    // but leaves the mark, and a later end clears it.
    if (subscription->ValidUntil > DateTimeUtils::Convert2DateTime(local->Renewed))
        local->Renewed.clear();
    else if (!subscription->IsValid)
        return;  // the card that was paid is still to come
    SubscriptionData = std::make_shared<Subscription>(*subscription);
    // Once the server says that the card is over, this turns the status back to WaitBuy, and the
    // card no longer causes queries.
    local->IsValid = subscription->IsValid;
    local->Until = DateTimeUtils::ToUnifiedString(subscription->ValidUntil);
}

// The answer may be lost, or the game end before it comes. So what was asked for is written down first, and whatever
// the server says next tells whether it counted.
Task<> MembershipItem::ClaimSubscriptionRewardsAsync() {
    MembershipLocalData* local = LocalData();
    if (!local) co_return;
    // The note must be in the stored file before the request leaves. TakePresent needs it to
    // settle the claim, even after a restart.
    local->AskedOn = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc());
    _profile.SaveToCache();
    GameSave::StoreCacheFile(true);
    ClaimSubscriptionRewardsRequest request;
    request.UserId = LoginUtils::GetBackendId();
    request.Type = WireName();
    // The profile may be replaced or gone by the time the answer comes, so past the wait only this
    // handle and the answer are used.
    Handle<MembershipProfile> profile = &_profile;
    auto answer = co_await ServerHttpApi::ClaimSubscriptionRewards(request);
    if (!profile) co_return;
    if (answer)
        profile->MembershipInfo().SetSubscriptions(answer->Subscriptions);
    else
        co_await profile->MembershipInfo().GetSubscription();
}

// On the same day a present that still waits wasn't counted, and can be asked for again. Of an earlier day nobody can
// say, and the player hasn't got it.
bool MembershipItem::TakePresent() {
    // Without server data nothing can be decided, so the note is kept. Otherwise it is cleared
    // whatever the outcome, which keeps one claim from being granted twice.
    MembershipLocalData* local = LocalData();
    if (!local || local->AskedOn.empty() || !SubscriptionData) return false;
    const DateTime asked = DateTimeUtils::Convert2DateTime(std::exchange(local->AskedOn, {}));
    _profile.SaveToCache();
    return GetItemStatus() != MembershipItemStatus::WaitClaim ||
           !TimeKit::IsSameDay(asked, TimeKit::GetServerTimeUtc());
}

// Consumables count at their price, gems as they are, and anything else as nothing. Three pieces
// at a price of 20 with 50 gems make 110.
int MembershipItem::GetWorth(const std::vector<Reward>& rewards) {
    int worth = 0;
    for (const Reward& reward : rewards) {
        if (const ConsumablesEntry* consumable = Config<ConsumablesConfig>().QueryById(reward.Id))
            worth += consumable->Price * reward.Amount;
        else if (reward.IsCurrency() && IsGems(reward))
            worth += reward.Amount;
    }
    return worth;
}
// The present of the purchase plus one for each day: 300 gems at once and 100 a day over 7 days
// make 1000.
int MembershipItem::GetTotalRewardWorth() const {
    return Entry ? GetWorth(Entry->GetBuyRewards()) + GetDayRewardWorth() * Entry->Duration_Day : 0;
}

// Both cards, and the server

MembershipInfo::MembershipInfo(MembershipProfile& profile) : _nextUpdateTime(TimeKit::GetServerTimeUtc()) {
    // RecordPurchase uses the type as an index into this list, so the order has to follow that of
    // the enum.
    for (MembershipType type : {MembershipType::Weekly, MembershipType::Monthly})
        MembershipItems.push_back(std::make_shared<MembershipItem>(type, profile));
}

// Asks nothing while a query is under way or when no card is bought. A bought card without data
// doesn't wait for _nextUpdateTime.
bool MembershipInfo::IsNeedUpdateSubscription() const {
    auto isBought = [](const auto& item) { return item->IsCanGetServerData(); };
    if (_isGettingSubscription || std::ranges::none_of(MembershipItems, isBought)) return false;
    return TimeKit::GetServerTimeUtc() >= _nextUpdateTime ||
           std::ranges::any_of(MembershipItems,
                               [&](const auto& item) { return isBought(item) && !item->SubscriptionData; });
}

void MembershipInfo::AskAgainIn(int seconds) {
    _nextUpdateTime = TimeKit::GetServerTimeUtc().AddSeconds(seconds);
}

Task<bool> MembershipInfo::TryUpdateSubscription() {
    if (!IsNeedUpdateSubscription()) co_return false;
    co_return co_await GetSubscription();
}

// Asks at once, without the test of TryUpdateSubscription. A failure leaves the cards as they were
// and sets the next query 10 seconds ahead.
Task<bool> MembershipInfo::GetSubscription() {
    GetUserSubscriptionsRequest request;
    request.UserId = LoginUtils::GetBackendId();
    _isGettingSubscription = true;
    auto answer = co_await ServerHttpApi::GetUserSubscriptions(request);
    _isGettingSubscription = false;
    if (answer)
        SetSubscriptions(answer->Subscriptions);
    else
        AskAgainIn(10);
    co_return bool(answer);
}

void MembershipInfo::SetSubscriptions(const std::vector<Subscription>& subscriptions) {
    constexpr int Soonest = 10, Usual = 600;
    int next = 0;
    for (const auto& item : MembershipItems) {
        auto found = std::ranges::find(subscriptions, item->WireName(), &Subscription::Type);
        item->SetSubscription(found == subscriptions.end() ? nullptr : &*found);
        // SetSubscription has to come first, since TakePresent judges by the new data. The goods
        // are granted here and only wait in _presents to be shown.
        if (item->TakePresent()) _presents.Add(RewardHelper::Grant(item->GetDayRewards(), ShopCounter::Channel));
        const int wait = item->SubscriptionData ? item->SubscriptionData->SecondsUntilReward : 0;
        if (wait > 0 && (next == 0 || wait < next)) next = wait;
    }
    // The card whose reward comes first sets the time. Waits of 7200 and 300 seconds give 300, a
    // wait of 4 is raised to 10, and with none the next query comes after 600.
    AskAgainIn(std::max(next == 0 ? Usual : next, Soonest));
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_Shop_MembershipCard);
}

bool MembershipInfo::CheckShowRedPoint() const {
    return std::ranges::any_of(
        MembershipItems, [](const auto& item) { return item->GetItemStatus() == MembershipItemStatus::WaitClaim; });
}

// The save

MembershipProfile::MembershipProfile() = default;
MembershipProfile::~MembershipProfile() = default;

Game::MembershipInfo& MembershipProfile::MembershipInfo() {
    if (!_membershipInfo) _membershipInfo = std::make_unique<Game::MembershipInfo>(*this);
    return *_membershipInfo;
}

Task<> MembershipProfile::CheckMembershipInfo() {
    if (IsValid) co_await MembershipInfo().TryUpdateSubscription();
}
bool MembershipProfile::CheckShowRedPoint() {
    return IsValid && MembershipInfo().CheckShowRedPoint();
}
void MembershipProfile::SetIsValid() {
    if (std::exchange(IsValid, true)) return;
    SaveToCache();
}

// The first purchase adds a record and later ones reuse it. Renewed becomes the later of now and
// the known end, so that SetSubscription can tell an old answer from one that includes this
// purchase.
void MembershipProfile::RecordPurchase(MembershipType type) {
    auto card = std::ranges::find(MembershipEntries, type, &MembershipLocalData::MembershipType);
    if (card == MembershipEntries.end()) card = MembershipEntries.insert(card, {.MembershipType = type});
    card->IsValid = true;
    card->Renewed = DateTimeUtils::ToUnifiedString(
        std::max(TimeKit::GetServerTimeUtc(), DateTimeUtils::Convert2DateTime(card->Until)));
    // Data from before the purchase would show the old state; null makes the card load and lets
    // the next check ask at once.
    MembershipInfo().MembershipItems[static_cast<size_t>(type)]->SubscriptionData = nullptr;
    SaveToCache();
}

// Where the player meets them

REGISTER(ProductDelivery{[](const std::string& productId) -> std::optional<Granted> {
    // Hands over only the present of the purchase, since those of the days go through the server.
    // A product that isn't a card gives nullopt.
    for (const MembershipEntry& row : Config<MembershipConfig>().AllEntries()) {
        if (row.ProductId != productId) continue;
        Profile<MembershipProfile>()->RecordPurchase(row.MembershipType);
        return RewardHelper::Grant(row.GetBuyRewards(), ShopCounter::Channel);
    }
    return std::nullopt;
}});

static Task<> AskForMemberships() {
    // Detached, so that the visit doesn't wait for the server.
    Profile<MembershipProfile>()->CheckMembershipInfo().Detach();
    return {};
}
REGISTER(TownVisit{TownVisit::Building, AskForMemberships});
// Shows presents that were granted outside a claim the player was watching, such as one settled by
// the query on entering the town.
static Task<> ShowLatePresents() {
    Granted presents = Profile<MembershipProfile>()->MembershipInfo().TakePresents();
    if (!presents.IsEmpty()) co_await RewardHelper::Show(std::move(presents));
}
REGISTER(TownVisit{TownVisit::Settled, ShowLatePresents});
// The cards need the game server, so they are on sale where there is one.
REGISTER(RemoteRule{"Membership", [](const Json&) {
                        if (ServerExchange::HasServer()) Profile<MembershipProfile>()->SetIsValid();
                    }});

}  // namespace Game
