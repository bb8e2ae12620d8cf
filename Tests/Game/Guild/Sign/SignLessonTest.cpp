// Rosa explains the guild's pot to whoever sees it for the first time.
#include "Game/Guild/GuildDonateWindow.h"
#include "Game/Guild/GuildSignWindow.h"
#include "Tests/Game/Guide/Beginner.h"
#include "Tests/Game/Guild/Sign/GuildDay.h"
#include "Tests/Game/Photograph.h"

namespace Game {
namespace {

class GuildPotLesson : public testing::Test, protected Beginner {
protected:
    GuildPotLesson() {
        // The guide is put at the last forced step before any window opens, so what starts later
        // is the lesson.
        Guides().SetGuideStep(GuideManager::MaxForceGuideId);
        Profile<RestaurantProfile>()->LevelId = 21002003;
    }
};

TEST_F(GuildPotLesson, ComesOnceForTheHelloAndOnceForDonations) {
    auto day = InTheMorning();
    for (const char* window : {GuildSignWindow::ClassViewName, GuildDonateWindow::ClassViewName}) {
        for (bool isFirst : {true, false}) {
            Windows().Open(window, {}).Detach();
            // Real time must pass along with the frames, or an answer from outside the frame loop
            // might come too late. On the second opening no lesson is expected, so all 300 rounds
            // go by before the check.
            for (int i = 0; i < 300 && !Guides().IsInGuide(); ++i) {
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
                Frame::Step(Step);
            }
            EXPECT_EQ(Guides().IsInGuide(), isFirst) << window;
            Pass(1);
            if (isFirst) Photograph(std::string("Lesson") + window);
            // Holds at once where no lesson began; otherwise the lesson is played to its end, so
            // that the next opening finds it done.
            GoOn([] { return !Guides().IsInGuide(); });
            Windows().DestroyAllWindows();
            Pass(0.5);
        }
    }
}

}  // namespace
}  // namespace Game
