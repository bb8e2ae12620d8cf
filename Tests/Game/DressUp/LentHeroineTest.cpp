// The heroine in windows: she is there, in one at a time, and goes home.
#include "Engine/Toolkit/UIHolder.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/DressUp/LentHeroine.h"
#include "Game/DressUp/MainCharacterSpawnManager.h"
#include "Game/Restaurant/UI/LevelEntry/GameGoalWindow.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// Follows the one heroine of the spawn manager as windows borrow her. A LentHeroine puts her into
// a UIGraph by a task that needs passing frames, and its end sends her back, unless a later loan
// has her. The tests look from both sides: Shown asks the window's place, IsHome asks the manager.
// The first two go through real windows, the others through bare graphs, to end loan and place in
// a chosen order.
class HeroineInWindows : public testing::Test, protected GameWindows {
protected:
    // Both must hold: she hangs below the manager's owner again, and nothing hosts her any more.
    static bool IsHome() {
        auto manager = MainCharacterSpawnManager::Instance();
        return manager->MainCharacterObj()->Parent() == manager->Owner() && !manager->MainCharacterObj()->IsHosted();
    }
    // Gives null when the place holds no UIHolder, which the tests read as her not being there.
    static Handle<SceneObject> Shown(const Handle<UIGraph>& place) {
        auto holder = place->Content().As<UIHolder>();
        return holder ? holder->Target() : nullptr;
    }
};

TEST_F(HeroineInWindows, GreetsTheLevelAndGoesHome) {
    PersistentObjectLocator::Get<LevelInfo>().SetLevelId(21001004);
    auto goal = Open<GameGoalWindow>();
    ASSERT_TRUE(Shown(goal->Content()->Need<UIGraph>("RudSkeletonRoot")));
    Pass(0.4);
    Save("Goal");
    // Nobody closes the window: it has to go by itself within 300 steps, which empties the handle
    // and ends the loop.
    for (int i = 0; i < 300 && goal; ++i) Pass(Step);
    EXPECT_FALSE(goal);
    EXPECT_TRUE(IsHome());
}

TEST_F(HeroineInWindows, WearsTheOutfitsThatAreRewarded) {
    auto gift = std::make_shared<CommonRewardWindowData>();
    gift->Rewards = RewardHelper::Grant({{13010106, 1}, {13010202, 1}}, "Test");
    auto window = Open<CommonRewardWindow>(gift);
    Pass(3);
    Save("OutfitRewards");
    auto cards = window->Content()->Need<UIComponent>("OutfitRewardList");
    ASSERT_EQ(cards->ChildCount(), 2);
    // Both cards must show a figure at the same time, after the same three seconds.
    for (const auto& card : cards->ChildrenOf<UIComponent>()) EXPECT_TRUE(Shown(card->Need<UIGraph>("GraphRole")));
}

TEST_F(HeroineInWindows, IsNotSeenInTheSceneWhenItsWindowHasGoneFirst) {
    Handle<UIGraph> place = new UIGraph;
    LentHeroine heroine;
    Task<bool> coming = heroine.ShowIn(place);
    while (!coming.IsDone()) Pass(Step);
    place->Dispose();
    // The loan itself still lives, so she needn't be home yet. It is enough that she is far above,
    // higher than 50.
    EXPECT_GT(MainCharacterSpawnManager::Instance()->MainCharacterObj()->Position().Y, 50);
}

TEST_F(HeroineInWindows, TheLatestWindowHasHer) {
    Handle<UIGraph> first = new UIGraph, second = new UIGraph;
    // Held by pointers so that either loan can be ended at a chosen moment.
    auto before = std::make_unique<LentHeroine>(), now = std::make_unique<LentHeroine>();
    for (auto [heroine, place] : {std::pair{before.get(), first}, {now.get(), second}}) {
        Task<bool> coming = heroine->ShowIn(place);
        while (!coming.IsDone()) Pass(Step);
        EXPECT_TRUE(coming.await_resume());
    }
    EXPECT_FALSE(Shown(first));
    // The older loan ends after it has lost her, and must not take her out of the second place.
    before.reset();
    EXPECT_TRUE(Shown(second));
    now.reset();
    EXPECT_TRUE(IsHome());
    first->Dispose();
    second->Dispose();
}

}  // namespace
}  // namespace Game
