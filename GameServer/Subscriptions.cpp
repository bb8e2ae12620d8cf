// Membership cards: how long they last, and whether today's present was taken. A day ends at midnight, UTC.
#include "Game/Server/DataModels/Subscription.h"

#include <algorithm>

#include "Game/Store/TestPurchase.h"
#include "GameServer/Days.h"
#include "GameServer/Service.h"

namespace GameServer {
namespace {

// The keys carry the rules: a player has one row for each type of card, and a transaction counts
// once for him. ClaimedDay is the number of days since 1970, and -1 means that nothing was taken
// yet.
REGISTER(Tables{R"(
    CREATE TABLE IF NOT EXISTS subscriptions (
        PlayerId TEXT REFERENCES players, Type TEXT, Since INTEGER, Until INTEGER, ClaimedDay INTEGER DEFAULT -1,
        PRIMARY KEY (PlayerId, Type));
    CREATE TABLE IF NOT EXISTS purchases (
        PlayerId TEXT REFERENCES players, TransactionId TEXT, ProductId TEXT, PRIMARY KEY (PlayerId, TransactionId));
)"});

struct Card {
    const char* ProductId;
    const char* Type;
    int Days;
};
// The store knows a card by its ProductId; the table and the game's requests know it by its Type.
constexpr Card Cards[] = {{"membership_weekly", "WEEKLY", 7}, {"membership_monthly", "MONTHLY", 30}};

struct Row {
    std::string Type;
    int64_t Since = 0, Until = 0, ClaimedDay = -1;
    RECORD(Row, Type, Since, Until, ClaimedDay)
};

// Cards that have run out are listed, too, with IsValid false. SecondsUntilReward is 0 unless
// today's present was taken: at second 90000, on day 1, it is then 2 * 86400 - 90000 = 82800.
// DaysRemaining counts whole days only, so 36 hours are 1.
std::vector<Subscription> Of(Call& call) {
    std::vector<Subscription> all;
    for (const Row& row : call.Data.Read<Row>("SELECT * FROM subscriptions WHERE PlayerId = ?", call.PlayerId)) {
        const int64_t today = call.Now / Day;
        all.push_back({.UserId = call.PlayerId,
                       .Type = row.Type,
                       .CreatedAt = DateTime::FromUnix(row.Since),
                       .ValidUntil = DateTime::FromUnix(row.Until),
                       .IsValid = call.Now < row.Until,
                       .SecondsUntilReward = row.ClaimedDay == today ? static_cast<int>((today + 1) * Day - call.Now) : 0,
                       .DaysRemaining = static_cast<int>(std::max<int64_t>(row.Until - call.Now, 0) / Day)});
    }
    return all;
}

REGISTER(Answers(ServerHttpApi::GetUserSubscriptions, [](Call& call, const GetUserSubscriptionsRequest&) {
    return GetUserSubscriptionsResult{Of(call)};
}));

REGISTER(Answers(ServerHttpApi::ClaimSubscriptionRewards,
                 [](Call& call, const ClaimSubscriptionRewardsRequest& request) {
                     // The claim is judged by the same list that the game gets to see, so both
                     // agree on what can be taken.
                     std::vector<Subscription> all = Of(call);
                     auto card = std::ranges::find(all, request.Type, &Subscription::Type);
                     if (card == all.end() || !card->IsValid || card->SecondsUntilReward > 0)
                         throw Refusal(ServerErrorCodes::RequirementNotMet, "there is no present to take today");
                     // Only the day is noted here. From now on Of finds ClaimedDay equal to today,
                     // which bars a second claim until midnight.
                     call.Data.Run("UPDATE subscriptions SET ClaimedDay = ? WHERE PlayerId = ? AND Type = ?",
                                   call.Now / Day, call.PlayerId, request.Type);
                     ClaimSubscriptionRewardsResult result;
                     // Read again, since the first list still shows the present as open.
                     result.Subscriptions = Of(call);
                     return result;
                 }));

// One that is bought while it still runs begins when the other ends. The same purchase counts once.
REGISTER(Answers(ServerHttpApi::TellTestPurchase, [](Call& call, const TestPurchaseRequest& request) {
    if (!call.Allowed.TestPurchases)
        throw Refusal(ServerErrorCodes::RequirementNotMet, "nobody has paid for it");
    // No row is added when the player's transaction is known already, and then the card isn't
    // prolonged.
    const bool isNew = call.Data.Run("INSERT OR IGNORE INTO purchases VALUES (?, ?, ?)", call.PlayerId,
                                     request.TransactionId, request.ProductId) > 0;
    auto card = std::ranges::find(Cards, request.ProductId, [](const Card& each) { return std::string(each.ProductId); });
    // A product that is no card is noted as bought and answered like the others, but changes no
    // subscription.
    if (!isNew || card == std::end(Cards)) return ResultEmpty();
    auto row = call.Data.First<Row>("SELECT * FROM subscriptions WHERE PlayerId = ? AND Type = ?", call.PlayerId,
                                    std::string(card->Type));
    // Time counts from the last midnight, so the day of purchase is the first day. A weekly card
    // bought on day 100 runs until day 107 begins; another bought on day 103 starts at 107 and
    // runs until 114. If the old one ended before today, its end no longer matters.
    const int64_t today = call.Now / Day * Day, from = row ? std::max(row->Until, today) : today;
    // A renewal moves only Until. Since keeps the first purchase, and ClaimedDay stays, so buying
    // again brings no second present on the same day.
    call.Data.Run("INSERT INTO subscriptions (PlayerId, Type, Since, Until) VALUES (?, ?, ?, ?) "
                  "ON CONFLICT (PlayerId, Type) DO UPDATE SET Until = excluded.Until",
                  call.PlayerId, std::string(card->Type), call.Now, from + card->Days * Day);
    return ResultEmpty();
}));

}  // namespace
}  // namespace GameServer
