/*
 * Checks how a list of rewards turns into what the player owns and what the reward window shows.
 * The fixture offers two ways in: one grants directly and compares items with display rows, the
 * other goes through the reward window's data. Items and rows may differ, since bundles open,
 * random boxes are drawn, surplus pieces become money and owned goods are paid out. The tests
 * share the player's save within one test, so a second grant meets the state that the first one
 * left.
 */
#include "Game/Common/Prop/RewardHelper.h"

#include <map>

#include "Game/Common/Avatar/AvatarConfig.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/DressUp/Model/CustomizationColorConfig.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/UserData/EarnedCurrencyMessages.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

using Rewards = std::vector<std::pair<int, int>>;

class Granting : public EconomyWorld {
protected:
    // PetPiece + 1 is the piece of the second pet, so the tests address both pets from this one
    // id.
    static constexpr int PieceBox = 12060171, PetBox = 12060161, PetPiece = 18901001, Bundle = 1700159;

    static std::vector<Reward> Of(const Rewards& rewards) {
        std::vector<Reward> list;
        for (auto [id, amount] : rewards) list.emplace_back(id, amount);
        return list;
    }
    static Rewards Told(const std::vector<Reward>& list) {
        Rewards rewards;
        for (const Reward& reward : list) rewards.emplace_back(reward.Id, reward.Amount);
        return rewards;
    }
    static Rewards Told(const std::vector<DisplayReward>& rows) {
        Rewards rewards;
        for (const DisplayReward& row : rows) rewards.emplace_back(row.RewardId, row.RewardAmount);
        return rewards;
    }
    // Returns the granted items and leaves the display rows in Shown, which holds those of the
    // latest call only. Compare Shown before granting again.
    Rewards Actual(const Rewards& rewards) {
        const Granted granted = RewardHelper::Grant(Of(rewards), "Test");
        Shown = Told(granted.Rows());
        return Told(granted.Items());
    }
    // The task is detached and the tests read balances without letting time pass, so the granting
    // has to happen before the task first waits. Each call starts with fresh window data.
    void Grant(const Rewards& rewards) {
        Window = std::make_shared<CommonRewardWindowData>();
        RewardHelper::OnRewarded(Of(rewards), Window, "Test").Detach();
    }

    Rewards Shown;
    std::shared_ptr<CommonRewardWindowData> Window;
};

TEST_F(Granting, EqualRewardsMergeAndBundlesOpen) {
    // Two bundles open into 40 gems and 2 chocolates; with the loose 3 and 4 gems that makes 47.
    // Amounts of zero or less drop out instead of reducing the sum.
    EXPECT_EQ(Told(RewardHelper::CheckRewards(Of({{Gem, 3}, {Chocolate, 0}, {Bundle, 2}, {Gem, 4}, {Herbs, -1}}))),
              (Rewards{{Gem, 47}, {Chocolate, 2}}));
    // An hour counts as two half hours, so both entries merge into three of the smaller item.
    EXPECT_EQ(Told(RewardHelper::CheckRewards(Of({{FullHour, 1}, {HalfHour, 1}}))), (Rewards{{HalfHour, 3}}));
    // Both ends of a range are multiplied and added separately: 1 to 2 bundles hold 20 to 40 gems,
    // and 0 to 5 more give 20 to 45. The fixed Amount stays 0.
    std::vector<RangedReward> ranged =
        RewardHelper::CheckRewards(std::vector<RangedReward>{{Bundle, 1, 2}, {Gem, 0, 5}});
    ASSERT_EQ(ranged.size(), 2u);
    EXPECT_EQ(ranged[0].AmountMin, 20);
    EXPECT_EQ(ranged[0].AmountMax, 45);
    EXPECT_EQ(ranged[0].Amount, 0);
}

