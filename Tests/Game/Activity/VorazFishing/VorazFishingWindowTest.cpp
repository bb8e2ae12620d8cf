// The fishing event as a player meets it.
#include "Game/Activity/VorazFishing/VorazFishingWindow.h"

#include <unistd.h>

#include <filesystem>

#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/RewardTips/CommonRewardTip.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/PetHome/Pets.h"
#include "Game/Restaurant/LevelFailMessages.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/Activity/VorazFishing/FishingEvents.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

const char* const Window = "VorazFishingWindow";

// A running game with the delivered fishing event. Handed the saves of an earlier game, it goes on
// from there.
class Player : public GameWindows {
public:
    explicit Player(const std::string& saves = {}) : GameWindows(saves) {
        Profile<RestaurantProfile>()->LevelId = 21002009;
        AnnounceFishing(DeliveredFishing(BuiltContent()));
    }
    static Handle<VorazFishingProfile> Own() { return Profile<VorazFishingProfile>(); }
    static int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); }

    // Taps away whatever else the town has to say.
    void ComeToRest() {
        // Ends after six quiet seconds with the town on top, or after 60 rounds. A window in front
        // of the town starts the count again and is tapped away.
        for (int calm = 0, i = 0; calm < 12 && i < 60; Pass(0.5), ++i) {
            Handle<UIWindowView> top = Windows().GetTopWindow();
            calm = top && top->ViewName() == "MainMapWindow" ? calm + 1 : 0;
            if (top && calm == 0) RunningGame::Tap(Phone.ScreenSize / 2);
        }
    }
    // Starts the level of the current stage from the event window and returns while it runs, with
    // its result already chosen. Callers have to wrap it in ASSERT_NO_FATAL_FAILURE, because a
    // failed assertion in here leaves only this method.
    void PlayLevel(const char* result) {
        // Filled up before each level, so that earlier ones can't have used up what this one
        // needs.
        Profile<PetProfile>()->SetPetEnergy(Pets::First, 60);
        TouchIn(Window, "BtnToFish");
        Find("LevelSelectWindow", "CompLevelSelect/BtnPlay");
        if (Own()->CurStage == 3) Save("Fishing_LevelStart");
        TouchIn("LevelSelectWindow", "CompLevelSelect/BtnPlay");
        // Waits up to 900 frames for the level to run and taps through the loading window of the
        // missions if it comes.
        for (int i = 0; i < 900 && !(Level() && Level()->IsRunning()); ++i) {
            if (Windows().IsShowingWindow("SpecificMissionsLoadingWindow")) RunningGame::Tap(Phone.ScreenSize / 2);
            Frame::Step(Step);
        }
        ASSERT_TRUE(Level() && Level()->IsRunning());
        // Set only once the level is running, which then ends in the way that is named.
        Settings::Set("Result", result);
    }
    void WinLevel() {
        ASSERT_NO_FATAL_FAILURE(PlayLevel("CustomerOverWin"));
        Find("GameWinWindow", "CompPanel/BtnContinue");
        Pass(1);
        if (Own()->CurStage == 1) Save("Fishing_LevelWon");
        TouchIn("GameWinWindow", "CompPanel/BtnContinue");
    }
    void Look(const char* name, int stage, int lost, bool changed, double wait) {
        // Windows are closed before the state changes, so the new one opens on a finished picture
        // of it.
        Windows().DestroyAllWindows();
        Own()->CurStage = stage;
        // Four stages pay when they are won and the fifth pays through the final prize, so a stage
        // of 5 goes with 4 payments.
        Own()->GetRewardTimes = std::min(stage, 4);
        Own()->LastFailedLevelIndex = lost;
        Own()->StageChanged = changed;
        Open<VorazFishingWindow>();
        Pass(wait);
        Save(name);
    }
    float LineWidth(int number) {
        // Find waits for the window. Without it the width is -1, which fails a check for 0 as well
        // as one for more than 0.
        return Find(Window, "BtnHelp") ? Windows()
                                             .FindUIView(Window)
                                             ->Content()
                                             ->Need(Format("FishingPanelMid/LinesTrans/transLine{0}", number))
                                             ->Width()
                                       : -1;
    }
};

