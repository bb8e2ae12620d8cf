// What stories earn, with the game's own stages.
#include "Engine/Toolkit/UIProgressBar.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/Common/Dialogue/DialogueScoreConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Dialogue/DialogueScoreWindow.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {

// A test adds to the score in the profile, and the score window then moves DisplayScore up to it,
// opening the gifts on the way.
class StoryScore : public GameWindows, public testing::Test {
protected:
    // Until the window has closed, with a tap on each gift that opens.
    int OpenAllGifts() {
        int gifts = 0;
        bool isOpen = false;
        auto window = Open<DialogueScoreWindow>();
        // At most 2000 passes of 0.1, so a window that does not close ends in the failed check
        // below. The handle turns false once the window is gone.
        for (int i = 0; i < 2000 && window; ++i) {
            Pass(0.1);
            const bool isNow = Windows().IsShowingWindow(CommonRewardWindow::ClassViewName);
            // Counts the change from hidden to shown, so a reward that stays open for five passes
            // is still one gift.
            if (isNow && !isOpen) ++gifts;
            isOpen = isNow;
            if (isNow) Tap(UIRoot::Get().Size() / 2);
        }
        EXPECT_FALSE(window) << "it ends by itself";
        EXPECT_TRUE(UITouchController::IsEnabled());
        return gifts;
    }
    DialogueProfile& Story() { return *Profile<DialogueProfile>(); }
};

TEST_F(StoryScore, EveryGiftOnTheWayIsOpenedOnce) {
    Story().AddScore(160);  // past two gifts of the first stage and one of the second
    EXPECT_EQ(OpenAllGifts(), 3);
    EXPECT_EQ(Story().DisplayScore, 160);
    // Between 160 and 180 lies no further gift, and those opened before must not come again.
    Story().AddScore(20);
    EXPECT_EQ(OpenAllGifts(), 0);
    EXPECT_EQ(Story().DisplayScore, 180);
}

// Whoever closes the game while the box still jumps has it.
TEST_F(StoryScore, AGiftIsThePlayersInTheFrameInWhichItIsReached) {
    // Sums currencies and boosters together, so the test holds for either kind of gift.
    auto owned = [] {
        int64_t all = 0;
        for (const auto& currency : Profile<CurrencyProfile>()->Currencies) all += currency->Amount;
        for (const auto& booster : Profile<ConsumablesProfile>()->Entries) all += booster->Count;
        return all;
    };
    Story().AddScore(160);
    // Taken after AddScore, so a rise has to come from the window.
    const int64_t before = owned();
    Open<DialogueScoreWindow>();
    // Stops at the first frame in which the shown score has moved, before the reward window is up.
    for (int i = 0; i < 600 && Story().DisplayScore == 0; ++i) Pass(Step);
    EXPECT_GT(Story().DisplayScore, 0);
    EXPECT_FALSE(Windows().IsShowingWindow(CommonRewardWindow::ClassViewName));
    EXPECT_GT(owned(), before);
}

// Nothing keeps a new cook from his first guest.
TEST_F(StoryScore, OfTheOpeningIsShownWithTheNextStory) {
    auto isShown = [this] {
        DialogueManager::Instance()->ExternalCheckDialogueAwardShow().Detach();
        Pass(0.5);
        return Windows().IsShowingWindow(DialogueScoreWindow::ClassViewName);
    };
    Story().AddScore(20);
    Story().CompletedDialogues = {3700001};
    EXPECT_FALSE(isShown());
    Story().Completed(3700002);
    EXPECT_TRUE(isShown());
}

TEST_F(StoryScore, EveryScoreIsReachedToThePoint) {
    // The scores add up, so the display has to stop at 20, 21, 28, 40 and 73, each time going on
    // from where it stopped before.
    for (int score : {20, 1, 7, 12, 33}) {
        Story().AddScore(score);
        OpenAllGifts();
        EXPECT_EQ(Story().DisplayScore, Story().Score);
    }
}

TEST_F(StoryScore, BeyondTheLastStageNothingIsCounted) {
    const int most = Config<DialogueScoreConfig>().GetMaxScore();
    // Starts 10 below the top and adds 100: the 90 points beyond are dropped, and one gift lies on
    // the last stretch.
    Story().DebugSetScore(most - 10);
    Story().AddScore(100);
    EXPECT_EQ(OpenAllGifts(), 1);
    EXPECT_EQ(Story().DisplayScore, most);
}

}  // namespace Game
