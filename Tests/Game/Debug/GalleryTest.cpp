// Developers look at any window alone, whatever it is told in the game.
#include <set>

#include "Game/Debug/Gallery/Gallery.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

class GalleryVisit : public testing::Test, public GameWindows {};

TEST_F(GalleryVisit, ShowsEveryWindow) {
    // Without a level, a guild, a purchase or news these have nothing to show, and don't open.
    const std::set<std::string> silent = {"AchievementsTipWindow",   "CommonRewardWindow",    "GameFailReasonWindow",
                                          "GameFailWindow",          "GameLevelFailWindow",   "GameWinWindow",
                                          "GuildApplyWindow",        "GuildInfoWindow",       "GuildSignWindow",
                                          "MoreEnergyWindow",        "PetPropPurchaseWindow", "ProgressReplaceWindow",
                                          "SimplePropPurchaseWindow"};
    Scene::Load("Gallery", false);
    Pass(1);
    std::vector<std::string> names;
    for (const UIViewEntry& window : Windows().Data().ViewEntries) names.push_back(window.ViewClass);
    ASSERT_GT(names.size(), 150u);
    for (const std::string& name : names) {
        Task<> showing = Gallery::ShowWindow(name);
        for (int i = 0; i < 100 && !showing.IsDone(); ++i) Pass(Step);
        EXPECT_EQ(Windows().FindUIView(name).operator bool(), !silent.contains(name)) << name;
        Pass(3);
        Windows().DestroyAllWindows();
        Pass(Step);
    }
}

}  // namespace
}  // namespace Game
