/*
 * Checks the currency profile by the balances it leaves and the messages it sends. The fixture
 * writes balance changes and payments into one list, so a test sees both what was told and in
 * which order. Most tests stay within one process; the last forks a buyer, kills it at shifting
 * moments and restarts to compare gems with goods.
 */
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "Game/Common/Prop/RewardHelper.h"
#include "Game/UserData/CurrencyDisplayMessages.h"
#include "Game/UserData/CurrencyMessages.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

class Purse : public EconomyWorld {
protected:
    Purse() {
        Messages().RegisterMessage(MessageKey::UserResources_CurrencyChange, &Store(),
                                   [this](CurrencyType type, int change, bool) {
                                       Told.push_back({EnumName(type), change});
                                   });
        Messages().RegisterMessage(MessageKey::UserResources_CostCurrency, &Store(),
                                   [this](int, int amount, const CurrencySpentReason& reason) {
                                       Told.push_back({reason.Channel, amount});
                                   });
    }
    Handle<CurrencyProfile> Money() { return Profile<CurrencyProfile>(); }

    std::vector<std::pair<std::string, int>> Told;
};

TEST_F(Purse, PaysWhatItHoldsAndNotMore) {
    Money()->AddCurrencyNumById(Gem, 30);
    EXPECT_FALSE(Money()->SubCurrencyNumById(Gem, 31, {"Shop"}));
    EXPECT_TRUE(Money()->SubCurrencyNumById(Gem, 30, {"Shop"}));
    // Paying nothing succeeds but tells nobody: the list below has no entry for it.
    EXPECT_TRUE(Money()->SubCurrencyNumById(Gem, 0, {"Shop"}));
    EXPECT_FALSE(Money()->SubCurrencyNumById(Gem, -5, {"Shop"})) << "paying less than nothing earns nothing";
    EXPECT_EQ(Balance(Gem), 0);
    // The payment of 30 leaves two entries, first the change of -30 under the currency's name,
    // then the cost as a positive 30 under its channel. The two refused payments leave none.
    EXPECT_EQ(Told, (std::vector<std::pair<std::string, int>>{{"Gem", 30}, {"Gem", -30}, {"Shop", 30}}));
}

TEST_F(Purse, SomeItemsAreNoMoney) {
    const CurrencyConfig& table = Config<CurrencyConfig>();
    for (int id : {1100300, 1101400, 1101800}) table.QueryById(id)->OnRewarded(7);
    // Three items hand out 7 each, yet the balance is 7 and not 21, so just one of them turns into
    // city coins.
    EXPECT_EQ(Balance(CityCoin), 7) << "the placeholder is the coin of the newest city";
    for (int id : {1100300, 1101400, 1101800}) EXPECT_EQ(Balance(id), 0) << id;
}

TEST_F(Purse, TypesLeadToTheirIds) {
    const CurrencyConfig& table = Config<CurrencyConfig>();
    EXPECT_EQ(table.GetCurrencyIdByType(CurrencyType::ChallengeCoin, 1), 1100603) << "by id, not by row";
    EXPECT_EQ(table.GetCurrencyIdByType(CurrencyType::ChallengeCoin, 2), 1100603) << "the first row";
    EXPECT_EQ(table.CurrentCityCoin(), CityCoin);
    // Counted before the GuildCoin lookup, so an error logged there would not be part of this 1.
    EXPECT_EQ(Log.Count(LogLevel::Error), 1u);
    EXPECT_EQ(table.GetCurrencyIdByType(CurrencyType::GuildCoin), -1);
}

TEST_F(Purse, AFailingListenerStopsNoPayment) {
    // The exception must end inside the message sending; if it reached the caller, this test would
    // fail at the first change.
    Messages().RegisterMessage(MessageKey::UserResources_ChangeNum, &Store(),
                               [](CurrencyType) { throw std::runtime_error("no display"); });
    Money()->AddCurrencyNumById(Gem, 5);
    EXPECT_TRUE(Money()->SubCurrencyNumById(Gem, 5, {"Shop"}));
}

// A shop that sells chocolate for ten gems is killed again and again in the middle of its work.
TEST_F(Purse, WhoeverIsInterruptedHasTheMoneyOrTheGoods) {
    constexpr int Gems = 1'000'000;
    Money()->AddCurrencyNumById(Gem, Gems);
    Frame::Step(0.02);
    int bought = 0;
    for (int round = 0; round < 20; ++round) {
        int begun[2];
        ASSERT_EQ(pipe(begun), 0);
        // The child starts with a copy of the parent's memory, so it goes on from the balance that
        // the last Restart loaded.
        pid_t child = fork();
        if (child == 0) {
            for (;;) {
                if (Money()->SubCurrencyNumById(Gem, 10, {"Shop"}))
                    RewardHelper::OnRewarded(Reward(Chocolate, 1), nullptr, "Shop").Detach();
                Frame::Step(0.02);
                if (write(begun[1], "!", 1) != 1) break;
            }
        }
        char sold = 0;
        // Blocks until the child has finished a purchase and the frame after it. That gives at
        // least one chocolate per round, hence the 20 after 20 rounds.
        ASSERT_EQ(read(begun[0], &sold, 1), 1);
        // The wait grows from 0 to 17.1 milliseconds, so the kill hits different points of the
        // buying loop.
        usleep(static_cast<useconds_t>(round * 900));
        kill(child, SIGKILL);
        // The child must be gone before Restart, or it could still be saving while the parent
        // loads.
        waitpid(child, nullptr, 0);
        for (int end : begun) close(end);
        Restart();
        // After three purchases this is 999,970 + 30. Gems paid without goods would make it 10 too
        // low, goods without payment 10 too high.
        ASSERT_EQ(Balance(Gem) + 10 * Held(Chocolate), Gems) << round;
        ASSERT_GE(Held(Chocolate), bought);
        bought = Held(Chocolate);
    }
    EXPECT_GE(bought, 20);
}

}  // namespace
}  // namespace Game
