// A new player who does nothing but what the hand points at.
#include <gtest/gtest.h>

#include "Engine/Toolkit/UIGraph.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/GuideProfile.h"
#include "Game/Guide/GuideView.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

class Beginner : public GameWindows {
public:
    explicit Beginner(const std::string& saves = {}) : GameWindows(saves) {
        DebugProfile::IsSkipAllGuide = false;
        Guides().Init();
        Guides().Reset();
    }

    // Touches what the overlay waits for; false when nothing can be touched for longer than anyone waits.
    bool FollowHand() {
        for (double waited = 0; waited < 20; waited += Step) {
            Pass(Step);
            Handle<GuideView> lesson = Windows().FindUIView<GuideView>();
            if (!lesson || !UITouchController::IsEnabled()) continue;
            for (const char* pad : {"TouchPad", "SpareTouchPad"}) {
                Handle<UIObject> place = lesson->Content()->Need(pad);
                if (!place->IsVisible()) continue;
                Steps.push_back(Guides().CurrentEntry()->Id);
                Save("Lesson" + std::to_string(Steps.back()));
                Tap(place);
                Pass(0.3);
                return true;
            }
        }
        return false;
    }
    std::vector<int> Steps;
};

TEST(FirstHour, TheHandLeadsToTheFirstCoins) {
    Beginner player;
    player.Enter(21001001);
    while (Guides().GuideStep() == 3210014 && player.Steps.size() < 12 && player.FollowHand()) {
    }
    EXPECT_EQ(player.Steps, (std::vector<int>{3210014, 3210015, 3210016, 3210018, 3210019, 3210021}));
    EXPECT_GT(LevelManager::Instance()->LevelGoalReached(), 0) << "the guest has paid";
    EXPECT_EQ(Guides().GuideStep(), 3210022);
    player.Pass(2);
    EXPECT_FALSE(Windows().FindUIView<GuideView>());
    EXPECT_TRUE(UITouchController::IsEnabled());
}

}  // namespace
}  // namespace Game
