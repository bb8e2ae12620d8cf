// Who buys a guild pack brings his guildmates something too. His game tells the guild, the store says whether it was
// paid for, and either may be the first.
#include <algorithm>

#include "Game/Activity/GuildGift/GuildGiftProfile.h"
#include "GameServer/GuildChat.h"
#include "GameServer/Guilds.h"
#include "GameServer/Service.h"

namespace GameServer {
namespace {

// Keeps what games say about bought guild packs until a purchase in the store's table backs it up.
// SendPurchaseMessage writes a row without a TransactionId and tries at once to settle it; a
// routine tries again later, for a purchase that arrives after the message. Both go through
// HandOverWhatIsPaid, which ties a row to a purchase and posts the present to the guild. A row
// with a TransactionId is settled, and its purchase is used up.
REGISTER(Tables{R"(
    CREATE TABLE IF NOT EXISTS teamGifts (
        Number INTEGER PRIMARY KEY, PlayerId TEXT REFERENCES players, Product TEXT, TransactionId TEXT, Since INTEGER);
    CREATE INDEX IF NOT EXISTS unpaidGifts ON teamGifts (PlayerId) WHERE TransactionId IS NULL;
)"});

constexpr int64_t Patience = 7 * Day;  // until a store that says nothing is believed never to speak
constexpr int MostUnpaid = 20;         // of one player

struct Gift {
    int Number = 0;
    std::string PlayerId, Product;
    RECORD(Gift, Number, PlayerId, Product)
};

const GuildPack* FindPack(const std::string& product) {
    const auto& packs = GuildGiftProfile::Packs;
    auto pack = std::ranges::find(packs, product, [](const GuildPack& each) { return std::string(each.Product); });
    return pack == packs.end() ? nullptr : &*pack;
}

void HandOverWhatIsPaid(Call& call, const std::string& player) {
    for (const Gift& gift :
         call.Data.Read<Gift>("SELECT * FROM teamGifts WHERE TransactionId IS NULL AND PlayerId = ?", player)) {
        const GuildPack* pack = FindPack(gift.Product);
        // Without its pack the row stays unpaid until Patience runs out.
        if (!pack) continue;
        // One purchase pays for one row: of two messages about the same pack, the first takes the
        // transaction and the second waits for another. IS NOT NULL has to stay, since NOT IN is
        // never true against a list that holds a NULL.
        const auto paid = call.Data.First<std::string>(
            "SELECT TransactionId FROM purchases WHERE PlayerId = ?1 AND ProductId = ?2 AND TransactionId NOT IN "
            "(SELECT TransactionId FROM teamGifts WHERE PlayerId = ?1 AND TransactionId IS NOT NULL)",
            gift.PlayerId, std::string(pack->ProductId));
        const int guild = GuildOf(call, gift.PlayerId);
        // Who has no guild yet keeps his unpaid row, and a later run finds it once he has joined.
        if (!paid || !guild) continue;
        call.Data.Run("UPDATE teamGifts SET TransactionId = ? WHERE Number = ?", *paid, gift.Number);
        Post(call, guild, gift.PlayerId, MsgTypes::PURCHASE, TeamMessage::ToContent(MsgPurchase{gift.Product}),
             {{pack->PartnersBundle, 1}});
    }
}

REGISTER(Answers(ServerHttpApi::SendPurchaseMessage, [](Call& call, const SendPurchaseMessageRequest& request) {
    if (!FindPack(request.Product)) return ResultEmpty();
    if (*call.Data.First<int>("SELECT count(*) FROM teamGifts WHERE TransactionId IS NULL AND PlayerId = ?",
                              call.PlayerId) >= MostUnpaid)
        throw Refusal(ServerErrorCodes::RequirementNotMet, "he should pay first");
    call.Data.Run("INSERT INTO teamGifts (PlayerId, Product, Since) VALUES (?, ?, ?)", call.PlayerId, request.Product,
                  call.Now);
    HandOverWhatIsPaid(call, call.PlayerId);
    return ResultEmpty();
}));
REGISTER(Routine{2, [](Call& call) {
                     Database::Transaction everything(call.Data);
                     // What is too old goes first, so a purchase that turns up after seven days
                     // brings nothing more.
                     call.Data.Run("DELETE FROM teamGifts WHERE TransactionId IS NULL AND Since < ?",
                                   call.Now - Patience);
                     for (const std::string& player : call.Data.Read<std::string>(
                              "SELECT DISTINCT PlayerId FROM teamGifts WHERE TransactionId IS NULL "
                              "AND PlayerId IN (SELECT PlayerId FROM purchases)"))
                         HandOverWhatIsPaid(call, player);
                     everything.Commit();
                 }});

}  // namespace
}  // namespace GameServer
