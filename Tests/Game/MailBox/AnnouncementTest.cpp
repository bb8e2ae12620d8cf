/*
 * Opens one announcement after another on a phone with version 1.2.0 and checks who may close it.
 * Each round compares the close button with what is expected, touches the play button, and then
 * sees whether the window is gone or still stands. The fixture sets the store's address before the
 * test and empties it afterwards.
 */
#include "Game/Common/Utilities/Settings.h"
#include "Game/MailBox/AnnouncementWindow.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Photograph.h"

namespace Game {
namespace {

class Announcements : public testing::Test, protected GameWindows {
protected:
    Announcements() { Settings::Set("StorePage", "https://store.test"); }
    ~Announcements() override { Settings::Set("StorePage", ""); }
};

TEST_F(Announcements, OnlyWhoCanPlayOnMayCloseThem) {
    Phone.Version = "1.2.0";
    struct Case {
        AnnouncementTypes Type;
        const char *Max, *Min;
        bool CanClose;
    };
    // With both versions given, the minimum decides: 1.2.0 equals the phone's own and may be
    // closed, 1.2.1 is above it and may not. An update with either of the two empty keeps its
    // window.
    for (const Case& one : {Case{AnnouncementTypes::Normal, "", "", true}, {AnnouncementTypes::Update, "1.3.0", "1.2.0", true},
                            {AnnouncementTypes::Update, "1.3.0", "1.2.1", false},
                            {AnnouncementTypes::Update, "1.3.0", "", false}, {AnnouncementTypes::Update, "", "1.0.0", false}}) {
        auto window = Open<AnnouncementWindow>(Announcement{.Type = one.Type, .Config = {one.Max, one.Min}, .Body = "Hello"});
        Pass(1);
        EXPECT_EQ(window->Content()->Need("Root/BtnClose")->IsVisible(), one.CanClose) << one.Max << " " << one.Min;
        if (one.Type == AnnouncementTypes::Update) {
            Photograph(std::string("Announcement") + one.Max + "_" + one.Min);
            TouchIn("AnnouncementWindow", "Root/BtnPlay");
            EXPECT_EQ(Phone.OpenedAddresses.back(), "https://store.test");
            EXPECT_TRUE(Windows().IsShowingWindow("AnnouncementWindow"));
            window->CloseWindow();  // as the back key does
        } else {
            TouchIn("AnnouncementWindow", "Root/BtnPlay");
        }
        Pass(0.5);
        EXPECT_EQ(Windows().IsShowingWindow("AnnouncementWindow"), !one.CanClose);
        Windows().DestroyAllWindows();
    }
}

}  // namespace
}  // namespace Game
