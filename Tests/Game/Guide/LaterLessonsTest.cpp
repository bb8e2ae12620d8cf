// Lessons that wait for their moment. Each of them ends by doing what it shows.
#include <gtest/gtest.h>

#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/Restaurant/Customer/OrderMessages.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableUpgradeWindow.h"
#include "Tests/Game/Guide/Beginner.h"

namespace Game {
namespace {

class LaterLessons : public testing::Test, protected Beginner {
protected:
    using Ids = std::vector<int>;

    LaterLessons() { Guides().SetGuideStep(GuideManager::MaxForceGuideId); }
    void GoToTown() {
        Profile<RestaurantProfile>()->LevelId = 21001006;
        Scene::Load("MainTown", false);
        Pass(2);
        ASSERT_FALSE(Guides().IsInGuide()) << Guides().CurrentEntry()->Id;
    }
    // What was explained until no lesson is left.
    Ids Follow() {
        for (int i = 0; i < 300 && !Guides().IsInGuide(); ++i) Frame::Step(Step);
        EXPECT_TRUE(GoOn([] { return !Guides().IsInGuide(); })) << Guides().GuideStep();
        return std::exchange(Steps, {});
    }
};

TEST_F(LaterLessons, TheFirstPetCheersGuestsUp) {
    auto& level = PersistentObjectLocator::Get<LevelInfo>();
    Enter(21001005);
    Pass(3);
    EXPECT_FALSE(Guides().IsInGuide()) << "nobody came along";

    const int pet = PetEntry::FirstPetId;
    Profile<PetProfile>()->AddFragment(pet, 10);
    level.PetId = pet;
    Enter(21001005);
    EXPECT_EQ(Follow(), (Ids{3220029, 3220030, 3220031, 3220093}));
    EXPECT_EQ(Level()->LevelStatistics->CurDishCount, 2);
}

TEST_F(LaterLessons, FoodGetsBetter) {
    GoToTown();
    Guides().Complete(3220007, false);
    Windows().Open<WorkTableUpgradeWindow>(WorkTableUpgradeWindowParameter{.RegionId = 1}).Detach();
    EXPECT_EQ(Follow(), (Ids{3220272, 3220273, 3220274}));
}

TEST_F(LaterLessons, PiecesBecomeSomethingWhole) {
    GoToTown();
    RewardHelper::OnRewarded({{1100100, 5}, {18010011, 2}}, std::make_shared<CommonRewardWindowData>(), "").Detach();
    EXPECT_EQ(Follow(), Ids{3220352});
}

TEST_F(LaterLessons, TheClockStopsAndFireBringsCoins) {
    Enter(21001008);
    Pass(1);
    for (int dishes = 0; dishes < 4; ++dishes)
        Messages().DispatchMessage(MessageKey::OrderEntity_CompleteOrder, Vec3());
    EXPECT_EQ(Follow(), Ids{3220503});
    Profile<RestaurantProfile>()->LevelId = 21002005;
    Enter(21002005);
    Pass(1);
    Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"TimeFreezer"});
    EXPECT_EQ(Follow(), Ids{3220423});
}

}  // namespace
}  // namespace Game
