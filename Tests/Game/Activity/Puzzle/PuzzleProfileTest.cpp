/*
 * Tests the jigsaw quest without windows: how tasks count, what pieces and tins pay, and what a
 * restart, the end of the quest or a bad announcement leaves behind. Each test starts with small
 * made-up tables for tasks and rewards and a running quest with id 1. From there a task goes from
 * being worked on to being ready, is claimed, and its piece is uncovered in a separate step, which
 * is what fills the tins. The tables must be there before an announcement, because it is checked
 * against them.
 */
#include "Engine/Core/Random.h"
#include "Game/Activity/Puzzle/PuzzleTaskConfig.h"
#include "Game/Ads/AdsMessages.h"
#include "Tests/Game/Activity/Puzzle/JigsawEvents.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

using enum PuzzleTaskType;

// Piece 1 wants two things, 2 and 3 the same one, 4 days, 5 adverts; the others have nothing to do with it.
class Jigsaw : public EconomyWorld {
protected:
    Jigsaw() {
        Begin();
        AnnounceJigsaw(SevenTins());
    }
    // Piece 1 is written by hand because it alone has two conditions. Adding 10 keeps the ids of
    // the others at two last digits: piece 2 gets 42000012, piece 12 gets 42000022. Fewer than 12
    // pieces make a table that no announcement fits.
    void Begin(int pieces = 12) {
        std::string rows = "42000001 1 1700801\n    TaskConditions\n        GUESTS 8 3\n        FEED 4 1\n";
        for (int piece = 2; piece <= pieces; ++piece) {
            const char* what = piece <= 3   ? "BOOSTERS 11 2"
                               : piece == 4 ? "DAYS 1 3"
                               : piece == 5 ? "ADS 7 1"
                                            : "HOME 12 1";
            rows += Format("420000{0} {1} 1700801\n    TaskConditions\n        {2}\n", piece + 10, piece, what);
        }
        Use<PuzzleTaskConfig>(rows);
        // Every task pays the same bundle of a single coin, so coins can be counted by pieces.
        Use<RewardBundleConfig>("1700801 BundledRewards=1100300:1");
    }
    // The program ends at once and starts again, and asks the server.
    void Kill() {
        // Lets one frame go by before the restart. The announcement that follows has the same id
        // as before, so the quest must go on where it stood.
        Frame::Step(0.02);
        Restart();
        Begin();
        AnnounceJigsaw(SevenTins());
    }
    static Handle<PuzzleActivityProfile> Own() { return Profile<PuzzleActivityProfile>(); }
    static TaskState StateOf(int piece) { return Own()->GetTaskByIndex(piece)->State; }
};

// The game is ended after each step that changes something: finishing, claiming, and opening tins.
// A payment lost would show in the balance, one made twice in the second claim.
TEST_F(Jigsaw, EachPieceAndEachTinPaysOnceHoweverOftenTheGameEnds) {
    int64_t coins = 0, gems = 0;
    for (int piece = 1; piece <= 12; ++piece) {
        FinishPiece(piece);
        Kill();
        EXPECT_TRUE(Own()->CanAutoOpenWindow());
        EXPECT_EQ(Own()->ClaimTask(Own()->GetTaskByIndex(piece), "test").Items().size(), 1u);
        Kill();
        EXPECT_EQ(Balance(CityCoin), ++coins);
        EXPECT_TRUE(Own()->ClaimTask(Own()->GetTaskByIndex(piece), "test").IsEmpty());
        // Claiming alone doesn't uncover the piece; without this call no tin would ever be full.
        Own()->AddUnlockPuzzle(piece);
        // Asks all seven tins after each piece. Those that aren't full or were paid before give
        // nothing, so the sum must match GemsOfTins each time.
        for (int box = 1; box <= 7; ++box) gems += Own()->ClaimBox(box, "test").AmountOf(Gem);
        Kill();
        EXPECT_EQ(Balance(Gem), gems) << "piece " << piece;
        for (int box = 1; box <= 7; ++box) EXPECT_TRUE(Own()->ClaimBox(box, "test").IsEmpty());
        EXPECT_EQ(gems, GemsOfTins(piece));
    }
    EXPECT_TRUE(Own()->CheckIsAllClear());
    EXPECT_FALSE(Own()->CanAutoOpenWindow());
}

