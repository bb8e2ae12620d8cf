// Ann's clothing shop: what hangs there, in which order, and that whoever pays has the clothes.
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/Shop/ClothingPurchase.h"
#include "Game/DressUp/Shop/ClothingShopProfile.h"
#include "Game/DressUp/Shop/DressUpShopController.h"
#include "Game/FashionSale/FashionSaleProfile.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

using enum DressUpShopSkinGroup;
using enum DressUpShopSortType;
using Ids = std::vector<int>;

// Checks the shop against small tables written here, so that order, price and newness can be
// worked out by hand. The fixture fills currencies, levels and clothes and puts the player on the
// second level of the first city. The controller tells what is listed, locked or new,
// ClothingPurchase turns coins into clothes, and the profiles keep what is seen, owned and paid.
// FashionSale builds on the same tables and feeds the sale with events as the server would send
// them, then moves the clock.
class ClothingShop : public EconomyWorld {
protected:
    static constexpr int DressCoin = 1100400, Outfit1 = 13010001;

    ClothingShop() {
        Use<CurrencyConfig>("1100100 Type=Gem\n1100400 Type=DressCoin");
        Use<LevelConfig>(R"(
            21001001 CityId=34001 CityLvl=1
            21001002 CityId=34001 CityLvl=2
            21001003 CityId=34001 CityLvl=3
            21006001 CityId=34002 CityLvl=1)");
        // A line with "each" gives its values to the rows below it until the next such line, and a
        // row may replace them: 13020004 is a top like its neighbours but costs 2 of the other
        // currency. Of the eight tops only the first four are listed; the others differ in city,
        // source, flag or dialogue.
        Use<ClothingConfig>(R"(
            each Group=2 Category=top CurrencyId=1100400 ObtainSource=Sale
            13020001 Price=50
            13020002 Price=30 UnlockLvAtShop=21001002 Rarity=2
            13020003 Price=90 UnlockLvAtShop=21001003
            13020004 Price=2 CurrencyId=1100100 Rarity=1
            13020005 UnlockLvAtShop=21006001
            13020006 ObtainSource=Activity
            13020007 Flag=-1
            13020008 TryItDialogueId=3700001 UnlockLvAtShop=21001002
            each Group=3 Category=pants CurrencyId=1100400
            13030001 Price=40 ObtainSource=Activity
            13010001 Group=1 Category=outfit Price=100 ObtainSource=Sale Collection=13020001,13030001)");
        // Reaches the unlock level of 13020002 but not that of 13020003, which the tests use as
        // the locked piece.
        Profile<RestaurantProfile>()->LevelId = 21001002;
    }
    static Ids Listed(DressUpShopController& shop, DressUpShopSkinGroup group,
                      DressUpShopSortType sort = Newest_Descending) {
        Ids ids;
        for (const auto& item : shop.QueryShopSkinsByGroup(group, sort)) ids.push_back(item->SkinEntry->Id);
        return ids;
    }
    // The id must be in the table above, as the result is dereferenced unchecked.
    static const SkinEntry& Row(int id) { return *Config<ClothingConfig>().QueryById(id); }
};

TEST_F(ClothingShop, SellsWhatThePlayerHasReachedInTheChosenOrder) {
    DressUpShopController shop;
    EXPECT_EQ(Listed(shop, Top), (Ids{13020002, 13020001, 13020004, 13020003})) << "the locked one comes last";
    // Turning the order around moves 13020002 behind the two without an unlock level, which keep
    // their own order by id. The locked piece stays last.
    EXPECT_EQ(Listed(shop, Top, Newest_Increasing), (Ids{13020001, 13020004, 13020002, 13020003}));
    // Rarity 2, then 1, then the one without any, and the locked piece after them.
    EXPECT_EQ(Listed(shop, Top, Quality_Descending), (Ids{13020002, 13020004, 13020001, 13020003}));
    // By price the currency counts before the number: 2 gems stand above 90 coins, then come 90,
    // 50 and 30. The locked piece is sorted in with the rest here.
    EXPECT_EQ(Listed(shop, Top, Price_Descending), (Ids{13020004, 13020003, 13020001, 13020002}));
    EXPECT_EQ(Listed(shop, Top, Price_Increasing), (Ids{13020002, 13020001, 13020003, 13020004}));
    // Its own source is Activity, which keeps 13020006 out, but the outfit on sale has it in its
    // collection.
    EXPECT_EQ(Listed(shop, Pants), Ids{13030001}) << "a piece of an outfit comes with it";
    EXPECT_FALSE(shop.CheckSkinIsUnlockByEntry(Row(13020003)));

    Profile<RestaurantProfile>()->LevelId = 21001003;
    // Once reached, it has the highest unlock level and leads the list of newest pieces.
    EXPECT_EQ(Listed(*std::make_unique<DressUpShopController>(), Top).front(), 13020003);
}

