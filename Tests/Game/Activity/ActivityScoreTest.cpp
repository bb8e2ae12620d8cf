#include "Game/Activity/ActivityScore.h"

#include "Engine/Canvas/CanvasRect.h"
#include "Engine/Canvas/CanvasText.h"
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/Entity/IActivityScoreInLevel.h"
#include "Game/Activity/LeaderBoardActivity.h"
#include "Game/Restaurant/Customer/MenuActivityScore.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Photograph.h"

namespace Game {
namespace {

struct Contest : LeaderBoardActivity, IActivityScoreInLevel {
    Contest() { ActivityName = "smiley_rank"; }
    std::string GetActivityName() const override { return ActivityName; }
    bool CheckCreateScore(float) override { return true; }
    int ScoreInGame() const override { return 7; }
};
Contest* g_contest = nullptr;
REGISTER(GameActivity{[]() -> Handle<IActivity> { return g_contest ? Handle<IActivity>(g_contest) : nullptr; }});

TEST(ActivityScore, CountsWhatGuestsBringForAnEvent) {
    GameWindows game;
    game.Enter(21001004);
    EXPECT_EQ(SceneObject::FindComponent<ActivityScore>()->Root->Alpha, 0) << "nothing is on today";

    Contest contest;
    g_contest = &contest;
    game.Enter(21001004);
    Handle<MenuActivityScore> badge;
    for (int i = 0; i < 300 && !badge; ++i) {
        game.Pass(0.1);
        badge = SceneObject::FindComponent<MenuActivityScore>();
    }
    auto display = SceneObject::FindComponent<ActivityScore>();
    EXPECT_EQ(display->Root->Alpha, 1);
    g_contest = nullptr;
    ASSERT_TRUE(badge) << "no guest has brought a badge";
    badge->Settle();
    game.Pass(0.6);
    Photograph("ScoreBadge");
    game.Pass(1.6);
    EXPECT_FALSE(badge);
    EXPECT_EQ(display->ScoreText->Text, "7");
}

}  // namespace
}  // namespace Game