class Fishing : public testing::Test, protected Player {};

TEST_F(Fishing, LeadsFromTheTownOverFiveLevelsToTheSpoon) {
    Scene::Load("MainTown", false);
    ComeToRest();
    Save("Fishing_Town");
    TouchIn("MainMapWindow", "CompBottomLeft/List/voraz_fishing");
    Find(Window, "BtnToFish");
    Pass(3);
    // The window clears the mark itself once the way to the new stage has been shown.
    EXPECT_FALSE(Own()->StageChanged) << "the cast was shown";
    Save("Fishing_First");
    const int64_t before = Gems();
    for (int stage = 1; stage <= 5; ++stage) {
        ASSERT_NO_FATAL_FAILURE(WinLevel());
        EXPECT_EQ(Own()->CurStage, stage);
        // After the fifth win there is no level left to go to, so the button isn't waited for.
        if (stage < 5) Find(Window, "BtnToFish");  // the town shows it by itself
    }
    for (int i = 0; i < 600 && !Own()->IsFinished(); ++i) Frame::Step(Step);
    // Ten gems come with the fourth stage and twenty with the final prize.
    EXPECT_EQ(Gems(), before + 30);
    Find(Window, "BtnClose");  // taps the prize away
    Pass(1);
    Save("Fishing_Over");
    TouchIn(Window, "BtnClose");
    ComeToRest();
    EXPECT_FALSE(Windows().FindUIView("MainMapWindow")->Content()->Find("CompBottomLeft/List/voraz_fishing"));
    EXPECT_EQ(Log.Texts(LogLevel::Error), std::vector<std::string>{});
}

TEST_F(Fishing, ALostLevelWindsVorazUpAgain) {
    Scene::Load("MainTown", false);
    ComeToRest();
    // Three stages are won by message, without playing them. The rewards are asked for, as a level
    // would do, but not paid out.
    for (int i = 0; i < 3; ++i) {
        Own()->GetPassLevelRewards();
        EndFishingLevel(MessageKey::LevelManager_LevelComplete);
    }
    Open<VorazFishingWindow>();
    Pass(3);
    // At stage 3 the fourth line is wound up and the fifth still has its length. After the loss
    // only the first line is at 0 and the fourth is long again.
    EXPECT_EQ(LineWidth(4), 0);
    EXPECT_GT(LineWidth(5), 0);
    ASSERT_NO_FATAL_FAILURE(PlayLevel("Burned"));
    TouchIn("GameFailReasonWindow", "BaseInfo/BtnClose");
    TouchIn("GameLevelFailWindow", "GameFailPanel/BtnClose");
    Find(Window, "BtnToFish");
    // One second catches the winding in the picture; the five after it let it end before the
    // widths are read.
    Pass(1);
    Save("Fishing_WoundUp");
    Pass(5);
    EXPECT_EQ(Own()->CurStage, 0);
    EXPECT_GT(LineWidth(4), 0) << "the way is long again";
    EXPECT_EQ(LineWidth(1), 0);
}