TEST_F(Granting, ThePlayerGetsTheItemsAndSeesThem) {
    std::vector<std::string> channels;
    Messages().RegisterMessage(MessageKey::UserResources_GetCurrency, &Store(),
                               [&](int, int, const std::string& channel) { channels.push_back(channel); });
    Grant({{Bundle, 1}});
    EXPECT_EQ(Balance(Gem), 20);
    EXPECT_EQ(Held(Chocolate), 1);
    EXPECT_EQ(channels, std::vector<std::string>{"Test"});
    EXPECT_EQ(Told(Window->Rewards.Rows()), (Rewards{{Gem, 20}, {Chocolate, 1}}));
    EXPECT_EQ(Window->RewardBundleId, Bundle);
    EXPECT_TRUE(Window->IsShowGiftBox);

    // The gift box picture is meant for a bundle that comes alone; one extra gem beside it is
    // enough to lose it.
    Grant({{Bundle, 1}, {Gem, 1}});
    EXPECT_FALSE(Window->IsShowGiftBox);
}

TEST_F(Granting, WhatIsNoItemCostsNoOtherReward) {
    Grant({{1, 5}, {99, 1}, {Gem, 5}});
    EXPECT_EQ(Balance(Gem), 5);
    // Each of the two unknown ids has to leave at least one error in the log, while the gems after
    // them still arrive.
    EXPECT_GE(Log.Count(LogLevel::Error), 2u);
}

TEST_F(Granting, RandomPiecesAreOfEnabledBoosters) {
    int drawn = 0;
    // The draw is random, so only the possible ids and the sum are fixed, not how the 40 pieces
    // are split.
    for (auto [id, amount] : Actual({{PieceBox, 40}})) {
        EXPECT_TRUE(id == ChocolatePiece || id == 18020031) << id;
        drawn += amount;
    }
    EXPECT_EQ(drawn, 40);
    // With no fragment rows there is nothing to draw from; the box then yields nothing and must
    // not hold up the gem.
    Use<FragmentConfig>("");
    EXPECT_EQ(Actual({{PieceBox, 40}, {Gem, 1}}), (Rewards{{Gem, 1}}));
}

TEST_F(Granting, PetsGetThePiecesThatTheyNeedAndTheRestIsMoney) {
    // One pet needs 3 pieces, the other one 5; a piece is worth 2.5 coins.
    Rewards actual = Actual({{PetBox, 10}});
    // The order of drawn pieces is random, hence the sort. Of 10 pieces the pets take 3 and 5, and
    // the 2 left over make 5 coins.
    std::sort(actual.begin(), actual.end());
    EXPECT_EQ(actual, (Rewards{{CityCoin, 5}, {PetPiece, 3}, {PetPiece + 1, 5}}));
    // The surplus is shown as the box it came from, while the items list the coins.
    EXPECT_EQ(Shown.back(), std::pair(PetBox, 2));
    // The first grant has covered this pet's need, so all 4 pieces turn into coins at 2.5 each.
    EXPECT_EQ(Actual({{PetPiece, 4}}), (Rewards{{CityCoin, 10}}));
}

// The window tells what the last pieces did, though the pet needs none any more when it opens.
TEST_F(Granting, APetsLastPiecesAreShownAsWhatTheyBecame) {
    Grant({{PetPiece, 7}});
    EXPECT_EQ(Balance(CityCoin), 10);
    const std::vector<DisplayReward>& rows = Window->Rewards.Rows();
    // The pet takes 3 of the 7 pieces; the other 4 get a row of their own, whose target is the 10
    // coins they became.
    EXPECT_EQ(Told(rows), (Rewards{{PetPiece, 3}, {PetBox, 4}}));
    EXPECT_EQ(rows.back().TargetId, CityCoin);
    EXPECT_EQ(rows.back().TargetAmount, 10);
}

TEST_F(Granting, APetsNeedIsCountedOnce) {
    // The 2 loose pieces already count towards the need of 3, so the box may add just 1 for this
    // pet.
    EXPECT_EQ(Actual({{PetPiece, 2}, {PetBox, 10}})[0], std::pair(PetPiece, 3));
}

