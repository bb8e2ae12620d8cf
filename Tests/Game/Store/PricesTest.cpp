// What things are worth, over the game's real tables: no offer is dearer than the everyday shop, and nothing pays for
// ever.
#include <cmath>
#include <map>
#include <numeric>

#include "Engine/Data/Files.h"
#include "Engine/Data/Records.h"
#include "Engine/Data/TextTree.h"
#include "Game/Activity/ExchangeShopConfig.h"
#include "Game/Activity/GuildGift/GuildGiftProfile.h"
#include "Game/Activity/MysteryMerchant/MysteryMerchantProfile.h"
#include "Game/Activity/RemoveAd/RemoveAdProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/Shop/ShopConfig.h"
#include "Game/Common/GameComponent/Shop/ShopCounter.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/FragmentConfig.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/Restaurant/Model/ExtraLevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Server/DataModels/Campaign.h"
#include "Game/Store/Purchases.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Tests/Game/Activity/VorazDiving/DivingEvents.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// Turns what the game sells or gives into gems and compares it with what the shop gives for the
// same money or currency. Worth does this for a reward, and GemsFor for a sum of money; ExpectFair
// and ExpectRoomForGemPacks put the two together. Most tests walk through a whole configuration
// table, so a changed row is checked without touching the code. The last one needs more than a
// sum: BestDiver works out what a dive brings under the best decisions, and the test sets that
// against the price of diving.
constexpr int AnyPiece = 12060171;

class Prices : public testing::Test, public GameWindows {
protected:
    // In gems. Coins are what the work table gives for them.
    static double Worth(const Reward& reward) {
        constexpr double CoinsForAGem = 10;
        // The order of the cases matters: currencies and the random piece are settled before the
        // tables are searched, and the shop's price goes before the one in the item's own table.
        // What is found nowhere is worth 0, which callers check before they divide by it.
        if (reward.Id == CurrencyConfig::Gem) return reward.Amount;
        if (reward.Id == CurrencyConfig::Gold) return reward.Amount / CoinsForAGem;
        if (reward.Id == AnyPiece) return reward.Amount * WorthOfAPiece();
        // Goes through the contents, which may be bundles again. A bundle that held itself would
        // have no end.
        if (const auto* bundle = Config<RewardBundleConfig>().QueryById(reward.Id))
            return reward.Amount * Worth(bundle->BundledRewards);
        // The first row that sells the item for gems decides. Three of them for 24 gems make one
        // worth 8.
        for (const ShopEntry& goods : Config<ShopConfig>().AllEntries())
            if (goods.Product.Reward.Id == reward.Id && goods.Product.Price > 0 && !goods.Product.IsUseCash())
                return reward.Amount * static_cast<double>(goods.Product.FinalPrice()) / goods.Product.Reward.Amount;
        const auto* item = Config<ConsumablesConfig>().QueryById(reward.Id);
        return item ? reward.Amount * static_cast<double>(item->Price) : 0;
    }
    static double Worth(const std::vector<Reward>& rewards) {
        double sum = 0;
        for (const Reward& reward : rewards) sum += Worth(reward);
        return sum;
    }
    // The mean over the pieces that can be drawn, weighted by their chance. Worths of 4 and 2 with
    // weights 1 and 3 give (4 + 6) / 4 = 2.5. It calls Worth for each booster, so none of these
    // entries may lead back to AnyPiece.
    static double WorthOfAPiece() {
        double sum = 0, weight = 0;
        for (const FragmentEntry& piece : Config<FragmentConfig>().AllEntries()) {
            if (piece.CanRandom != 1) continue;
            sum += piece.Probability * Worth(Reward(piece.ConsumablesId, 1)) / piece.QueryDefaultQuantity();
            weight += piece.Probability;
        }
        return sum / weight;
    }

    // What the shop gives for so much money, between its packs of gems as well.
    static double GemsFor(double dollars) {
        // The entry at zero gives sums below the cheapest pack something to be measured from.
        std::map<double, double> packs{{0, 0}};
        for (const ShopEntry& goods : Config<ShopConfig>().AllEntries())
            if (goods.Product.IsUseCash() && goods.Product.Reward.Id == CurrencyConfig::Gem)
                packs[Purchases::Price(goods.Product.ProductId)] = goods.Product.Reward.Amount;
        auto above = packs.lower_bound(dollars);
        // Beyond the dearest pack the result stays at that pack's gems and isn't carried on. Zero
        // dollars or less give 0.
        if (above == packs.begin() || above == packs.end()) return above == packs.end() ? packs.rbegin()->second : 0;
        auto below = std::prev(above);
        // On the straight line between the two neighbours: with 60 gems for 1 dollar and 400 for
        // 5, 3 dollars are halfway and give 230.
        return std::lerp(below->second, above->second, (dollars - below->first) / (above->first - below->first));
    }

