/*
 * Follows downloads through the window and through the row of a building, both of which show what
 * the shared Updates is doing. A test names a label in Held to stop its download halfway, looks at
 * the display, and sets IsHeld to false to let it finish. Both views also follow downloads they
 * did not start, and closing the window does not end a download.
 */
#include "Game/Common/Download/DownloadWindow.h"

#include "Engine/Stage/Template.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Game/Common/Download/DownLoadItem.h"
#include "Game/Common/Download/DownLoader.h"
#include "Tests/Game/HotUpdate/DownloadWorld.h"

namespace Game {
namespace {

class DownloadWindowTest : public DownloadWorld {
protected:
    void Open(std::vector<std::string> tags) {
        Window = WindowWorld::Open<DownloadWindow>(DownloadWindowData{std::move(tags)});
        Pass(1);  // it moves in
    }
    std::string Page() { return Window->Content()->Page("State"); }
    std::string TextOf(const char* path) { return Window->Content()->Need(path)->Text(); }

    Handle<DownloadWindow> Window;
};

TEST_F(DownloadWindowTest, ShowsWhatIsMissingThenTheWayAndClosesWhenAllIsThere) {
    Open({"Label_Guild", "Label_Sailing"});
    EXPECT_EQ(Page(), "WaitDownload");
    EXPECT_EQ(TextOf("BtnDownload/Text"), "2.00MB");

    // With Sailing held back only Guild arrives, 1 of 2 MB, and the display stands still at 50 for
    // as long as the test needs.
    Held = {"Label_Sailing"};
    Tap(Window->Content()->Need("BtnDownload"));
    Wait([this] { return Page() == "Downloading"; });
    Wait([this] { return TextOf("TextSize").starts_with("1.00MB/2.00MB("); });
    EXPECT_EQ(Window->Content()->Need<UIProgressBar>("DownloadProgressBar")->Value(), 50);
    IsHeld = false;
    // The handle is empty once the window is gone, so waiting for that is waiting for the window
    // to close itself.
    Wait([this] { return !Window; });
    EXPECT_TRUE(Updates.IsExistsAsset({"Label_Guild", "Label_Sailing"}));
}

TEST_F(DownloadWindowTest, StaysOpenWhenNothingIsMissingAndOffersAgainWhatFailed) {
    // A label that nobody knows counts as nothing missing. The window must not close itself then,
    // as it does after a finished download.
    Open({"Label_Unknown"});
    Pass(1);
    EXPECT_EQ(Page(), "NoDownload");
    Window->CloseWindow();
    Wait([this] { return !Window; });

    // The failing download is for another label than the window's. While it runs the window shows
    // progress; when it has failed, the window offers its own 1.00MB again.
    Answers["Label_Guild"] = Reply("404 Not Found", "");
    Updates.CheckUpdateAsset("Label_Guild").Detach();
    Open({"Label_Sailing"});
    EXPECT_EQ(Page(), "Downloading") << "of whatever runs";
    Wait([this] { return Page() == "WaitDownload"; });
    EXPECT_EQ(TextOf("BtnDownload/Text"), "1.00MB");
}

TEST_F(DownloadWindowTest, ClosingItStopsNoDownload) {
    Held = {"Label_Guild"};
    Updates.DownloadAsset("Label_Guild").Detach();
    // The test opens no window itself: starting the download brings one up.
    WaitFor<DownloadWindow>()->CloseWindow();
    Pass(1);
    EXPECT_TRUE(Updates.IsHaveAssetDownloading());
    IsHeld = false;
    WaitForEnd();
    EXPECT_TRUE(Updates.IsExistsAsset("Label_Guild"));
}

TEST_F(DownloadWindowTest, ABuildingsRowFollowsAnyDownloadAndRefreshesItsOwner) {
    auto row = Template::Read(*ReadFile("Content/Assets/Game/Common/Prefabs/DownLoadItem.prefab"), "DownLoadItem");
    auto object = row->Instantiate();
    auto item = object->Get<DownLoadItem>();
    int refreshes = 0;
    // The callback sets the row up anew while the row is still calling it, as an owner that
    // refreshes may do. The second setup has no callback, so the count must stay at 1.
    item->Initlized({"Label_Guild"}, [&] {
        ++refreshes;
        item->Initlized({}, {});
    });
    auto shows = [](const auto& shown) { return shown->IsActiveSelf(); };
    EXPECT_TRUE(shows(item->BtnDownload->Owner()));
    EXPECT_FALSE(shows(item->TransDownloading));

    Held = {"Label_Sailing"};
    // The row asked for Guild alone, but it shows the whole download: Guild is there, Sailing is
    // held, which makes 50%.
    Updates.CheckUpdateAsset({"Label_Sailing", "Label_Guild"}).Detach();
    EXPECT_FALSE(shows(item->BtnDownload->Owner()));
    EXPECT_TRUE(shows(item->TransDownloading));
    Wait([&] { return item->TextDownPercentage->Text == "50%"; });
    EXPECT_EQ(item->ImgLoadBar->FillAmount, 0.5f);
    IsHeld = false;
    Wait([&] { return refreshes > 0; });
    EXPECT_TRUE(shows(item->BtnDownload->Owner()));
    EXPECT_EQ(refreshes, 1);
    // Some time passes after the end of the row, so that anything still bound to it would show
    // itself here.
    object->Destroy();
    Pass(0.1);
}

}  // namespace
}  // namespace Game
