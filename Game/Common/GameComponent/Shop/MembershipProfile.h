// The weekly and the monthly card: a present when they are bought, and one for each day that they last. The game server
// keeps the days, so that nobody gains by turning the clock; the save knows only that a card was bought.
#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Data/DateTime.h"
#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/Server/DataModels/Subscription.h"

namespace Game {

class MembershipProfile;

ENUM(MembershipType, Weekly, Monthly)
ENUM(MembershipItemStatus, Loading, WaitBuy, WaitClaim, Claimed)

struct MembershipEntry : DataEntry {
    Game::MembershipType MembershipType = Game::MembershipType::Weekly;
    std::string ProductId;
    int Duration_Day = 0;
    float RewardRate = 0;  // how much more it is worth than it costs
    int BuyRewardBundleId = 0, DailyRewardBundleId = 0;

    std::vector<Reward> GetBuyRewards() const;
    std::vector<Reward> GetDayRewards() const;
    int GetBuyDiamondRewardAmount() const;
    CLASS(MembershipEntry, DataEntry, MembershipType, ProductId, Duration_Day, RewardRate, BuyRewardBundleId,
          DailyRewardBundleId)
};

class MembershipConfig : public DataCollection<MembershipEntry> {
public:
    std::string IdPrefix() const override { return ClassName(); }
    const MembershipEntry* QueryMembershipEntry(MembershipType type) const;
    void Check(TableCheck& check) const override;
    CLASS(MembershipConfig, DataCollection<MembershipEntry>)
};

struct MembershipLocalData {
    Game::MembershipType MembershipType = Game::MembershipType::Weekly;
    bool IsValid = false;  // it was bought, and isn't over as far as the game knows
    std::string AskedOn;   // when the server was asked for a day's present that the player doesn't have yet
    std::string Until;     // the server last said that it ends then
    std::string Renewed;   // it was bought, and the server doesn't know: what ended by then is the one before
    RECORD(MembershipLocalData, MembershipType, IsValid, AskedOn, Until, Renewed)
};

// One of the two cards, with what the server last said about it.
class MembershipItem {
public:
    MembershipItem(MembershipType type, MembershipProfile& profile);
    const MembershipType Type;
    const MembershipEntry* Entry;
    std::shared_ptr<Subscription> SubscriptionData;

    MembershipItemStatus GetItemStatus() const;
    int GetDaysRemaining() const;  // -1 unless it is running
    bool IsCanGetServerData() const;
    std::vector<Reward> GetDayRewards() const;
    // The present is the player's as soon as the server is known to have counted it; see TakePresents.
    Task<> ClaimSubscriptionRewardsAsync();
    void SetSubscription(const Subscription* subscription);
    std::string WireName() const;

    // In gems
    static int GetWorth(const std::vector<Reward>& rewards);
    int GetDayRewardWorth() const { return GetWorth(GetDayRewards()); }
    int GetTotalRewardWorth() const;

    bool TakePresent();  // whether it was asked for, and is due

private:
    MembershipLocalData* LocalData() const;
    MembershipProfile& _profile;
};

class MembershipInfo {
public:
    explicit MembershipInfo(MembershipProfile& profile);
    std::vector<std::shared_ptr<MembershipItem>> MembershipItems;  // Weekly, Monthly

    bool IsNeedUpdateSubscription() const;
    Task<bool> TryUpdateSubscription();  // when it is needed
    Task<bool> GetSubscription();
    void SetSubscriptions(const std::vector<Subscription>& subscriptions);
    Granted TakePresents() { return std::exchange(_presents, {}); }  // of days, given since the last call
    bool CheckShowRedPoint() const;

private:
    void AskAgainIn(int seconds);
    bool _isGettingSubscription = false;
    DateTime _nextUpdateTime;
    Granted _presents;
};

class MembershipProfile : public PersistentScriptableObject {
public:
    MembershipProfile();
    ~MembershipProfile() override;
    bool IsValid = false;  // the cards are on sale; once they are, they stay so
    std::vector<MembershipLocalData> MembershipEntries;

    Game::MembershipInfo& MembershipInfo();
    Task<> CheckMembershipInfo();  // asks the server when there may be something new
    bool CheckShowRedPoint();      // today's reward of a card waits
    void SetIsValid();
    void RecordPurchase(MembershipType type);

    CLASS(MembershipProfile, PersistentScriptableObject, IsValid, MembershipEntries)

private:
    std::unique_ptr<Game::MembershipInfo> _membershipInfo;
};

}  // namespace Game
