// The guild's cupboard while somebody looks at it.
#include <thread>

#include "Engine/Data/Http.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Guild/Event/EventWorld.h"

namespace Game {
namespace {

class GuildCupboard : public testing::Test, public GameWindows {};

// Opens the cupboard with one hour left, finds the play button, then moves the server's clock on
// by that hour and expects the button to go while the page stays open.
TEST_F(GuildCupboard, NobodyIsSentToPlayForItWhenItsTimeIsUp) {
    auto world = InGuildWith(EightHelpers(17));
    Handle<GuildChestsProfile> chests = Profile<GuildChestsProfile>();
    Schedule(*chests, 1900001, 1);
    chests->ChangeAutoOpenWindow(false);
    // The event is marked as the one already claimed in and gets its stages by hand, so the page
    // starts from a known state.
    chests->ClaimedIn = chests->EventId;
    chests->StageRewards = EightHelpers().StageRewards;
    Scene::Load("MainTown", false);
    Windows().Open<GuildCenterWindow>(GuildCenterWindowParameter{GuildCenterPage::GuildActivityPage}).Detach();
    Find("GuildCenterWindow", "BG/Pages");
    const auto page = Windows()
                          .FindUIView("GuildCenterWindow")
                          ->Content()
                          ->Need<UIComponent>("BG/Pages/GuildActivityPage/GuildChestsPage");
    // The answer travels over HTTP in real time, while Pass only moves the game's time. Without
    // the short sleep the 2000 turns could be used up before the answer is there.
    for (int i = 0; i < 2000 && page->Page("ActivityController") != "IsActive"; ++i) {
        Pass(Step);
        if (!Http::IsQuiet()) std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    // The button must be seen first, or its absence at the end would prove nothing.
    const Handle<UIObject> play = page->Need("ActivityPage/BtnPlay");
    ASSERT_TRUE(play->IsShown());
    // 3600 seconds are the one hour that Schedule left, so the clock now stands at the event's
    // end.
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddSeconds(3600));
    Pass(2);
    EXPECT_FALSE(play->IsShown());
}

}  // namespace
}  // namespace Game
