// A client comes, is dressed out of the closet, and goes on stage.
#include "Game/Common/Persistence/GameSave.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUpTask/DressUpDailyTaskController.h"
#include "Game/DressUpTask/DressUpTaskProfile.h"
#include "Game/DressUpTask/UI/DUTaskScoreBars.h"
#include "Game/DressUpTask/UI/DressUpTaskMainWindow.h"
#include "Game/DressUpTask/UI/DressUpTaskResultWindow.h"
#include "Game/DressUpTask/UI/DressUpTaskScoreWindow.h"
#include "Game/DressUpTask/UI/DressUpTaskWardrobeWindow.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

class StylingShow : public testing::Test, public GameWindows {
protected:
    StylingShow() {
        Profile<ClosetProfile>()->DebugAddAllAvailablelothing();
        Profile<RestaurantProfile>()->LevelId = 21002010;
        Tasks->CheckNewSystemTask();
    }
    // As a finger does: its tab, then its cell.
    void PutOn(std::initializer_list<int> ids) {
        auto wardrobe = Windows().FindUIView<DressUpTaskWardrobeWindow>();
        auto list = wardrobe->DUTaskSkinList();
        auto cells = list->Need<UIList>("SkinList");
        for (int id : ids) {
            list->OnPartsItemClick(PersistentObjectLocator::Get<GameConfig>().QueryById<SkinEntry>(id)->Group);
            Pass(0.5);
            const auto skins = list->CurrentDisplayedSkinEntries();
            const auto found = std::ranges::find(skins, id, &SkinEntry::Id);
            ASSERT_NE(found, skins.end()) << id;
            const int index = static_cast<int>(found - skins.begin());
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
    const int info = play->ChildCount() - 1;
    Tap(play->ChildAt(info).As<UIComponent>()->Need("BtnPlay"));
    Pass(2);
    auto wardrobe = Windows().FindUIView<DressUpTaskWardrobeWindow>();
    ASSERT_TRUE(wardrobe);
    Tap(wardrobe->Content()->Need("CompLeft/BtnNextStep"));
    Pass(0.5);
    Save("Styling_Wardrobe");
    PutOn({13040105, 13070105, 13080105, 13080204, 13080503});
    Save("Styling_Dressed");
    Tap(wardrobe->Content()->Need("CompLeft/BtnNextStep"));
    for (int i = 0; i < 60; ++i) {
        Pass(1);
        if (i == 4 || i == 9 || i == 14 || i == 19) Save("Styling_Show_" + std::to_string(i));
        if (Windows().IsShowingWindow("DressUpTaskWinWindow") || Windows().IsShowingWindow("DressUpTaskFailWindow"))
            break;
    }
    ASSERT_TRUE(Windows().IsShowingWindow("DressUpTaskWinWindow"));
    Pass(8);
    Save("Styling_Won");
    EXPECT_TRUE(Tasks->SystemTasks.front()->IsPassed());
    Tap(Windows().FindUIView("DressUpTaskWinWindow")->Content()->Need("BtnContinue"));
    Pass(9);
    EXPECT_TRUE(Windows().IsShowingWindow("DressUpTaskMainWindow"));
    EXPECT_FALSE(Windows().FindUIView<DressUpTaskWardrobeWindow>());
    EXPECT_TRUE(UITouchController::IsEnabled());
    Save("Styling_Again");
}

// Whoever only watches, and wears the plainest things, loses and may go.
TEST_F(StylingShow, AContestIsLostInOldShoes) {
    Tasks->IsCanShowDailyTask = Tasks->IsCanShowDailyPKTask = true;
    Tasks->DebugCreateDailyPKTask(DailyTaskDifficulty::Difficult);
    Open<DressUpTaskWardrobeWindow>({Tasks->DailyTasks.front()});
    Pass(1);
    PutOn({13020112, 13030105, 13070102});
    auto wardrobe = Windows().FindUIView<DressUpTaskWardrobeWindow>();
    Open<DressUpTaskDoubleScoreWindow>({wardrobe->HandOver(), Tasks->DailyTasks.front()});
    for (int i = 0; i < 60 && !Windows().IsShowingWindow("DressUpTaskFailWindow"); ++i) {
        Pass(1);
        if (i == 5 || i == 16) Save("Styling_Contest_" + std::to_string(i));
    }
    ASSERT_TRUE(Windows().IsShowingWindow("DressUpTaskFailWindow"));
    Pass(3);
    Save("Styling_Lost");
    EXPECT_EQ(Tasks->DailyTasks.front()->Score, 0);
    Windows().FindUIView<DressUpTaskFailWindow>()->CloseWindow();
    Pass(2);
    EXPECT_FALSE(Windows().FindUIView<DressUpTaskWardrobeWindow>());
    EXPECT_TRUE(UITouchController::IsEnabled());
}

}  // namespace
}  // namespace Game
