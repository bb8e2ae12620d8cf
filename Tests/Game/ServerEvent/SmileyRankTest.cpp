// Smiles of guests, from the level to the ranking.
#include "Engine/Core/Random.h"
#include "Game/Activity/ActivityConfig.h"
#include "Game/Common/CommonRewardUI/CommonRewardItem.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Restaurant/UI/GameWin/GameWinWindow.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankPreviewWindow.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankProfile.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankMessages.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankPreviewWindow.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankProfile.h"
#include "Game/ServerEvent/SmileyRank/StampBar.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Photograph.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"
#include "Tests/Game/ServerEvent/RankEvents.h"

namespace Game {

// Outside the fixture, because the registered function below has no access to it.
static int g_guests = 0, g_smiles = 0;
// Guests are counted one by one as they are served, smiles by the amount that a deed brings.
static void CountSmiles(Deed deed, const DeedDetails& details) {
    if (deed == Deed::ServedSmilingGuest) ++g_guests;
    if (deed == Deed::CollectedSmiles) g_smiles += details.Count;
}
// Registered for the whole program, so tests elsewhere are counted too; the fixture therefore sets
// both figures to 0 before each test.
REGISTER(DeedCounter{99, CountSmiles});

namespace {

class Smiles : public RankWorld {
protected:
    Smiles() {
        g_guests = g_smiles = 0;
        Use<ActivityConfig>("410231 smiley_rank DisplayInGame=yes GenerateScoreWeight=100");
        Announce(*Event());
    }
    static Handle<SmileyRankProfile> Event() { return Profile<SmileyRankProfile>(); }
    // The empty handle means that there is no score display in the level to be updated.
    static void Serve(int guests, int score = 1) {
        for (int i = 0; i < guests; ++i)
            Tell(MessageKey::SmileyRank_GetScoreInGame, score, Handle<MenuActivityScore>());
    }
};

TEST_F(Smiles, OnlyAWonLevelStampsThem) {
    // The three smiles of the lost level are dropped. In the next one four guests bring 1 each and
    // one brings 0, so the score is 4, though 3 + 4 + 1 = 8 guests were served.
    Begin(LevelType::Normal);
    Serve(3);  // lost
    Begin(LevelType::Normal);
    Serve(4);
    Serve(1, 0);
    Win(LevelType::Normal);
    EXPECT_EQ(Event()->Score, 4);
    EXPECT_EQ(Event()->CheckShowGetScore(), 4);
    EXPECT_EQ(g_guests, 8) << "each was served with a smile";
    EXPECT_EQ(g_smiles, 4);
    // A challenge that is won stamps nothing. The extra level after it has no guests of its own
    // and would show whether the challenge's two smiles had been left over.
    Begin(LevelType::HungerChallenge);
    Serve(2);
    Win(LevelType::HungerChallenge);
    Begin(LevelType::Extra);
    Win(LevelType::Extra);
    EXPECT_EQ(Event()->Score, 4);
    EXPECT_EQ(g_smiles, 4);
}

TEST_F(Smiles, ComeWithGuestsInAGoodMood) {
    EXPECT_TRUE(Event()->ShowScoreInGame());
    // A mood of 0.8 is not enough, it must be higher. With a weight of 0 even a full mood brings
    // no smile.
    EXPECT_FALSE(Event()->CheckCreateScore(0.8f));
    EXPECT_TRUE(Event()->CheckCreateScore(0.81f));
    Use<ActivityConfig>("410231 smiley_rank DisplayInGame=yes GenerateScoreWeight=0");
    EXPECT_FALSE(Event()->CheckCreateScore(1));
}

TEST_F(Smiles, EachPageOfTheBookIsAsLong) {
    // Three stages take a third of the bar each, however many smiles they need. A score of 5 is
    // half of the first, 1/6; 15 is the first and half of the second, 0.5; and 99 stays at 1.
    Event()->StageRewards = {{1, 10, {}}, {2, 20, {}}, {3, 40, {}}};
    for (auto [score, share] : {std::pair{0, 0.0f}, {5, 1 / 6.0f}, {15, 0.5f}, {40, 1.0f}, {99, 1.0f}}) {
        Event()->Score = score;
        EXPECT_FLOAT_EQ(StampBar::ShareOf(*Event()), share) << score;
    }
}

// Opens an invitation while its event runs, lets the event end behind it, and then presses the
// button that accepts.
template <class Event, class Invitation>
static void AcceptTooLate(const char* button) {
    GameWindows game;
    Profile<RestaurantProfile>()->LevelId = 21003010;
    auto event = Profile<Event>();
    Announce(*event);
    // Announce has already joined the event, and a joined player needs no invitation.
    event->IsJoined = false;
    game.Open<Invitation>();
    game.Pass(1);
    // Four days, where the event lasts three. The window is still open, so its button must notice
    // the end by itself.
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddDays(4));
    game.TouchIn(Invitation::ClassViewName, button);
    game.Pass(1);
    EXPECT_FALSE(Windows().FindUIView("NetOffLineWindow")) << "there is a network, but no event";
    EXPECT_FALSE(Windows().FindUIView("LevelSelectWindow")) << "and no level of it";
    EXPECT_FALSE(Windows().FindUIView(Invitation::ClassViewName));
}
TEST(SmilingGuests, HaveGoneWhenTheInvitationLayOpenTooLong) {
    AcceptTooLate<SmileyRankProfile, SmileyRankPreviewWindow>("Root/BtnPlay");
    AcceptTooLate<ChampionRankProfile, ChampionRankPreviewWindow>("Root/ConfirmButton");
}

// The whole way in one played level: guests are served, the score of the event rises, and the win
// window shows the same number.
TEST(SmilingGuests, StampTheBookOfWhoServesThemInTime) {
    ScriptedPlayer cook;
    Random::Shared().Seed(4);
    auto event = Profile<SmileyRankProfile>();
    Announce(*event);
    Profile<RestaurantProfile>()->LevelId = 21001009;
    cook.Enter(21001010);
    cook.PlayOn(400);
    ASSERT_TRUE(cook.Level());
    EXPECT_GT(event->Score, 0);
    cook.Pass(8);
    Photograph("SmilesWon");
    auto won = Windows().FindUIView<GameWinWindow>();
    ASSERT_TRUE(won);
    // The smiles are expected as the last of the rewards, after those of the level itself.
    const Handle<CommonRewardItem>& smiles = won->RewardItemList.back();
    EXPECT_EQ(smiles->Id(), event->ScoreId());
    EXPECT_EQ(smiles->Need("ItemBase/TextCount")->Text(), "x" + std::to_string(event->Score));
}

}  // namespace
}  // namespace Game