TEST_F(Granting, RandomGoodsAreShownAsTheyCame) {
    Profile<CurrencyProfile>()->AddCurrencyNumById(Gem, 60);
    std::map<int, int> shown;
    int marked = 0;
    // The two callbacks share the counter: a sale goes through while fewer than 7 are marked, and
    // each success marks one more.
    const Sale sale{.Price = 10,
                    .Reason = {"Test", PieceBox, 3},
                    .Goods = {{PieceBox, 3}},
                    .IsOffered = [&] { return marked < 7; },
                    .Mark = [&] { ++marked; }};
    // Six sales at 10 use up the 60 gems and bring 6 times 3, that is 18 pieces.
    for (int i = 0; i < 6; ++i) {
        std::optional<Granted> bought = Sell(sale);
        ASSERT_TRUE(bought);
        for (const DisplayReward& row : bought->Rows()) shown[row.RewardId] += row.RewardAmount;
    }
    int gained = 0;
    for (const auto& [piece, amount] : shown) {
        const FragmentEntry& row = *Config<FragmentConfig>().QueryById(piece);
        const auto held = Profile<ConsumablesProfile>()->GetOrCreateEntry(row.ConsumablesId);
        // Pieces may already have been joined into whole items, so those are converted back before
        // comparing with the amounts shown.
        EXPECT_EQ(held->FragmentAmount + held->Count * row.QueryDefaultQuantity(), amount) << piece;
        gained += amount;
    }
    EXPECT_EQ(gained, 18);
    EXPECT_FALSE(Sell(sale)) << "the money is spent";
    Profile<CurrencyProfile>()->AddCurrencyNumById(Gem, 20);
    // The seventh sale reaches the limit, so the next is refused although 10 gems remain. A
    // refused sale takes no money and marks nothing.
    EXPECT_TRUE(Sell(sale));
    EXPECT_FALSE(Sell(sale)) << "not offered any more";
    EXPECT_EQ(Balance(Gem), 10);
    EXPECT_EQ(marked, 7);
}

TEST_F(Granting, APetGiftBoxGivesPiecesAsLongAsAnyPetNeedsThem) {
    // Repeated because the draw is random; a single run could miss the case in which one pet is
    // drawn far too often.
    for (int i = 0; i < 50; ++i) {
        int pieces = 0, coins = 0;
        // Forgetting the pets restores their full needs of 3 and 5 for the next round.
        Profile<PetProfile>()->Pets.clear();
        for (const Reward& reward : RewardHelper::Grant(Of({{PetBox, 10}}), "Test", 1700006).Items()) {
            if (reward.Id == PetPiece) EXPECT_LE(reward.Amount, 3);
            if (reward.Id == PetPiece + 1) EXPECT_LE(reward.Amount, 5);
            (reward.Id == CityCoin ? coins : pieces) += reward.Amount;
        }
        EXPECT_EQ(pieces, 8) << "also when it has drawn only one of the two pets";
        EXPECT_EQ(coins, 5);
    }
}

TEST_F(Granting, NobodyPaysForWhatIsOfNoUse) {
    Profile<CurrencyProfile>()->AddCurrencyNumById(Gem, 100);
    const Sale pieces{.Price = 10, .Reason = {"Test", PetBox, 3}, .Goods = {{PetBox, 3}}};
    EXPECT_TRUE(Sell(pieces));
    // After the first 3 pieces the pets still need 5, so this box of 9 can be sold although 4 of
    // its pieces are surplus. It covers both needs, and the third sale is refused before it costs
    // anything.
    EXPECT_TRUE(Sell({.Price = 10, .Reason = {"Test", PetBox, 9}, .Goods = {{PetBox, 9}}}));
    EXPECT_FALSE(Sell(pieces)) << "both pets are grown";
    EXPECT_EQ(Balance(Gem), 80);
    EXPECT_EQ(RewardHelper::HeldAmount(PetBox), std::nullopt) << "it is opened as soon as it comes";
    EXPECT_EQ(RewardHelper::HeldAmount(Gem), 80);
}