TEST_F(Fishing, TellsWhatEachShellHoldsAndHowItWorks) {
    Speak("German");
    // Back at the start after a fall from stage 3, seen after a second and a half while the
    // picture still moves.
    Look("Fishing_LostGerman", 0, 3, true, 1.5);
    Pass(4);
    TouchIn(Window, "BtnHelp");
    Pass(2);
    Save("Fishing_HelpGerman");
    Tap(Phone.ScreenSize / 2);
    Pass(1);
    // One tip serves all shells, so it has to move to the shell that was touched.
    auto tip = Windows().FindUIView(Window)->Content()->Need<CommonRewardTip>("CompRewardTip/CompRewardTip");
    for (const char* part : {"Shell_2", "Shell_5"}) {
        TouchIn(Window, std::string("FishingPanelMid/") + part);
        EXPECT_TRUE(tip->IsShow()) << part;
        const Handle<UIObject> target = Find(Window, std::string("FishingPanelMid/") + part);
        // The tip and the shell have different parents, so their centres are compared in the
        // coordinates of the root, with two units to spare.
        EXPECT_NEAR(tip->ToRoot(tip->Size() / 2).X, target->ToRoot(target->Size() / 2).X, 2) << part;
        Pass(0.5);
        Save(std::string("Fishing_Tip_") + part);
    }
    for (auto [name, stage] : {std::pair{"Fishing_MiddleGerman", 2}, {"Fishing_LastGerman", 4}})
        Look(name, stage, -1, false, 2);
    // The clock passes the end while the window is open. It has to notice this by itself and take
    // the button away, without being opened again.
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddHours(49));
    Pass(2);
    EXPECT_FALSE(Windows().FindUIView(Window)->Content()->Need("BtnToFish")->IsShown()) << "it is over";
    Save("Fishing_MissedGerman");
}

TEST_F(Fishing, VorazWearsThePinUntilMarloBows) {
    const int64_t before = Gems();
    // All five stages are won and the prize isn't claimed yet. After 2.7 seconds the scene is
    // still before the claim.
    Look("Fishing_Pin", 5, -1, true, 2.7);
    EXPECT_TRUE(Own()->IsWaitClaimFinalReward());
    Pass(2);
    Save("Fishing_Bow");
    for (int i = 0; i < 300 && !Own()->IsFinished(); ++i) Frame::Step(Step);
    // Only the final prize arrives, since the stages before it already count as paid.
    EXPECT_EQ(Gems(), before + 20);
    Pass(3);
    Save("Fishing_Reward");
}

// What was on the disk when a win had just been shown is all that the next game finds.
TEST(FishingKilled, AfterEachWinNothingIsLostOrPaidTwice) {
    namespace fs = std::filesystem;
    const fs::path disk = fs::path(testing::TempDir()) / Format("fishing{0}", getpid());
    std::vector<int> levels;
    // One round more than there are levels: the last one only takes the final prize.
    for (int stage = 0; stage <= VorazFishingProfile::MaxStage; ++stage) {
        const fs::path before = disk / std::to_string(stage), after = disk / std::to_string(stage + 1);
        fs::create_directories(before);
        // Built anew in each round from the copied directory alone, just as a game that starts
        // after being ended.
        Player player(before);
        EXPECT_EQ(player.Own()->CurStage, stage);
        EXPECT_EQ(player.Own()->GetRewardTimes, std::min(stage, 4));
        // The fourth win brings the first gems, 10 of them, so the balance is 60 from then on.
        EXPECT_EQ(player.Gems(), (stage < 4 ? 50 : 60)) << stage;
        // Round 1 is the first that reads its levels from the disk. All rounds after it must find
        // the same ones, or a restart would change what lies ahead.
        if (stage == 1) levels = player.Own()->CurrentLevels;
        if (stage > 1) EXPECT_EQ(player.Own()->CurrentLevels, levels);
        Scene::Load("MainTown", false);
        player.ComeToRest();
        player.Open<VorazFishingWindow>();
        if (stage == VorazFishingProfile::MaxStage) {
            for (int i = 0; i < 600 && !player.Own()->IsFinished(); ++i) Frame::Step(player.Step);
            // The final prize adds 20 to the 60, and no round follows that would need a copy.
            EXPECT_EQ(player.Gems(), 80);
            break;
        }
        ASSERT_NO_FATAL_FAILURE(player.PlayLevel("CustomerOverWin"));
        // The copy is taken as soon as the win is shown, before the button is tapped and while the
        // game still runs. Stage, payment and levels must be on the disk by then.
        player.Find("GameWinWindow", "CompPanel");
        fs::copy(before, after, fs::copy_options::recursive | fs::copy_options::copy_symlinks);
    }
    fs::remove_all(disk);
}

}  // namespace
}  // namespace Game
