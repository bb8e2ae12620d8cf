// The torn photo as a player meets it.
#include "Game/Activity/Puzzle/PuzzleActivityMainWindow.h"

#include <filesystem>

#include "Game/Activity/Puzzle/PuzzleTaskWindow.h"
#include "Game/Common/RewardTips/CommonRewardTip.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/Activity/Puzzle/JigsawEvents.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

const char* const Window = "PuzzleActivityMainWindow";

// Kept apart from the test fixture, so that the last test can build one game after another on the
// same saves.
class JigsawGame : public GameWindows {
public:
    // The guides are set past the forced ones before the quest is announced. The announcement has
    // id 1 each time, so a second game on the same saves continues the quest.
    explicit JigsawGame(const std::string& saves = {}) : GameWindows(saves) {
        Phone.NetworkNow = NetworkKind::Local;
        Profile<RestaurantProfile>()->LevelId = 21002009;
        Guides().Init();
        Guides().SetGuideStep(GuideManager::MaxForceGuideId);
        AnnounceJigsaw(SevenTins());
    }
    static Handle<PuzzleActivityProfile> Own() { return Profile<PuzzleActivityProfile>(); }
    static int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); }
    static void KnowIt() { Guides().Complete(PuzzleActivityProfile::Introduction, false); }
    // As if the player had claimed them and seen them fall.
    static void Lay(int from, int to) {
        for (int piece = from; piece <= to; ++piece) {
            Own()->ClaimTask(FinishPiece(piece), "test");
            Own()->AddUnlockPuzzle(piece);
        }
    }
    static std::string PieceAt(int piece) { return Format("CompPuzzleGroup/CompPuzzles/PuzzleItem{0}", piece); }
    // Taps away whatever else the town has to say.
    void ComeToRest() {
        // The town counts as quiet after twelve half seconds in a row with its own window on top.
        // Any other window sets the count back to 0 and is tapped. After 60 rounds, 30 seconds, it
        // gives up.
        for (int calm = 0, i = 0; calm < 12 && i < 60; Pass(0.5), ++i) {
            Handle<UIWindowView> top = Windows().GetTopWindow();
            calm = top && top->ViewName() == "MainMapWindow" ? calm + 1 : 0;
            if (top && calm == 0) RunningGame::Tap(Phone.ScreenSize / 2);
        }
    }
};
class TornPhoto : public testing::Test, protected JigsawGame {};

TEST_F(TornPhoto, LeadsFromTheTownThroughItsPictureToTheFirstPiece) {
    Scene::Load("MainTown", false);
    ComeToRest();
    // Only now, with the town at rest, so that guides don't mix with what ComeToRest taps away.
    DebugProfile::IsSkipAllGuide = false;
    TouchIn("MainMapWindow", "CompRight/RightMenuList/List/general_jigsaw_quest");
    Find("PuzzleHelpWindow", "BtnClose");
    Pass(1);
    Save("Jigsaw_Help");
    TouchIn("PuzzleHelpWindow", "BtnClose");
    Pass(2);
    EXPECT_TRUE(Guides().CheckGuideIsPlayingById(PuzzleActivityProfile::Introduction)) << "a finger on the first piece";
    Save("Jigsaw_First");
    // It already counts as complete while the finger still points, before the player has followed
    // it.
    EXPECT_TRUE(Guides().CheckGuideComplete(PuzzleActivityProfile::Introduction));
    TouchIn(Window, PieceAt(1));
    Find("PuzzleTaskWindow", "Page/BtnGo");
    Pass(1);
    Save("Jigsaw_Task");
    EXPECT_EQ(Log.Texts(LogLevel::Error), std::vector<std::string>{});
}

