// A client comes, is dressed out of the closet, and goes on stage.
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUp/Shop/DressUpShopWindow.h"
#include "Game/DressUpTask/DressUpDailyTaskController.h"
#include "Game/DressUpTask/DressUpTaskProfile.h"
#include "Game/DressUpTask/StylingMessages.h"
#include "Game/DressUpTask/UI/DUTaskLikes.h"
#include "Game/DressUpTask/UI/DUTaskScoreBars.h"
#include "Game/DressUpTask/UI/DressUpTaskMainWindow.h"
#include "Game/DressUpTask/UI/DressUpTaskResultWindow.h"
#include "Game/DressUpTask/UI/DressUpTaskScoreWindow.h"
#include "Game/DressUpTask/UI/DressUpTaskWardrobeWindow.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// Plays the styling of clients from the list through the wardrobe and the show to the result. The
// fixture fills the closet, sets the level and lets the profile hand out tasks; a test then opens
// a window with one of them, dresses the client with PutOn and waits for the win or the fail
// window. Some tests change shared configuration for a while and put it back at the end. This
// counter sits outside the fixture because the function registered below has no access to a test;
// the fixture sets it to zero for each one.
int g_ownChanges = 0;
// The comparison adds 1 for a change of the player's own clothes and 0 for other deeds.
REGISTER(DeedCounter{9, [](Deed deed, const DeedDetails&) { g_ownChanges += deed == Deed::ChangedClothes; }});

class StylingShow : public testing::Test, public GameWindows {
protected:
    StylingShow() {
        g_ownChanges = 0;
        Profile<ClosetProfile>()->DebugAddAllAvailablelothing();
        // Set before the check for new tasks, so that the check works with this level. The tests
        // rely on it to leave at least one task in the list.
        Profile<RestaurantProfile>()->LevelId = 21002010;
        Tasks->CheckNewSystemTask();
    }
    // As a finger does: its tab, then its cell.
    void PutOn(std::initializer_list<int> ids) {
        // The wardrobe must already be open.
        auto wardrobe = Windows().FindUIView<DressUpTaskWardrobeWindow>();
        auto list = wardrobe->DUTaskSkinList();
        auto cells = list->Need<UIList>("SkinList");
        for (int id : ids) {
            list->OnPartsItemClick(PersistentObjectLocator::Get<GameConfig>().QueryById<SkinEntry>(id)->Group);
            Pass(0.5);
            // Read after the tab has changed, because the place of a skin counts within what the
            // list now shows.
            const auto skins = list->CurrentDisplayedSkinEntries();
            const auto found = std::ranges::find(skins, id, &SkinEntry::Id);
            // On failure this leaves PutOn but not the test that called it, which goes on with the
            // rest of its steps.
            ASSERT_NE(found, skins.end()) << id;
            const int index = static_cast<int>(found - skins.begin());
            // A long list has cells out of sight; the wanted one is brought into view before it is
            // tapped.
            cells->ScrollToItem(index);
            Pass(0.1);
            Tap(cells->ItemAt(index));
            Pass(1.5);
        }
    }
    Handle<DressUpTaskProfile> Tasks = Profile<DressUpTaskProfile>();
};

