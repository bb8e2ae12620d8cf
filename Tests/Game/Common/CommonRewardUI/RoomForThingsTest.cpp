// Lists of things with one, two and five of them: no picture lies over its neighbour's.
#include <gtest/gtest.h>

#include "Engine/Toolkit/UIImage.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RewardTips/CommonRewardTip.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/DailyTasks/DailyTasksWindow.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/ReceivingWindow.h"
#include "Tests/Game/Restaurant/WorkTableUpgrade/UpgradeWorld.h"

namespace Game {
namespace {

// Finds the area that the visible pictures in a part cover, in root coordinates, by going down
// through its children. Loaders and images end the descent with their own rectangle; a hidden part
// or one without pictures gives an empty one. Frames and texts without a picture therefore don't
// count as overlap.
Rect PicturesOf(const UIObject& part) {
    if (!part.IsShown()) return {};
    if (dynamic_cast<const UILoader*>(&part) || dynamic_cast<const UIImage*>(&part))
        return part.ToRoot(Rect{0, 0, part.Width(), part.Height()});
    Rect all;
    if (auto inner = dynamic_cast<const UIComponent*>(&part))
        for (const Handle<UIObject>& child : inner->Children()) all = all.Union(PicturesOf(*child));
    return all;
}

// Compares each thing with the one before it in the list, so it expects a single row from left to
// right; pictures that merely touch fail as well. With one thing only the number is checked.
void ExpectRoom(const Handle<UIList>& list, size_t things, const char* where) {
    ASSERT_EQ(list->Children().size(), things) << where;
    for (size_t i = 1; i < things; ++i) {
        const Rect left = PicturesOf(*list->Children()[i - 1]), right = PicturesOf(*list->Children()[i]);
        EXPECT_LT(left.Right(), right.X) << where << ", of " << things << " things the one before " << i;
    }
}

TEST(RoomForThings, InParcels) {
    constexpr int Things[] = {UpgradeWorld::CoffeeMaker, UpgradeWorld::Griddle, UpgradeWorld::WaffleIron,
                              UpgradeWorld::Juicer, UpgradeWorld::Bun};
    for (size_t count : {1, 2, 5}) {
        // A fresh world for each count, so that no upgrade from the round before ends up in the
        // parcel.
        UpgradeWorld world;
        world.HaveWon(21001011);
        for (size_t i = 0; i < count; ++i) {
            world.Thing(Things[i])->IsUpgrading = true;
            // The time is the server's present one, and the second that passes below puts it in
            // the past before the parcel is opened.
            world.Thing(Things[i])->LeftTime = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc());
        }
        auto parcel = world.Open<ReceivingWindow>(ReceivingWindowParam{.RegionId = 1});
        world.Pass(1);
        // The list is measured only after this touch and a further 1.5 seconds, when the opened
        // parcel has had time to lay out its things.
        world.TouchIn("ReceivingWindow", "BaseNode/BtnOpen");
        world.Pass(1.5);
        world.Save("Parcel" + std::to_string(count));
        ExpectRoom(parcel->Content()->Need<UIList>("BaseNode/ReceivingList/List"), count, "a parcel");
    }
}

TEST(RoomForThings, InRewardsAndTheirTips) {
    // Each round takes the first one, two or five of these. The amounts differ in length, from 1
    // to 1200, so short and long counts stand side by side.
    const std::vector<Reward> all{{1100100, 25}, {1100301, 1200}, {12010011, 3}, {12040141, 1}, {12020031, 12}};
    for (size_t count : {1, 2, 5}) {
        UpgradeWorld world;
        // Iterators move by a signed distance, hence the cast of the unsigned count.
        const std::vector<Reward> some(all.begin(), all.begin() + static_cast<ptrdiff_t>(count));
        auto tasks = world.Open<DailyTasksWindow>(DailyTasksWindowParameter{});
        auto tip = tasks->Content()->Need<CommonRewardTip>("BaseNode/CompRewardTip");
        tip->SetPosition({300, 400});
        tip->Show(some);
        world.Pass(0.6);
        world.Save("Tip" + std::to_string(count));
        ExpectRoom(tip->Need<UIList>("ListReward"), count, "a tip");
        // Takes the tip away before the reward window comes up, so that it doesn't stand in the
        // next picture.
        tip->ImmediatelyHide();
        // No window record is passed here, so the grant has to manage with null. It runs detached,
        // and the five seconds let the window finish appearing.
        RewardHelper::OnRewarded(some, nullptr, "Test").Detach();
        world.Pass(5);
        world.Save("Rewards" + std::to_string(count));
    }
}

}  // namespace
}  // namespace Game
