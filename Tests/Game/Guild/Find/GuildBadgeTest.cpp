// The guild's door while it is closed, and what a badge can become.
#include "Game/Guild/Find/CompGuildBadge.h"
#include "Game/Guild/Find/GuildBadgeEditWindow.h"
#include "Game/Guild/GuildConfig.h"
#include "Game/Guild/GuildMessages.h"
#include "Tests/Game/MainHud/TownWithDisplay.h"

namespace Game {
namespace {

// Submitted stays null until the editor sends an emblem, so a null pointer means that nothing was
// handed over.
class GuildBadge : public testing::Test, protected GameWindows {
protected:
    static constexpr const char* Editor = "GuildBadgeEditWindow";
    std::shared_ptr<TeamEmblem> Submitted;

    GuildBadge() {
        // The handler writes into the fixture through this, so it must not be called after the
        // fixture is gone.
        Messages().RegisterMessage(MessageKey::GuildSystem_SubmitGuildBadgeData, Root,
                                   [this](const std::shared_ptr<TeamEmblem>& emblem) { Submitted = emblem; });
    }
    void Edit(const TeamEmblem& emblem) { Open<GuildBadgeEditWindow>({emblem}); }
    // Places count from zero. The short wait after the tap lets the editor react before the next
    // choice or check.
    void Choose(const std::string& list, int place) {
        Tap(Find(Editor, "BaseNode/" + list).As<UIList>()->ChildAt(place));
        Pass(0.3);
    }
    bool Shows(const std::string& part) {
        return Windows().FindUIView(Editor)->Content()->Need("BaseNode/" + part)->IsVisible();
    }
};

// Closing the editor drops the choice. The second half begins again from the old emblem and
// changes all five parts before it submits.
TEST_F(GuildBadge, IsHandedOverOnlyWhenThePlayerIsPleased) {
    const TeamEmblem old{.Logo = 2, .LogoColor = 1, .Frame = 2, .FrameColor = 3, .BgColor = 4};
    Edit(old);
    Choose("StyleList", 4);
    TouchIn(Editor, "BaseNode/CloseBtn");
    EXPECT_FALSE(Submitted);

    Edit(old);
    Choose("StyleList", 4);
    Choose("ColorList", 7);  // of the frame
    // From here the colours go to the background: place 7 was the frame's colour, place 8 becomes
    // BgColor.
    Choose("ColorSwitchBtnList", 1);
    Choose("ColorList", 8);
    // Switches from frames to logos. A logo has a single colour, so there is nothing left to
    // switch between and that list hides.
    Choose("StyleSwitchBtnList", 1);
    EXPECT_FALSE(Shows("ColorSwitchBtnList"));
    Choose("StyleList", 10);  // the cat has its own colours
    EXPECT_FALSE(Shows("ColorList"));
    Choose("StyleList", 5);
    EXPECT_TRUE(Shows("ColorList"));
    Choose("ColorList", 9);
    TouchIn(Editor, "BaseNode/SubmitBtn");
    ASSERT_TRUE(Submitted);
    // Styles are numbered from one and colours from zero: place 4 gave frame 5 and place 5 gave
    // logo 6, while colours 7, 8 and 9 equal their places. Comparing the JSON texts covers the
    // whole emblem in one check.
    EXPECT_EQ(ToJsonText(*Submitted),
              ToJsonText(TeamEmblem{.Logo = 6, .LogoColor = 9, .Frame = 5, .FrameColor = 7, .BgColor = 8}));
}

// Frame 99 falls back to frame 1, and colour 77 is drawn black. Submitting without any choice
// shows that the replacement is also what gets sent, not just what is drawn.
TEST_F(GuildBadge, OfAnOldGuildIsMadeOfWhatThereStillIs) {
    Edit({.Logo = 99, .LogoColor = 77, .Frame = 99, .FrameColor = 77, .BgColor = -5});
    auto badge = Find(Editor, "BaseNode/GuildBadge/BorderIcon");
    EXPECT_EQ(badge->Icon(), "ui://GuildWindowPackage/guild_frame_1_out");
    EXPECT_EQ(badge->Tint(), Black);
    TouchIn(Editor, "BaseNode/SubmitBtn");
    ASSERT_TRUE(Submitted);
    EXPECT_EQ(Submitted->Frame, 1);
}

TEST(GuildDoor, TellsWhoComesTooEarlyWhenItOpens) {
    TownWithDisplay town;
    town.Win(21001012);
    town.Come();
    town.TouchIn("MainMapWindow", "CompLeft/LeftBottomListBtn/BtnGuild");
    auto close = town.Find("GuildUnlockWindow", "RootNode/BtnClose");
    EXPECT_EQ(Windows().FindUIView("GuildUnlockWindow")->Content()->Need("RootNode/Des")->Text(),
              "Guilds let you in after level 14.");
    town.Tap(close);
    // Gives the window time to finish closing before it is looked for.
    town.Pass(0.5);
    EXPECT_FALSE(Windows().IsShowingWindow("GuildUnlockWindow"));
}

}  // namespace
}  // namespace Game