    // Needs at least one value, or it would divide by zero; its caller checks that first.
    static double Mean(const std::vector<double>& values) {
        return std::accumulate(values.begin(), values.end(), 0.0) / static_cast<double>(values.size());
    }

    // A basket that can be had again and again has no more gems than the pack of gems beside it.
    static void ExpectRoomForGemPacks(const std::string& productId, int bundle) {
        for (const Reward& reward : Config<RewardBundleConfig>().QueryById(bundle)->BundledRewards)
            if (reward.Id == CurrencyConfig::Gem)
                EXPECT_LE(reward.Amount, GemsFor(Purchases::Price(productId)) + 1)
                    << productId << " leaves the packs of gems to nobody";
    }

    static void ExpectFair(const std::string& productId, double discount, double worth) {
        const double price = Purchases::Price(productId);
        // Leaves only this function when it fails, so the caller goes on with its other offers.
        ASSERT_GT(price, 0) << productId;
        // Half off asks for twice the shop's gems. A discount of 10% would ask for only 1.11 times
        // as many, so there the floor of 1.25 counts, as it does up to 20%. The discount has to
        // stay below 1.
        EXPECT_GE(worth, GemsFor(price) * std::max(1.25, 1 / (1 - discount))) << productId << " for " << price;
    }
};

// Somebody buys a few, somebody many; and the windows of pets and boosters sell the same things as the shop.
TEST_F(Prices, AreOneForEachThingAndNeverHigherForMoreOfIt) {
    std::map<int, std::map<int, double>> offers;  // of an item, by how many
    // The first price seen for an amount is kept, and later ones for the same amount must equal
    // it, whichever table they come from.
    auto sell = [&](int item, int amount, double price) {
        auto [offer, isNew] = offers[item].try_emplace(amount, price);
        EXPECT_EQ(offer->second, price) << amount << " of " << item << " have two prices";
    };
    for (const ShopEntry& goods : Config<ShopConfig>().AllEntries())
        if (const Product& product = goods.Product; !product.IsUseCash() && product.FinalPrice() > 0)
            sell(product.Reward.Id, product.Reward.Amount, static_cast<double>(product.FinalPrice()));
    const auto& table = Config<ConsumablesConfig>();
    // Looks only at items that the shop sells for gems too. Pet food is compared by threes, the
    // rest singly; prints are left to the next loop, which takes them by the number a pet needs.
    for (const ConsumablesEntry& item : table.AllEntries())
        if (offers.contains(item.Id) && item.Effect != EffectType::PetFragment) {
            const int count = item.Type == ConsumableType::PetFood ? 3 : 1;
            sell(item.Id, count, item.Price * count);
        }
    for (const PetEntry& pet : Config<PetConfig>().AllEntries()) {
        const auto* print = table.GetFirstEntryByEffectAndEffectParam(EffectType::PetFragment, pet.Rarity);
        sell(print->Id, pet.UpgradeConsume.front(), print->Price * pet.UpgradeConsume.front());
    }
    // Makes sure that the loops found something, as the comparison below would pass with nothing
    // in it.
    EXPECT_GT(offers.size(), 15u);
    for (const auto& [item, byAmount] : offers)
        for (auto offer = byAmount.begin(); std::next(offer) != byAmount.end(); ++offer) {
            // Amounts are sorted, so comparing neighbours is enough. One for 8 and three for 21 is
            // right, since 7 each is no more than 8.
            const auto larger = std::next(offer);
            EXPECT_LE(larger->second / larger->first, offer->second / offer->first) << item;
        }
}

// Where gems are sold as well, nobody who can count would buy what the shop has for fewer of them.
TEST_F(Prices, OfExchangesAreBelowThoseOfTheirGems) {
    for (const ExchangeEntry& gems : Config<ExchangeShopConfig>().AllEntries()) {
        if (gems.ItemId != CurrencyConfig::Gem) continue;
        for (const ExchangeEntry& goods : Config<ExchangeShopConfig>().AllEntries()) {
            // If 10 gems cost 100 of a currency, goods worth 20 gems may cost at most 200 of it.
            // The row of gems also meets itself here, which is why equal prices have to pass.
            const double worth = Worth(Reward(goods.ItemId, goods.Amount));
            if (goods.CurrencyId == gems.CurrencyId && worth > 0)
                EXPECT_LE(goods.Cost / worth, 1.0 * gems.Cost / gems.Amount) << goods.Id << " beside " << gems.Id;
        }
    }
}

