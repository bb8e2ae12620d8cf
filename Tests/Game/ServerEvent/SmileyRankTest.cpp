// Smiles of guests, from the level to the ranking.
#include "Game/Activity/ActivityConfig.h"
#include "Game/Common/Message/Deed.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankMessages.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankProfile.h"
#include "Game/ServerEvent/SmileyRank/StampBar.h"
#include "Tests/Game/ServerEvent/RankEvents.h"

namespace Game {

static int g_guests = 0, g_smiles = 0;
static void CountSmiles(Deed deed, const DeedDetails& details) {
    if (deed == Deed::ServedSmilingGuest) ++g_guests;
    if (deed == Deed::CollectedSmiles) g_smiles += details.Count;
}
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
    static void Serve(int guests, int score = 1) {
        for (int i = 0; i < guests; ++i)
            Tell(MessageKey::SmileyRank_GetScoreInGame, score, Handle<MenuActivityScore>());
    }
};

TEST_F(Smiles, OnlyAWonLevelStampsThem) {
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
    EXPECT_FALSE(Event()->CheckCreateScore(0.8f));
    EXPECT_TRUE(Event()->CheckCreateScore(0.81f));
    Use<ActivityConfig>("410231 smiley_rank DisplayInGame=yes GenerateScoreWeight=0");
    EXPECT_FALSE(Event()->CheckCreateScore(1));
}

TEST_F(Smiles, EachPageOfTheBookIsAsLong) {
    Event()->StageRewards = {{1, 10, {}}, {2, 20, {}}, {3, 40, {}}};
    for (auto [score, share] : {std::pair{0, 0.0f}, {5, 1 / 6.0f}, {15, 0.5f}, {40, 1.0f}, {99, 1.0f}}) {
        Event()->Score = score;
        EXPECT_FLOAT_EQ(StampBar::ShareOf(*Event()), share) << score;
    }
}

}  // namespace
}  // namespace Game