TEST_F(Jigsaw, ATaskIsDoneWhenAllThatItWantsIsAndTwoOfAKindComeOneAfterTheOther) {
    auto told = Count(MessageKey::Puzzle_TaskCompleted);
    // Five are counted but piece 1 wants only three, and it also wants a pet fed, so it isn't
    // ready yet.
    CountForJigsaw(ServingCustomersWhoAreNotAngry, 5);
    EXPECT_EQ(Own()->CalculateTaskProgress(Own()->GetTaskByIndex(1), false), 3) << "no more than it wants";
    EXPECT_EQ(StateOf(1), TaskState::OnGoing);
    CountForJigsaw(FeedPets);
    EXPECT_EQ(StateOf(1), TaskState::Receivable);
    // Pieces 2 and 3 want the same thing, two each. The first two go to piece 2 alone; only the
    // next two reach piece 3.
    CountForJigsaw(UsingPropsInLevels, 2);
    EXPECT_EQ(StateOf(2), TaskState::Receivable);
    EXPECT_EQ(StateOf(3), TaskState::OnGoing);
    CountForJigsaw(UsingPropsInLevels, 2);
    EXPECT_EQ(StateOf(3), TaskState::Receivable);
    Tell(MessageKey::Ads_AdsCompleted, AdType{}, AdPlacement{});
    EXPECT_EQ(StateOf(5), TaskState::Receivable);
    // Pieces 1, 2, 3 and 5 were completed, and each was told of once.
    EXPECT_EQ(*told, 4);
}

TEST_F(Jigsaw, CountsEachDayOnceAlsoOverTheEndOfAMonth) {
    auto days = [] { return Own()->CalculateTaskProgress(Own()->GetTaskByIndex(4), false); };
    TimeKit::SetServerTimeUtc(DateTime(2026, 3, 31, 23));
    // A new id, so that the quest starts at the moment just set and not at that of the
    // constructor.
    AnnounceJigsaw(SevenTins(), 2);
    Own()->CheckLastLoginTime();
    EXPECT_EQ(days(), 1);
    // From 23:00 on 31 March to 01:00 on 1 April: the number of the day falls from 31 to 1, and it
    // must still count as a new day. The second check on the same day adds nothing.
    PassTime(2 * 3600);
    Own()->CheckLastLoginTime();
    Own()->CheckLastLoginTime();
    EXPECT_EQ(days(), 2);
    // Eight days are more than the seven the quest lasts, so this login no longer counts.
    PassTime(8 * 24 * 3600);
    Own()->CheckLastLoginTime();
    EXPECT_EQ(days(), 2) << "it is over";
    EXPECT_EQ(Own()->GetStatus(), ActivityStatus::Unavailable);
}

TEST_F(Jigsaw, NobodyIsPaidForWhatHeDoesAfterwards) {
    FinishPiece(2);
    PassTime(8 * 24 * 3600);
    // Piece 3 is finished after the end, so only piece 2 is handed out, and only once.
    FinishPiece(3);
    EXPECT_EQ(Own()->TakeUncollected().size(), 1u);
    EXPECT_TRUE(Own()->TakeUncollected().empty());
}

TEST_F(Jigsaw, AnAnswerThatCannotBeReadTakesNothingAway) {
    FinishPiece(2);
    // The contents are refused before anything is changed: the finished task and the id stay as
    // they were.
    EXPECT_ANY_THROW(AnnounceJigsaw(R"({"puzzleChests":7})", 1));
    EXPECT_EQ(StateOf(2), TaskState::Receivable);
    EXPECT_EQ(Own()->EventId, 1);

    AnnounceJigsaw(SevenTins(), 2);
    EXPECT_EQ(StateOf(2), TaskState::OnGoing) << "another photo";
    // With eleven rows there is no task for piece 12. Unlike the unreadable answer above, this one
    // carries a new id, and it leaves no quest at all.
    Begin(11);
    EXPECT_ANY_THROW(AnnounceJigsaw(SevenTins(), 3)) << "nothing uncovers the last piece";
    EXPECT_EQ(Own()->EventId, -1);
    EXPECT_EQ(Own()->GetStatus(), ActivityStatus::Unavailable);
}

}  // namespace
}  // namespace Game