TEST_F(ClothingShop, WhatWasSeenOrIsOwnedIsNotNew) {
    DressUpShopController shop;
    // Filled by the query, and read only after it has answered true.
    DressUpShopSkinGroup group;
    EXPECT_TRUE(shop.QueryHasNewSkinGroup(group));
    EXPECT_EQ(group, Outfit);
    auto seen = Profile<ClothingShopProfile>();
    seen->AddCheckedClothes(13020001, false, true);
    // One piece of the outfit is still unseen, and that is enough to keep the whole new.
    EXPECT_TRUE(shop.IsNewSkin(Outfit1));
    seen->AddCheckedClothes(13030001, false, true);
    EXPECT_FALSE(shop.IsNewSkin(Outfit1)) << "all its pieces were looked at";
    EXPECT_TRUE(shop.QueryHasNewSkinGroup(group));
    // With the outfit seen, the tops follow: 13020002 and 13020004 are neither seen nor owned.
    EXPECT_EQ(group, Top);
    EXPECT_FALSE(shop.IsNewSkin(13020003)) << "nobody can have it yet";
    // Owning the last two ends their newness without their having been looked at.
    for (int id : {13020002, 13020004}) Row(id).OnRewardedAndNotAddDisplayed();
    EXPECT_FALSE(shop.CheckShopHasNewSkin());
}

TEST_F(ClothingShop, WhoeverPaysHasTheClothesAlsoAfterACrash) {
    auto purse = Profile<CurrencyProfile>();
    purse->AddCurrencyNumById(DressCoin, 120);
    const SkinEntry& outfit = Row(Outfit1);
    // One of the outfit's two pieces is owned beforehand, so the price below is the 40 of the
    // missing trousers, not the outfit's 100.
    Row(13020001).OnRewardedAndNotAddDisplayed();
    Frame::Step(0.02);
    const int price = outfit.QueryPrice();
    EXPECT_EQ(price, 40) << "only what is missing";
    // Of 120 coins 80 remain. The second try must be refused although they would cover another 40,
    // and the third because 90 is more than 80.
    EXPECT_TRUE(ClothingPurchase::Buy(outfit, price, "Test"));
    EXPECT_FALSE(ClothingPurchase::Buy(outfit, price, "Test")) << "a second tap";
    EXPECT_FALSE(ClothingPurchase::Buy(Row(13020003), 90, "Test")) << "too dear";
    Frame::Step(0.02);  // the process may be killed at the end of any frame

    // From here on the profiles are asked for anew, so that what is read comes from what was
    // stored.
    Restart();
    EXPECT_TRUE(Profile<ClosetProfile>()->HasItem(13030001));
    EXPECT_FALSE(Profile<ClosetProfile>()->HasItem(13020003));
    // 120 - 40: the outfit was paid for once, and the refused tries cost nothing.
    EXPECT_EQ(Profile<CurrencyProfile>()->GetCurrencyNumById(DressCoin), 80);
}

class FashionSale : public ClothingShop {
protected:
    // Times are hours from the server's present and may be negative for a sale already running;
    // 1.5 becomes 5400 seconds. The clothes go into the JSON as written, so "1,2" makes a list of
    // two ids.
    void Announce(int id, double startsInHours, double endsInHours, const std::string& clothes, int requirement = 0) {
        const int64_t now = TimeKit::GetServerUnixTime();
        InGameEvent event{.ActivityName = "fashion_sale",
                          .EventId = id,
                          .StartTime = now + static_cast<int64_t>(startsInHours * 3600),
                          .EndTime = now + static_cast<int64_t>(endsInHours * 3600),
                          .Config = Json::Parse("{\"requirement\":" + std::to_string(requirement) +
                                                ",\"clothingIds\":[" + clothes + "]}")};
        Sale->OnServerDataFetched(&event);
    }
    // Fetched after the base class has been built, so the tables and the level are in place by
    // then.
    Handle<FashionSaleProfile> Sale = Profile<FashionSaleProfile>();
};

TEST_F(FashionSale, ComesAndGoesWithTheServersCalendar) {
    Announce(1, 1, 3, "13020006");
    EXPECT_EQ(Sale->QueryRemainTime(), 0) << "not yet";
    PassTime(3601);
    // The sale began at 3600 and ends at 10800; after 3601 seconds 7199 are left.
    EXPECT_NEAR(Sale->QueryRemainTime(), 7199, 1);
    EXPECT_FALSE(Sale->NeedUpdateData());
    // The id is the same, so the new times are taken and the new clothes are not. The end is now
    // four hours away, which is just what passes next.
    Announce(1, -1, 4, "13020002");
    EXPECT_EQ(Sale->ClothingIds, Ids{13020006}) << "the same event only moves";
    PassTime(4 * 3600);
    EXPECT_EQ(Sale->QueryRemainTime(), 0);
    EXPECT_TRUE(Sale->NeedUpdateData()) << "the next one may be known by now";
    Announce(2, -1, 1, "13020002", 99);
    EXPECT_EQ(Sale->ClothingIds, Ids{13020002});
    // A new id brings its own clothes, yet a requirement of 99 keeps the sale shut although its
    // time is running.
    EXPECT_EQ(Sale->GetStatus(), ActivityStatus::Unavailable) << "the player isn't that far";
}

}  // namespace
}  // namespace Game
