/*
 * Opens the chat page twice for one player and expects a lesson the first time only. The first
 * round plays the lesson to its end and closes the window, so that the second meets somebody who
 * has already seen it.
 */
#include "Game/Guild/GuildCenterWindow.h"
#include "Tests/Game/Guide/Beginner.h"
#include "Tests/Game/Guild/Chat/GuildTalk.h"
#include "Tests/Game/Photograph.h"

namespace Game {
namespace {

class ChatLesson : public testing::Test, protected Beginner {};

TEST_F(ChatLesson, ShowsOnceWhereHeartsAreAskedFor) {
    Guides().SetGuideStep(GuideManager::MaxForceGuideId);
    Profile<RestaurantProfile>()->LevelId = 21002003;
    // Held over both rounds, because the talk behind it fills the chat again whenever the page
    // comes up with an empty one.
    auto guild = InTalkingGuild();
    for (bool isFirst : {true, false}) {
        Task<> opening =
            Windows().Open("GuildCenterWindow", GuildCenterWindowParameter{GuildCenterPage::GuildChatPage});
        while (!opening.IsDone()) Pass(Step);
        // In the second round no lesson comes, so all 300 frames go by before that is checked.
        for (int i = 0; i < 300 && !Guides().IsInGuide(); ++i) Frame::Step(Step);
        EXPECT_EQ(Guides().IsInGuide(), isFirst);
        Pass(1);
        Photograph("ChatLesson");
        if (isFirst) GoOn([] { return !Guides().IsInGuide(); });
        Windows().FindUIView<GuildCenterWindow>()->CloseWindow();
        Pass(1);
    }
}

}  // namespace
}  // namespace Game