// The price that an offer crosses out is one that somebody would have paid.
TEST_F(Prices, OfOffersBuyMoreThanTheShopDoes) {
    // Freedom from adverts has no price in gems, so it counts as the gems that its own money would
    // buy.
    const double noAdverts = GemsFor(Purchases::Price("remove_ad_pack"));
    for (const ShopEntry& goods : Config<ShopConfig>().AllEntries()) {
        const Product& product = goods.Product;
        if (!product.IsUseCash() || product.Reward.Id == CurrencyConfig::Gem) continue;
        ExpectFair(product.ProductId, product.Discount, Worth(product.Reward) + (goods.NoAd ? noAdverts : 0));
        // The welcome pack is left out because it can be bought only once.
        if (goods.Id != ShopCounter::WelcomePack) ExpectRoomForGemPacks(product.ProductId, product.Reward.Id);
    }
    for (const GuildPack& pack : GuildGiftProfile::Packs) {
        ExpectFair(pack.ProductId, pack.Discount, Worth(Reward(pack.BuyersBundle, 1)));
        ExpectRoomForGemPacks(pack.ProductId, pack.BuyersBundle);
    }
    ExpectFair("special_offer_10", MysteryMerchantProfile::DisCount, Worth(Reward(1700178, 1)));
    // The first part is worth exactly the price, so the bundle alone has to make up the rest: at
    // least a quarter of that, and more with a discount above 20%.
    ExpectFair("remove_ad_pack", RemoveAdProfile::DisCount, noAdverts + Worth(Reward(1700186, 1)));

    // Reads a pack from a line, starting at the given word. In one file the line is the pack
    // itself, in the other the pack is the config below a line whose third word starts with
    // campaign_.
    auto check = [](const TextLine& line, size_t word) {
        CampaignConfig pack;
        FromText(line, word, pack);
        ExpectFair(pack.ProductId, pack.Discount, Worth(pack.Rewards));
    };
    TextTree campaigns = TextTree::Load(BuiltContent() + "/../Campaigns.txt");
    for (const TextLine& line : campaigns.Lines()) check(line, 1);
    TextTree calendar = TextTree::Load(BuiltContent() + "/../Calendar.txt");
    for (const TextLine& line : calendar.Lines())
        if (line[2].AsText().starts_with("campaign_")) check(*line.Child("config"), 1);
}

// An event doesn't know where its player has got to, and coins buy less in each town.
TEST_F(Prices, OfNoTownArePaidByEvents) {
    // Searches the plain text, so the digits of the coins' id may not turn up there at all, not
    // even within a longer number.
    EXPECT_EQ(ReadFile(BuiltContent() + "/../Calendar.txt").value().find(std::to_string(CurrencyConfig::Gold)),
              std::string::npos);
}

TEST_F(Prices, OfPiecesAreBelowThoseOfWholeBoosters) {
    for (const ExchangeEntry& pieces : Config<ExchangeShopConfig>().AllEntries()) {
        if (pieces.ItemId != AnyPiece) continue;
        const double price = pieces.Cost / (pieces.Amount * WorthOfAPiece());
        for (const ExchangeEntry& whole : Config<ExchangeShopConfig>().AllEntries()) {
            if (whole.CurrencyId != pieces.CurrencyId || !Config<ConsumablesConfig>().QueryById(whole.ItemId)) continue;
            // Rows of random pieces are left out on this side, because a row compared with itself
            // would fail the strict comparison.
            if (const double worth = Worth(Reward(whole.ItemId, whole.Amount)); whole.ItemId != AnyPiece && worth > 0)
                EXPECT_LT(price, whole.Cost / worth) << pieces.Id << " beside " << whole.Id;
        }
    }
}

