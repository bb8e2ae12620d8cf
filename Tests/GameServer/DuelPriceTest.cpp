// What a duel costs: gems for the match, the booster, the pet's energy. All of it when the server starts it, and once.
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/RestaurantPK/DuelMessages.h"
#include "Game/RestaurantPK/RestaurantPKCustomizeConfig.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/GameServer/DuelKitchen.h"

namespace GameServer {
namespace {

class DuelPrice : public DuelKitchen {
protected:
    // The defaulted comparison covers all five fields, so a single check shows that nothing at all
    // has been paid.
    struct Purse {
        int64_t Gems = 0;
        int Boosters = 0, Energy = 0, Matches = 0, PaidMatches = 0;
        bool operator==(const Purse&) const = default;
    };
    static constexpr int Pet = 26001001;

    // Puts more into the purse than one duel takes, such as three boosters for a price of one. A
    // second payment would therefore show up as a smaller number and not fail for want of goods.
    DuelPrice() {
        RestaurantPKManager& choice = RestaurantPKManager::Instance();
        choice.MatchmakingWay = RestaurantPKMatchmakingWay::Pay;
        choice.PlayerSelectedPropsId = {Boosters::Chocolate};
        choice.PlayerSelectedPetId = Pet;
        Profile<CurrencyProfile>()->AddCurrencyNumById(CurrencyConfig::Gem, 20);
        Profile<ConsumablesProfile>()->AddConsumable(Boosters::Chocolate, 3);
        Profile<PetProfile>()->AddFragment(Pet, 200);
        Profile<PetProfile>()->SetPetEnergy(Pet, 50);
    }
    // The manager is shared by the whole program, so the choices have to be taken back or the next
    // test would start with a paid match, a booster and a pet.
    ~DuelPrice() override {
        RestaurantPKManager& choice = RestaurantPKManager::Instance();
        choice.MatchmakingWay = RestaurantPKMatchmakingWay::Free;
        choice.PlayerSelectedPropsId.clear();
        choice.PlayerSelectedPetId = -1;
    }
    static Purse Owned() {
        const auto season = Profile<RestaurantPKProfile>();
        return {Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem),
                Profile<ConsumablesProfile>()->GetCount(Boosters::Chocolate),
                Profile<PetProfile>()->QueryPetItemById(Pet)->Energy, season->CurrentMatchmakingCount,
                season->CurrentPayMatchmakingCount};
    }
};

TEST_F(DuelPrice, IsPaidOnceWhenItBegins) {
    const Purse before = Owned();
    Meet();
    Enter();
    Live(6);
    Photograph("DuelMeeting");
    EXPECT_EQ(Owned(), before) << "the other one isn't there yet";
    Ben.Line.SendEvent(MatchmakingOpCode::CMsgSceneReady);
    // Waits for the first change of any field. The snapshot after it is taken before the start
    // message is sent round a second time.
    ASSERT_TRUE(Live(60, [&] { return Owned() != before; }));
    const Purse after = Owned();
    // The same message again, as a duplicate. Had it been paid for, the last comparison with the
    // snapshot would fail, and that one waits until the level runs so that a late payment is seen
    // too.
    Messages().DispatchMessage(MessageKey::RestaurantPK_ReceivedLevelStart);
    EXPECT_EQ(after.Gems, before.Gems - Config<RestaurantPKCustomizeConfig>().PayMatchmakingConsume);
    EXPECT_EQ(after.Boosters, before.Boosters - 1);
    EXPECT_LT(after.Energy, before.Energy);
    EXPECT_EQ(after.Matches, before.Matches + 1);
    EXPECT_EQ(after.PaidMatches, before.PaidMatches + 1);
    ASSERT_TRUE(Live(60, [] { return Duel()->IsRunning(); }));
    EXPECT_EQ(Owned(), after);
}

TEST_F(DuelPrice, IsNothingWhenTheLineBreaksWhileTheyMeet) {
    const Purse before = Owned();
    Meet();
    Enter();
    Live(2);
    // Both have met, but Ben hasn't said that his kitchen is ready, so the match hasn't begun when
    // the line goes.
    Train.Cut();
    ASSERT_TRUE(Live(60, [] { return Windows().IsShowingWindow("CommonTipsWindow"); }));
    Live(1);
    Ann.PressBack();
    EXPECT_TRUE(IsInTown());
    EXPECT_EQ(Owned(), before);
}

TEST_F(DuelPrice, IsNothingWhenTheOtherNeverComes) {
    const Purse before = Owned();
    Meet();
    Enter();
    Live(1);
    // Here Ann's own line stays whole and it is Ben who goes before he is ready. She must get the
    // same window and keep her purse.
    Ben.Line.DisconnectFromServer();
    ASSERT_TRUE(Live(60, [] { return Windows().IsShowingWindow("CommonTipsWindow"); }));
    Live(1);
    Ann.PressBack();
    EXPECT_TRUE(IsInTown());
    EXPECT_EQ(Owned(), before);
}

}  // namespace
}  // namespace GameServer