TEST_F(TornPhoto, AClaimedPieceFallsAndACompleteRowOpensItsTin) {
    // The introduction would otherwise come before the window's own content. Pieces 1 to 3 lie,
    // and 4 is finished but not claimed, so this one claim completes the row of tin 7.
    KnowIt();
    Lay(1, 3);
    FinishPiece(4);
    Open<PuzzleActivityMainWindow>();
    Pass(1);
    Save("Jigsaw_Ready");
    const int64_t before = Gems();
    TouchIn(Window, PieceAt(4));
    TouchIn("PuzzleTaskWindow", "Page/BtnClaim");
    Pass(0.2);
    // The task is settled at the claim, but the piece is uncovered only when it has fallen. Half a
    // second after closing it is still on its way.
    EXPECT_EQ(Own()->GetTaskByIndex(4)->State, TaskState::Received);
    TouchIn("PuzzleTaskWindow", "Page/BtnClose");
    Pass(0.5);
    EXPECT_FALSE(Own()->CheckPuzzleUnlocked(4));
    Save("Jigsaw_Light");
    Pass(2.3);
    Save("Jigsaw_Tin");
    // Tin 7 brings 10 to the power of 6 gems, and it opens by itself, without a touch.
    EXPECT_EQ(Gems(), before + 1000000);
    TouchIn(Window, "GiftBox7");
    Pass(0.6);
    EXPECT_TRUE(Windows().FindUIView(Window)->Content()->Need<CommonRewardTip>("TipsBubble")->IsShow());
    Save("Jigsaw_Tip");
    EXPECT_FALSE(Own()->CanAutoOpenWindow());
    // Touches must work again once the fall is over.
    EXPECT_TRUE(UITouchController::IsEnabled());
}

TEST_F(TornPhoto, WithTheLastPieceSomebodyWalksOutOfIt) {
    KnowIt();
    Speak("German");
    Lay(1, 11);
    // Tins 4 and 5 are left out: they need piece 12, and they are what the window has to pay
    // below, 1000 + 10000.
    for (int box : {1, 2, 3, 6, 7}) Own()->ClaimBox(box, "test");
    Open<PuzzleActivityMainWindow>();
    Pass(1);
    Save("Jigsaw_LastGerman");
    TouchIn(Window, "GiftBox4");
    Pass(1);
    Save("Jigsaw_BoxGerman");
    TouchIn("PuzzleTaskWindow", "Page/BtnClose");
    // Claimed but not uncovered, so the window opened next has to let the piece fall by itself.
    Own()->ClaimTask(FinishPiece(12), "test");
    const int64_t before = Gems();
    Windows().DestroyAllWindows();
    Open<PuzzleActivityMainWindow>();
    const Handle<UIObject> whole = Windows().FindUIView(Window)->Content()->Need("CompPuzzleGroup/FullMask");
    // Waits for the whole picture to show, for at most 1200 frames. Rewards that cover it are
    // tapped away every 30th frame, or the wait might never end.
    for (int i = 0; i < 1200 && whole->Alpha() < 0.9f; ++i) {
        if (i % 30 == 29 && Windows().IsShowingWindow("CommonRewardWindow")) RunningGame::Tap(Phone.ScreenSize / 2);
        Frame::Step(Step);
    }
    EXPECT_EQ(Gems(), before + 1000 + 10000);
    // Each wait comes after its picture and leads to the next moment, so changing one shifts all
    // that follow.
    for (auto [moment, wait] : {std::pair{"Jigsaw_Whole", 1.0},
                                {"Jigsaw_Laughs", 0.05},
                                {"Jigsaw_Winks", 1.2},
                                {"Jigsaw_Leaves", 2.0},
                                {"Jigsaw_Gone", 1.0}}) {
        Save(moment);
        Pass(wait);
    }
    Pass(3);
    EXPECT_TRUE(UITouchController::IsEnabled());
    // All pieces lie now, so touching one must open nothing.
    TouchIn(Window, PieceAt(5));
    Pass(0.5);
    EXPECT_FALSE(Windows().IsShowingWindow("PuzzleTaskWindow")) << "nothing is left to do";
    EXPECT_EQ(Log.Texts(LogLevel::Error), std::vector<std::string>{});
}

