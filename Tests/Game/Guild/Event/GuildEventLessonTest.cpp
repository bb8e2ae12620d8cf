// Rosa leads from the guild's kitchen to the long table.
#include "Game/Guild/GuildCenterWindow.h"
#include "Tests/Game/Guide/Beginner.h"
#include "Tests/Game/Guild/Event/EventWorld.h"

namespace Game {
namespace {

TEST(GuildEventLesson, EndsAtTheTable) {
    Beginner player;
    Guides().SetGuideStep(GuideManager::MaxForceGuideId);
    // Counts the kitchen's own lesson as seen; otherwise it would come first and be among the
    // steps.
    Guides().Complete(Lessons::GuildHome, false);
    auto world = InGuildWith(SevenGuilds());
    // With 30 hours left and the default 40 since the start, the tournament is running.
    Schedule(*Profile<GuildTournamentProfile>(), 2000001, 30);
    Task<> opening = Windows().Open("GuildCenterWindow", GuildCenterWindowParameter{});
    while (!opening.IsDone()) player.Pass(player.Step);
    for (int i = 0; i < 300 && !Guides().IsInGuide(); ++i) Frame::Step(player.Step);
    EXPECT_TRUE(player.GoOn([] { return Guides().CheckGuideComplete(Lessons::GuildTournament); }));
    EXPECT_EQ(player.Steps.size(), 2u);
    // The test never switches the page itself, so it was the lesson that led there from where the
    // window opened.
    EXPECT_EQ(Windows().FindUIView<GuildCenterWindow>()->CurrentPage(), GuildCenterPage::GuildEventsPage);
}

}  // namespace
}  // namespace Game