TEST_F(StylingShow, RunsFromTheClientToTheResult) {
    Open<DressUpTaskMainWindow>();
    Pass(2);
    Save("Styling_List");
    auto play =
        Windows().FindUIView<DressUpTaskMainWindow>()->Content()->Need<UIList>("CompTaskPanel/CompRight/ListDialogue");
    // The button to start is in the last entry of the talk, after whatever the client has said.
    const int info = play->ChildCount() - 1;
    Tap(play->ChildAt(info).As<UIComponent>()->Need("BtnPlay"));
    Pass(2);
    auto wardrobe = Windows().FindUIView<DressUpTaskWardrobeWindow>();
    ASSERT_TRUE(wardrobe);
    // Asks to go on with nothing chosen yet. The wardrobe has to stay, since PutOn looks for it
    // next.
    Tap(wardrobe->Content()->Need("CompLeft/BtnNextStep"));
    Pass(0.5);
    Save("Styling_Wardrobe");
    PutOn({13020108, 13030108, 13070105, 13080105, 13080204, 13080503});
    EXPECT_EQ(g_ownChanges, 0) << "those are the client's clothes";
    Save("Styling_Dressed");
    Tap(wardrobe->Content()->Need("CompLeft/BtnNextStep"));
    // Looks the show up each time and gives null while there is none, so it can be asked at any
    // moment.
    auto likes = [] {
        auto show = Windows().FindUIView("DressUpTaskSingleScoreWindow");
        return show ? show->Content()->Need<UIGraph>("CompLivePanel/GraphLeftNode") : nullptr;
    };
    // Waits for either result, up to 60 seconds, so a lost show ends the loop at once and is
    // caught by the assertion below. The applause is checked after ten seconds.
    for (int i = 0; i < 60; ++i) {
        Pass(1);
        if (i == 9) EXPECT_TRUE(likes() && likes()->IsShown() && likes()->Content()) << "people like it";
        if (i == 4 || i == 9 || i == 14 || i == 19) Save("Styling_Show_" + std::to_string(i));
        if (Windows().IsShowingWindow("DressUpTaskWinWindow") || Windows().IsShowingWindow("DressUpTaskFailWindow"))
            break;
    }
    ASSERT_TRUE(Windows().IsShowingWindow("DressUpTaskWinWindow"));
    // The score window still exists under the result, but its node for the applause must have been
    // emptied.
    EXPECT_FALSE(likes()->Content()) << "nobody sees it any more";
    auto frame = Windows().FindUIView("DressUpTaskWinWindow")->Content()->Need("ImageYellowFrame");
    // The frame fades in, so its full strength is awaited step by step; some seconds later it must
    // have faded out again.
    for (int i = 0; i < 60 && frame->Alpha() < 1; ++i) Pass(Step);
    EXPECT_EQ(frame->Alpha(), 1);
    Save("Styling_Frame");
    Pass(0.4);
    Save("Styling_Banner");
    Pass(7);
    EXPECT_EQ(frame->Alpha(), 0);
    Save("Styling_Won");
    EXPECT_TRUE(Tasks->SystemTasks.front()->IsPassed());
    Tap(Windows().FindUIView("DressUpTaskWinWindow")->Content()->Need("BtnContinue"));
    Pass(9);
    // Going on returns to the list, takes the wardrobe away and leaves touch switched on.
    EXPECT_TRUE(Windows().IsShowingWindow("DressUpTaskMainWindow"));
    EXPECT_FALSE(Windows().FindUIView<DressUpTaskWardrobeWindow>());
    EXPECT_TRUE(UITouchController::IsEnabled());
    Save("Styling_Again");
}

// A line of the talk may be a story. The rest is said when it is over, although nothing has covered the list.
TEST_F(StylingShow, TheClientGoesOnAfterHerStory) {
    // The configuration is shared by the whole program, so the usual lines are kept and put back
    // at the end of the test.
    auto& entry = const_cast<DressUpTaskEntry&>(*Tasks->SystemTasks.front()->TaskEntry());
    const auto usual = std::exchange(entry.StartDialogueTexts, {{DialogueType::Video, "3780001"}});
    auto talk = Open<DressUpTaskMainWindow>()->Content()->Need<UIList>("CompTaskPanel/CompRight/ListDialogue");
    for (int i = 0; i < 100 && !DialogueManager::Instance()->InDialogue(); ++i) Pass(Step);
    ASSERT_TRUE(DialogueManager::Instance()->InDialogue());
    // While the story runs, the talk stands still at one entry; the second may come only after it.
    EXPECT_EQ(talk->ChildCount(), 1);
    for (int i = 0; i < 60 && DialogueManager::Instance()->InDialogue(); ++i) {
        // Taps the middle of the screen, a point and not a part, to move the story along.
        RunningGame::Tap(Phone.ScreenSize / 2);
        Pass(1);
    }
    Pass(2);
    EXPECT_EQ(talk->ChildCount(), 2) << "what she wants";
    EXPECT_TRUE(UITouchController::IsEnabled());
    entry.StartDialogueTexts = usual;
}

TEST_F(StylingShow, TheShopKnowsWhatTheClientNeedsAndGivesTheWardrobeBackWhole) {
    auto wardrobe = Open<DressUpTaskWardrobeWindow>({Tasks->SystemTasks.front()});
    Pass(1);
    Tap(wardrobe->Content()->Need("CompLeft/BtnDressUpShop"));
    Pass(2);
    auto shop = Windows().FindUIView<DressUpShopWindow>();
    ASSERT_TRUE(shop);
    Save("Styling_Shop");
    EXPECT_TRUE(shop->Content()->Need("CompClient/CompPreferenceStyle")->IsShown());
    auto tabs = shop->Content()->Need<UIList>("CompDressUpShop/GroupLabelList");
    EXPECT_EQ(tabs->SelectedIndex(), 1) << "she needs a top first";
    // Goes to another tab first, so that the selection of tab 2 below can come only from the tap
    // on the mandatory part.
    Tap(tabs->ChildAt(0));
    Pass(1);
    Tap(shop->Content()->Need<UIList>("CompClient/CompMandatoryParts/ListMandatoryParts")->ChildAt(1));
    Pass(1);
    EXPECT_EQ(tabs->SelectedIndex(), 2) << "then a skirt or trousers";
    Tap(shop->Content()->Need("BtnBack"));
    Pass(2);
    ASSERT_FALSE(shop);
    auto cells = wardrobe->DUTaskSkinList()->Need<UIList>("SkinList");
    // With more than nine cells the last one is well away from the first, so scrolling between
    // them tests cells that have to be filled anew. Their icons must still load after the shop has
    // closed.
    ASSERT_GT(cells->Count(), 9);
    for (int index : {0, cells->Count() - 1}) {
        cells->ScrollToItem(index);
        Pass(0.2);
        EXPECT_TRUE(cells->ItemAt(index).As<UIComponent>()->Need<UILoader>("LoaderIcon")->GetSprite()) << index;
    }
}

