/*
 * Plays a level twice, first without a contest and then with one that is joined and running. The
 * score display must stay hidden the first time; the second time a guest's badge has to raise it
 * to 1.
 */
#include "Game/Activity/ActivityScore.h"

#include "Engine/Canvas/CanvasRect.h"
#include "Engine/Canvas/CanvasText.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Restaurant/Customer/MenuActivityScore.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankProfile.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Photograph.h"

namespace Game {
namespace {

TEST(ActivityScore, CountsWhatGuestsBringForAnEvent) {
    GameWindows game;
    game.Enter(21001004);
    EXPECT_EQ(SceneObject::FindComponent<ActivityScore>()->Root->Alpha, 0) << "nothing is on today";

    auto contest = Profile<SmileyRankProfile>();
    // From yesterday to tomorrow, so that the present lies well inside.
    contest->StartTime = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc().AddDays(-1));
    contest->EndTime = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc().AddDays(1));
    contest->IsJoined = true;
    // The level is entered anew for the display to take up the contest.
    game.Enter(21001004);
    Handle<MenuActivityScore> badge;
    // Guests come in their own time, so this waits up to 30 seconds for a badge.
    for (int i = 0; i < 300 && !badge; ++i) {
        game.Pass(0.1);
        badge = SceneObject::FindComponent<MenuActivityScore>();
    }
    auto display = SceneObject::FindComponent<ActivityScore>();
    EXPECT_EQ(display->Root->Alpha, 1);
    ASSERT_TRUE(badge) << "no guest has brought a badge";
    badge->Settle();
    game.Pass(0.6);
    Photograph("ScoreBadge");
    game.Pass(1.6);
    EXPECT_FALSE(badge);
    EXPECT_EQ(display->ScoreText->Text, "1");
}

}  // namespace
}  // namespace Game
