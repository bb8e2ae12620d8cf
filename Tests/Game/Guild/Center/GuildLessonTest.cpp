// Rosa leads from the town into the guild.
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/Guild/GuildPage.h"
#include "Tests/Game/Guide/Beginner.h"
#include "Tests/Game/Guild/GuildLobby.h"

namespace Game {
namespace {

class GuildLesson : public testing::Test, protected Beginner {
protected:
    ~GuildLesson() override { Settings::Set("GameServer", ""); }
    // Both tests begin with the forced guide at its highest step and the guild system unlocked, so
    // what is still to come are the guild's own lessons.
    GuildLesson() {
        Settings::Set("GameServer", "http://127.0.0.1:9");
        Guides().SetGuideStep(GuideManager::MaxForceGuideId);
        Profile<RestaurantProfile>()->LevelId = 21002003;
        Profile<SystemProfile>()->Unlock(Systems::Guild);
    }
};

TEST_F(GuildLesson, WaitsInTheTownUntilThereIsANetwork) {
    // None has to come first: the lesson's completion is kept from round to round, so after Local
    // it would already be done and the expectation for None would fail.
    for (NetworkKind network : {NetworkKind::None, NetworkKind::Local}) {
        Phone.NetworkNow = network;
        Scene::Load("MainTown", false);
        // Each turn plays a running guide to its end, or else presses back while another window
        // covers the map, because the lesson may need a free town. Without a network the lesson
        // isn't completed, so all 60 turns are used up before that is checked.
        for (int i = 0; i < 60 && !Guides().CheckGuideComplete(Lessons::GuildDoor); ++i) {
            if (Guides().IsInGuide())
                GoOn([] { return !Guides().IsInGuide(); });
            else if (Windows().GetTopWindow() && Windows().GetTopWindow()->ViewName() != "MainMapWindow")
                PressBack();
            Pass(0.3);
        }
        EXPECT_EQ(Guides().CheckGuideComplete(Lessons::GuildDoor), network == NetworkKind::Local);
    }
}

TEST_F(GuildLesson, ShowsTheWeeksGiftOnTheFirstVisit) {
    auto guild = InGuild();
    Task<> opening = Windows().Open("GuildCenterWindow", GuildCenterWindowParameter{});
    while (!opening.IsDone()) Pass(Step);
    // Waits for a lesson that starts some frames after the window is open. The limit of 300 makes
    // a missing lesson fail below instead of hanging the test.
    for (int i = 0; i < 300 && !Guides().IsInGuide(); ++i) Frame::Step(Step);
    GoOn([] { return !Guides().IsInGuide(); });
    // Only the lesson of the home page was played. The next line finds GuildDoor complete as well,
    // so it was marked as done without having been shown.
    EXPECT_EQ(Steps, std::vector{Lessons::GuildHome});
    EXPECT_TRUE(Guides().CheckGuideComplete(Lessons::GuildDoor)) << "who is inside isn't shown the door";
    // Another page of the same open window brings one more lesson, which makes two steps in all.
    Windows().FindUIView<GuildCenterWindow>()->SwitchPage(GuildCenterPage::GuildTaskPage);
    for (int i = 0; i < 300 && !Guides().IsInGuide(); ++i) Frame::Step(Step);
    GoOn([] { return !Guides().IsInGuide(); });
    EXPECT_EQ(Steps.size(), 2u);
}

}  // namespace
}  // namespace Game