TEST_F(TornPhoto, WhoLeftAtTheLastTinSeesTheEndAndIsLeftInPeace) {
    KnowIt();
    Lay(1, 12);
    // Everything is claimed and paid, and only the ending hasn't been seen. That alone makes the
    // window open by itself once more; after the picture has become whole it stops.
    Own()->SetBoxClaimTag(true);
    for (int box = 1; box <= PuzzleActivityProfile::BoxCount; ++box) Own()->ClaimBox(box, "test");
    EXPECT_TRUE(Own()->CanAutoOpenWindow());
    Open<PuzzleActivityMainWindow>();
    const Handle<UIObject> whole = Windows().FindUIView(Window)->Content()->Need("CompPuzzleGroup/FullMask");
    EXPECT_LT(whole->Alpha(), 0.9f);
    for (int i = 0; i < 1200 && whole->Alpha() < 0.9f; ++i) Frame::Step(Step);
    EXPECT_GE(whole->Alpha(), 0.9f);
    EXPECT_FALSE(Own()->CanAutoOpenWindow());
}

TEST_F(TornPhoto, TheOtherPhotoIsTheMarketAndWhatIsMissedStays) {
    KnowIt();
    Speak("German");
    // The constructor has announced the evening photo with id 1. The new id replaces it and clears
    // its progress, so this must come before any piece is laid.
    AnnounceJigsaw(SevenTins("market"), 2);
    Lay(1, 8);
    Own()->SetBoxClaimTag(false);
    for (int box : {6, 7}) Own()->ClaimBox(box, "test");
    Open<PuzzleActivityMainWindow>();
    Pass(1);
    // The quest ends while its window is open, four pieces short.
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddHours(8 * 24));
    Pass(2);
    Save("Jigsaw_MissedGerman");
    EXPECT_EQ(Own()->GetStatus(), ActivityStatus::Unavailable);
}

// Each game ends while the stamp still falls. What was claimed is there in the next one, and falls into its place.
TEST(TornPhotoPieces, TwelveByTouchesWithTheGameKilledAtEach) {
    std::string saves = std::filesystem::temp_directory_path() / "JigsawXXXXXX";
    // Fills in the last six letters of the name in place, so every game below finds the same
    // folder.
    mkdtemp(saves.data());
    int64_t gems = -1;
    // The 13th round plays no piece. It is there to see the 12th one land.
    for (int piece = 1; piece <= 13; ++piece) {
        JigsawGame game(saves);
        // The balance at the very start, to which the tins are added in every later round.
        if (piece == 1) gems = JigsawGame::Gems();
        JigsawGame::KnowIt();
        // The piece claimed in the last round hadn't landed when that game ended, so its tin isn't
        // paid yet. Before piece 5 only 1 to 3 count, which is nothing; once the window has let
        // piece 4 fall, tin 7 brings its 1000000. In the first two rounds the number is -1 and 0,
        // and both give no gems.
        EXPECT_EQ(JigsawGame::Gems(), gems + GemsOfTins(piece - 2)) << "before piece " << piece;
        game.Open<PuzzleActivityMainWindow>();
        game.Find(Window, "BtnHelp");
        game.Pass(1.5);
        game.Find(Window, "BtnHelp");
        EXPECT_EQ(JigsawGame::Own()->EventParameters.UnlockPuzzles.size(), static_cast<size_t>(piece - 1));
        EXPECT_EQ(JigsawGame::Gems(), gems + GemsOfTins(piece - 1));
        if (piece > 12) break;
        FinishPiece(piece);
        game.TouchIn(Window, JigsawGame::PieceAt(piece));
        game.Tap(game.Find("PuzzleTaskWindow", "Page/BtnClaim"));
        // A tenth of a second is enough for the claim but not for the fall. The game object ends
        // with this round, in the middle of it.
        game.Pass(0.1);
    }
    std::filesystem::remove_all(saves);
}

}  // namespace
}  // namespace Game