// Whoever only watches, and wears the plainest things, loses and may go.
TEST_F(StylingShow, AContestIsLostInOldShoes) {
    // Both are set before the task is created.
    Tasks->IsCanShowDailyTask = Tasks->IsCanShowDailyPKTask = true;
    Tasks->DebugCreateDailyPKTask(DailyTaskDifficulty::Difficult);
    Open<DressUpTaskWardrobeWindow>({Tasks->DailyTasks.front()});
    Pass(1);
    PutOn({13020112, 13030105, 13070102});
    auto wardrobe = Windows().FindUIView<DressUpTaskWardrobeWindow>();
    // Opens the show directly with what the wardrobe hands over, without passing through its
    // button for the next step.
    Open<DressUpTaskDoubleScoreWindow>({wardrobe->HandOver(), Tasks->DailyTasks.front()});
    for (int i = 0; i < 60 && !Windows().IsShowingWindow("DressUpTaskFailWindow"); ++i) {
        Pass(1);
        if (i == 5 || i == 16) Save("Styling_Contest_" + std::to_string(i));
    }
    ASSERT_TRUE(Windows().IsShowingWindow("DressUpTaskFailWindow"));
    Pass(3);
    Save("Styling_Lost");
    auto lost = Windows().FindUIView("DressUpTaskFailWindow")->Content();
    EXPECT_TRUE(lost->Need<UILoader>("CompResult/Piece/LoaderIcon")->GetSprite()) << "she sees what would have helped";
    EXPECT_EQ(Tasks->DailyTasks.front()->Score, 0);
    Windows().FindUIView<DressUpTaskFailWindow>()->CloseWindow();
    Pass(2);
    EXPECT_FALSE(Windows().FindUIView<DressUpTaskWardrobeWindow>());
    EXPECT_TRUE(UITouchController::IsEnabled());
}

// She comes from far away and must wear a dress: any dress will do for the door, but not for the stage.
TEST_F(StylingShow, AClientIsDressedBadlyAndThenWell) {
    Profile<RestaurantProfile>()->LevelId = 21012003;
    // The fixture has checked for tasks at a lower level; the new level needs a check of its own
    // before 5900017 can be in the list.
    Tasks->CheckNewSystemTask();
    // A copy of the shared pointer, so both rounds score the same task and its result can be read
    // after the windows are gone.
    const auto task = *std::ranges::find(Tasks->SystemTasks, 5900017, &DressUpTaskData::Id);
    for (auto [dress, result] :
         {std::pair{13040108, "DressUpTaskFailWindow"}, std::pair{13040109, "DressUpTaskWinWindow"}}) {
        auto wardrobe = Open<DressUpTaskWardrobeWindow>({task});
        Pass(1);
        PutOn({13070110});
        Tap(wardrobe->Content()->Need("CompLeft/BtnNextStep"));
        Pass(2);
        // What she has put on so far is no dress, so the button must not let her through.
        EXPECT_TRUE(Windows().IsShowingWindow("DressUpTaskWardrobeWindow")) << "she still has no dress";
        PutOn({dress});
        Save(std::string("Styling_Guest_") + result);
        Tap(wardrobe->Content()->Need("CompLeft/BtnNextStep"));
        // Waits for the expected window alone. The opposite result uses up the 60 seconds, and the
        // score is then printed.
        for (int i = 0; i < 60 && !Windows().IsShowingWindow(result); ++i) Pass(1);
        EXPECT_TRUE(Windows().IsShowingWindow(result)) << task->Score;
        Windows().DestroyAllWindows();
        Pass(1);
    }
    EXPECT_TRUE(task->IsPassed());
}

