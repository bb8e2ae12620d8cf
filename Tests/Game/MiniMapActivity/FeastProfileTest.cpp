/*
 * Checks the bookkeeping of a feast without any window: records are received, levels are counted
 * as won, presents are claimed, and the gem balance and the states tell what came of it. The tests
 * share one small config, whose amounts are chosen so that a sum shows which presents were paid.
 * Progress hangs on the record received last: the same feast keeps it, another one starts afresh.
 * Restarts and a moved clock show that presents are neither paid twice nor lost.
 */
#include "Game/Activity/LeftPresents.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/Guide/GuideManager.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"
#include "Tests/Game/EconomyWorld.h"
#include "Tests/Game/MiniMapActivity/FeastEvents.h"

namespace Game {
namespace {

class Feast : public EconomyWorld {
protected:
    // Must match the ids in the config below.
    static constexpr int Grill = 901, Boat = 902;

    Feast() { Guides().Init(); }

    // A reward row holds the level, what it gives at first and its golden present. Level 2 of 901
    // thus pays 2 gems when it grows and 20 as gold; the golden present of level 3 has no gems,
    // only 1101400. Row 0 needs no win. 904 has no rewards, so nothing is ever owed for it. The
    // boxes pay 100, 200 and 400.
    static constexpr const char* Usual = R"(
config
    Restaurants
        901
            Rewards
                0 1100100:1 1100100:10
                2 1100100:2 1100100:20
                3 1100100:4 1101400:5,1101400:5
        902
            Rewards
                0 1100100:1 1100100:10
        904
    KeyRewards
        1100100:100
        1100100:200
        1100100:400)";
    // The text's first line is the config itself. The id is replaced afterwards, because the id is
    // what tells one feast from the next.
    static InGameEvent Event(int id = 7, const char* text = Usual) {
        TextTree tree = TextTree::Parse(text, "feast");
        InGameEvent event = FeastEvent(tree.Lines()[0], "Wild_West_Feast", 48);
        event.EventId = id;
        return event;
    }
    void Receive(const InGameEvent& event) { Map()->OnServerDataFetched(&event); }
    // The program ends at the end of this frame and starts again.
    void Kill() {
        Frame::Step(0.02);
        Restart();
    }
    // Fetched on each call, so the claims below don't carry a handle across Kill.
    static Handle<MiniMapProfile> Map() { return Profile<MiniMapProfile>(); }
    int64_t Gems() { return Balance(Gem); }
};

// Progress has to outlive the same record, a null and a record that can't be read. It is dropped
// for another id, and also for the same id under another name.
TEST_F(Feast, ARecordFetchedAgainKeepsWhatThePlayerHasDone) {
    EXPECT_EQ(Map()->GetStatus(), ActivityStatus::Unavailable);
    Receive(Event());
    ASSERT_EQ(Map()->EventParameters.RegionInfo.size(), 3u);
    Map()->AddProgress(Grill);
    Map()->AddProgress(Grill);
    Map()->ClaimGold(Grill, 2, "Test");
    // Two levels are won, so the next one to show is 3.
    EXPECT_EQ(Map()->FindRegion(Grill)->PlayAnimLevel, 3);

    Receive(Event());
    Map()->OnServerDataFetched(nullptr);
    // Its id is 8 on purpose: had the failed record been taken over even in part, feast 7 below
    // would count as new and the two wins would be gone.
    InGameEvent broken = Event(8);
    broken.Config = Json::Parse(R"({"restaurants":"closed"})");
    EXPECT_ANY_THROW(Receive(broken));
    Receive(Event());
    EXPECT_EQ(Map()->GetProgress(Grill), 2);
    EXPECT_EQ(Map()->GetGoldState(Grill, 2), LevelRewardState::Claimed);
    EXPECT_EQ(Map()->GetStatus(), ActivityStatus::IsActive);

    Receive(Event(8));
    EXPECT_EQ(Map()->GetProgress(Grill), 0);
    EXPECT_EQ(Map()->GetGoldState(Grill, 0), LevelRewardState::WaitClaim);

    Map()->AddProgress(Grill);
    InGameEvent other = Event(8);
    other.EventName = "Halloween";
    Receive(other);
    EXPECT_EQ(Map()->EventName, "Halloween") << "the calendar has changed meanwhile";
    EXPECT_EQ(Map()->GetProgress(Grill), 0);
}

// Each present is taken twice, then once more after a restart, and must pay exactly once.
TEST_F(Feast, WhatIsGivenIsGivenOnceWheneverTheGameEnds) {
    Receive(Event());
    Map()->AddProgress(Grill);
    Map()->AddProgress(Grill);
    // The order counts, since all cases share one profile: the golden present of row 0 is taken
    // singly first, so taking all pays 20 and not 30. The boat has no wins, so only the 10 of its
    // row 0 is left.
    const struct {
        const char* What;
        int64_t Gems;
        std::function<void()> Take;
    } cases[] = {{"the first presents", 1, [] { Map()->TakeFirstRewards(Grill, "Test"); }},
                 {"the won level's", 2, [] { Map()->TakeGrowth(Grill, 2, "Test"); }},
                 {"one golden present", 10, [] { Map()->ClaimGold(Grill, 0, "Test"); }},
                 {"all golden presents", 20, [] { Map()->ClaimAllGold(Grill, "Test"); }},
                 {"a box", 200, [] { Map()->ClaimKeyGift(1, "Test"); }},
                 {"what is left", 10, [] { Map()->ClaimWhatIsLeft(Boat, "Test"); }}};
    for (const auto& [what, gems, take] : cases) {
        const int64_t before = Gems();
        take();
        take();
        EXPECT_EQ(Gems(), before + gems) << what;
        Kill();
        EXPECT_EQ(Gems(), before + gems) << what;
        take();
        EXPECT_EQ(Gems(), before + gems) << what << " after a new start";
    }
}

// After three wins level 2 can't grow any more, though it never did; level 3 can, and only once.
TEST_F(Feast, OnlyTheLevelWonLastGrows) {
    Receive(Event());
    EXPECT_EQ(Map()->GetLevelState(Grill, 1), LevelState::Current);
    EXPECT_EQ(Map()->GetLevelState(Grill, 2), LevelState::Locked);
    for (int i = 0; i < 3; ++i) Map()->AddProgress(Grill);
    EXPECT_FALSE(Map()->TakeGrowth(Grill, 2, "Test"));
    EXPECT_TRUE(Map()->TakeGrowth(Grill, 3, "Test"));
    EXPECT_FALSE(Map()->TakeGrowth(Grill, 3, "Test"));
    EXPECT_EQ(Map()->GetLevelState(Grill, 3), LevelState::Passed);
}

// Without a season its points are filtered out, which leaves the golden present of level 3 empty.
// It must not wait to be claimed then, or the kitchen would keep a reward that can't be taken.
TEST_F(Feast, PointsOfASeasonThatIsNotThereAreNoPresent) {
    Receive(Event());
    for (int i = 0; i < 3; ++i) Map()->AddProgress(Grill);
    EXPECT_TRUE(Map()->GetGoldRewards(Grill, 3).empty());
    EXPECT_NE(Map()->GetGoldState(Grill, 3), LevelRewardState::WaitClaim);
    Map()->ClaimAllGold(Grill, "Test");
    EXPECT_FALSE(Map()->CheckHaveReward(Grill));
}

TEST_F(Feast, StaysAfterItsEndUntilEverythingIsTaken) {
    Receive(Event());
    Map()->AddProgress(Grill);
    Map()->AddProgress(Grill);  // never seen growing
    // The boxes are emptied beforehand, so that the sums below come from the kitchens alone.
    for (int gift = 0; gift < 3; ++gift) Map()->ClaimKeyGift(gift, "Test");
    // One hour more than the 48 the feast has left.
    PassTime(49 * 3600);
    EXPECT_EQ(Map()->GetRegionState(Grill), RegionState::WaitClaim);
    for (int region : {Grill, Boat}) {
        EXPECT_EQ(Map()->GetStatus(), ActivityStatus::SettledAndWaitReceiveRewards) << region;
        const int64_t before = Gems();
        Map()->ClaimWhatIsLeft(region, "Test");
        // The grill pays 32: golden 10 and 20, and the 2 of level 2, whose growth wasn't taken.
        // The boat pays its golden 10. The status is read before each claim, so the boat alone
        // still holds the feast open.
        EXPECT_EQ(Gems(), before + (region == Grill ? 10 + 20 + 2 : 10));
    }
    EXPECT_EQ(Map()->GetStatus(), ActivityStatus::Unavailable);
}

// The next feast's arrival turns what is unclaimed into left presents, but only for a player who
// has been there: the row 0 gold of two kitchens and three boxes, five in all. The boat's level 1
// has no row, so winning it adds nothing.
TEST_F(Feast, OwesNothingToWhoeverNeverCame) {
    const struct {
        const char* Who;
        void (*Does)();
        size_t Presents;
    } players[] = {{"never came", [] {}, 0},
                   {"looked at the map", [] { Map()->SetWelcomeTag(); }, 2 + 3},
                   {"won a level", [] { Map()->AddProgress(Boat); }, 2 + 3}};
    int feast = 7;
    for (const auto& [who, does, presents] : players) {
        Receive(Event(feast));
        Profile<LeftPresentsProfile>()->Rewards.clear();
        does();
        // A new id is what closes the old feast. The next round then receives the same id again,
        // which changes nothing.
        Receive(Event(++feast));
        EXPECT_EQ(Profile<LeftPresentsProfile>()->Rewards.size(), presents) << who;
    }
}

TEST_F(Feast, LeavesAKitchenOpenWhoseOwnTimeIsOver) {
    Receive(Event());
    InGameEvent inTurn = Event(8);
    // The record carries JSON, so the config is read out, changed and written back with wire
    // names.
    auto config = inTurn.ConvertConfig<MiniMapConfig>();
    const DateTime now = TimeKit::GetServerTimeUtc();
    // The grill's own time ended yesterday, while the boat's runs now.
    config.Restaurants[0].StartTime = now.AddDays(-2);
    config.Restaurants[0].EndTime = now.AddDays(-1);
    config.Restaurants[1].StartTime = now.AddDays(-1);
    config.Restaurants[1].EndTime = now.AddDays(1);
    inTurn.Config = Json::Parse(ToJsonText(config, FieldNames::Wire));
    Receive(inTurn);
    EXPECT_EQ(Map()->GetRegionState(Grill), RegionState::Opening) << "the player has its key all the same";
}

}  // namespace
}  // namespace Game