// "Again" doesn't wait until the next one is due.
TEST_F(Prices, PaidByExtraLevelsAreClearlyBelowThoseOfFirstWins) {
    for (const RestaurantDataEntry& restaurant : Config<RestaurantConfig>().AllEntries()) {
        std::vector<double> first, again;
        for (const LevelEntry& level : Config<LevelConfig>().AllEntries())
            if (level.Region == restaurant.Region && level.Goal.Type == LevelGoal::Gold)
                first.push_back(level.Goal.Value.back());
        // The times are in percent: 50 means that playing again pays half of the level's goal.
        const auto& drawn = Config<ExtraLevelConfig>();
        for (const LevelEntry* level : drawn.GetLevelsByRegion(restaurant.Region))
            if (level->Goal.Type == LevelGoal::Gold)
                again.push_back(level->Goal.Value.back() * static_cast<double>(drawn.GetGoldTimes(level->Id, true)) /
                                100);
        // Below two thirds: if first wins pay 300 on average, the others must stay under 200.
        // Where either kind has no level for coins there is nothing to compare.
        if (!first.empty() && !again.empty()) EXPECT_LT(Mean(again), Mean(first) * 2 / 3) << restaurant.Id;
    }
}

// What the best diver can expect, who always knows when to go up and when to feed the octopus.
class BestDiver {
public:
    // Fills _held so that entry n is what a diver carries on reaching level n. Each entry is
    // stored before the level's own find is added, so the first is 0. The one after the highest
    // level includes the final rewards.
    BestDiver(Handle<VorazDivingProfile> dives, double (*worth)(const Reward&)) : _dives(std::move(dives)) {
        double held = 0;
        for (int level = 0; level <= _dives->MaxLevel(); ++level) {
            const DivingReward& table = _dives->DivingRewards[static_cast<size_t>(level / Dive::LevelsOfPhase)];
            double sum = 0, weight = 0;
            for (const WeightedReward& find : table.WeightedRewards) {
                // The mean of the smallest and the largest amount, kept in whole numbers until the
                // end: for 3 and 6 it values 9 and takes half, which is 4.5.
                const int both = find.Amount.front() + find.Amount.back();
                sum += find.Weight * worth(Reward(find.Id, both)) / 2;
                weight += find.Weight;
            }
            _held.push_back(held);
            held += sum / weight;
        }
        for (const Reward& reward : _dives->FinalRewards) held += worth(reward);
        _held.push_back(held);
    }
    // The better of going up now with what is held and going on. Going on brings the next level if
    // no octopus comes; if one does, the diver feeds it and tries the same level again at depth 0,
    // or loses everything when the food costs more than that is worth.
    double Expects(int level = 0, int depth = 1, int met = 0) {
        if (level > _dives->MaxLevel()) return _held.back();
        auto [known, isNew] = _known.try_emplace({level, depth, met});
        if (!isNew) return known->second;
        // The profile works out the danger and the food from its own state, so that is set first.
        // Both are read before the recursion, which changes it again.
        _dives->Dive.CurLevel = level, _dives->Dive.RelativeDepth = depth, _dives->Dive.MeetOctopusCount = met;
        const double danger = static_cast<double>(_dives->GetOctopusWeight()), food = _dives->GetOctopusConsume();
        double further = (1 - danger) * Expects(level + 1, depth + 1, met);
        // With a danger of 0.2, 20 expected below, and 18 after feeding for 5, going on is worth
        // 0.8 * 20 + 0.2 * 13 = 18.6. This branch ends once the food costs as much as the whole
        // haul, so it relies on the food getting dearer with each meeting.
        if (danger > 0 && food < _held.back()) further += danger * std::max(0.0, Expects(level, 0, met + 1) - food);
        return _known[{level, depth, met}] = std::max(_held[static_cast<size_t>(level)], further);
    }

private:
    Handle<VorazDivingProfile> _dives;
    std::vector<double> _held;  // found above each level
    std::map<std::tuple<int, int, int>, double> _known;
};

TEST_F(Prices, OfDivesRiseAboveWhatLiesBelow) {
    auto dives = Profile<VorazDivingProfile>();
    // Has to come before BestDiver is made, as its constructor reads the reward tables.
    AnnounceDiving(DeliveredDiving(BuiltContent()), 2);
    dives->MeetOctopusCountInEvent = 1;
    dives->PlayCount = 2;
    const double found = BestDiver(dives, Worth).Expects();
    EXPECT_GT(found, dives->GetPlayConsume()) << "a few dives are worth it";
    // Only the price of a dive is asked again, not what it brings: between 2 and 60 dives it must
    // climb past the same haul, so that diving doesn't pay for ever.
    dives->PlayCount = 60;
    EXPECT_LT(found, dives->GetPlayConsume());
}

}  // namespace
}  // namespace Game