// A second coat would be a present that is none.
TEST_F(Granting, WhatIsOwnedAlreadyComesAsWhatItCosts) {
    constexpr int Coat = 13050001, Outfit = 13010001, Portrait = 38000001, Money = CurrencyConfig::DressCoin;
    Use<CurrencyConfig>("1100100 Type=Gem\n1100400 Type=DressCoin");
    Use<ClothingConfig>(
        "13050001 CurrencyId=1100100 Price=7\n13010001 CurrencyId=1100400 Price=90 Collection=13050001");
    Use<AvatarConfig>("38000001");
    // The first grant gives the coat and portrait themselves; the next one finds them owned.
    EXPECT_EQ(Actual({{Coat, 1}, {Portrait, 1}}), (Rewards{{Coat, 1}, {Portrait, 1}}));
    // The outfit was never granted, but its collection consists of the owned coat, so it is paid
    // out too. Its 90 and another 100 for the portrait make 190, while the coat returns its 7
    // gems.
    EXPECT_EQ(Actual({{Coat, 1}, {Outfit, 1}, {Portrait, 1}}), (Rewards{{Gem, 7}, {Money, 190}}));
    EXPECT_EQ(Shown, (Rewards{{Gem, 7}, {Money, 190}}));
    EXPECT_EQ(Balance(Gem), 7);
}

TEST_F(Granting, AColorComesWithTheLookThatItIsFor) {
    Use<CustomizationConfig>("14000001\n14000002");
    Use<CustomizationColorConfig>("15000001 Target=14000001");
    EXPECT_EQ(Actual({{14000001, 1}, {14000002, 1}, {15000001, 1}}).size(), 3u);
    // All three items are granted, but the look 14000001 gets no row of its own because the color
    // that targets it is shown instead.
    EXPECT_EQ(Shown, (Rewards{{14000002, 1}, {15000001, 1}}));
}

TEST_F(Granting, TheRowsTellWhatPiecesBecame) {
    // The player starts with 15 pieces. Of the 10 that come, 5 complete a chocolate at 20 pieces
    // and 5 remain, which is why the one reward fills two rows.
    Profile<ConsumablesProfile>()->GetOrCreateEntry(Chocolate)->FragmentAmount = 15;
    Grant({{ChocolatePiece, 10}, {1100301, 5}, {Gem, 1}});
    std::vector<DisplayReward> rows = Window->Rewards.Rows();
    ASSERT_EQ(rows.size(), 4u);
    // The rows do not keep the order of the grant: the gem came last and is shown first, the
    // pieces come at the end.
    EXPECT_EQ(rows[0].RewardId, Gem);
    EXPECT_EQ(rows[1].RewardId, 1100301);
    EXPECT_EQ(rows[2].DisplayType, RewardDisplayType::ConsumableFragmentToConsumable);
    EXPECT_EQ(rows[2].RewardAmount, 5);
    EXPECT_EQ(rows[2].OldAmount, 15);
    EXPECT_EQ(rows[2].TargetId, Chocolate);
    EXPECT_EQ(rows[2].TargetAmount, 1);
    EXPECT_EQ(rows[3].DisplayType, RewardDisplayType::ConsumableFragment);
    EXPECT_EQ(rows[3].RewardAmount, 5);
}

TEST_F(Granting, WhatExistsOnceIsShownOnce) {
    EXPECT_EQ(RewardHelper::GetDisplayAmount({HalfHour, 3}), 1);
    EXPECT_EQ(RewardHelper::GetDisplayAmount({Chocolate, 3}), 3);
    // Only larger amounts are cut down to one; a negative amount passes through unchanged.
    EXPECT_EQ(RewardHelper::GetDisplayAmount({HalfHour, -1}), -1);
    EXPECT_FALSE(RewardHelper::IsOnlyOneCanBeObtained(5));
}

}  // namespace
}  // namespace Game