// Who reaches the goal exactly has won; who has exactly as much as her rival has not.
TEST_F(StylingShow, TheLastPointDecides) {
    auto& audience = const_cast<DressUpTaskCustomizeConfig&>(Config<DressUpTaskCustomizeConfig>());
    // Without likes the score comes from the clothes alone and can be compared to the point. The
    // usual amount is put back at the end.
    const int usual = std::exchange(audience.LikesBubbleMaxAmount, 0);  // nobody adds or takes anything
    const std::vector<int> worn = {13020112, 13030105, 13070102};
    Tasks->IsCanShowDailyTask = Tasks->IsCanShowDailyPKTask = true;
    struct Case {
        DressUpTaskType Type;
        int Above;  // the goal over what she has
        const char* Result;
    };
    // If the clothes are worth 500, a goal of 500 is won and one of 501 is lost. In the contest
    // the rival wears the same clothes, so both have 500, and that is lost.
    for (auto [type, above, result] : {Case{DressUpTaskType::DailySingle, 0, "DressUpTaskWinWindow"},
                                       Case{DressUpTaskType::DailySingle, 1, "DressUpTaskFailWindow"},
                                       Case{DressUpTaskType::DailyPK, 0, "DressUpTaskFailWindow"}}) {
        Tasks->DailyTaskController().DebugCreateTask(DailyTaskDifficulty::Easy, type);
        auto task = Tasks->DailyTasks.front();
        // Without mandatory parts, these three pieces are enough to go on stage.
        task->MandatoryParts.clear();
        task->NpcClothingIds = worn;
        // Worked out from the styles and labels of this very task, as each round creates a new
        // one.
        task->GoalValue =
            above + DressUpTaskHelper::QueryScore(worn, ScoreExhibitionPartType::All, task->Styles(), task->Labels());
        auto wardrobe = Open<DressUpTaskWardrobeWindow>({task});
        Pass(1);
        // The same ids as in worn, written out because PutOn takes an initializer list and not a
        // vector.
        PutOn({13020112, 13030105, 13070102});
        Tap(wardrobe->Content()->Need("CompLeft/BtnNextStep"));
        auto isShowing = [](const char* window) { return Windows().IsShowingWindow(window); };
        for (int i = 0; i < 60 && !isShowing("DressUpTaskWinWindow") && !isShowing("DressUpTaskFailWindow"); ++i)
            Pass(1);
        EXPECT_TRUE(isShowing(result)) << EnumName(type) << ", " << above << " missing";
        Windows().DestroyAllWindows();
        Pass(1);
    }
    audience.LikesBubbleMaxAmount = usual;
}

TEST_F(StylingShow, ApplauseAddsSocksTakeAndRunsOfOneKindPayOnce) {
    // Tries small and large goals: even at 10 the share must not be rounded to nothing, and its
    // sign must fit the kind.
    for (const DUTaskLikesEntry& row : Config<DressUpTaskCustomizeConfig>().LikesEntries)
        for (int goal : {10, 300, 6000}) {
            const int worth = DUTaskLikesDataItem(row, goal).ExtendScore;
            EXPECT_TRUE(row.Type == DUTaskLikesType::Like ? worth > 0 : worth < 0) << row.IconIndex << " at " << goal;
        }

    Open<DressUpTaskFailWindow>({Tasks->SystemTasks.front()});  // its package has the audience, too
    DUTaskLikesEntry clap, heart, sock;
    clap.IconIndex = 1;
    clap.ComboAddition = 0.3f;
    heart.IconIndex = 2;
    heart.ComboAddition = 0.4f;
    sock.Type = DUTaskLikesType::Dislike;
    std::vector<int> paid;
    struct Listener : Object {
    } listener;
    // Collects the payments in the order in which they are sent, so the comparison below checks
    // their order and number too.
    Messages().RegisterMessage(MessageKey::DressUpTask_ComboToExtendScore, listener,
                               [&](int score, bool) { paid.push_back(score); });
    auto combo = UIPackage::Create<DUTaskLikesComboContent>("ui://DressUpTaskScorePackage/CompComboContent");
    ASSERT_TRUE(combo);
    Root.Add(combo);
    combo->InitData(1000, true);
    // The change from claps to hearts ends the first run, and the first sock ends the second. The
    // claps that stand alone, one between the socks and one at the end, pay nothing.
    for (const DUTaskLikesEntry& tapped : {clap, clap, heart, heart, heart, sock, clap, sock, clap})
        combo->OnClickLikesButtonHandler(tapped);
    // Closes the run that is still open; no further tap would do it.
    combo->ComboEnd();
    Pass(2);
    // The figures agree with 1000 * 0.3% for the one clap after the first, and 1000 * 0.4% * 2 for
    // the two hearts after the first.
    EXPECT_EQ(paid, (std::vector{3, 8})) << "two claps and three hearts; a sock ends each run";
    combo->Dispose();
}

}  // namespace
}  // namespace Game
