/*
 * Flies reward icons from one place to another and checks the callbacks, the number of icons in
 * the air and the values filled into an open config. Telling hooks four callbacks that write to
 * Story, so their order can be compared as one string. Time moves only through Pass, which lets a
 * test look in mid-flight.
 */
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Tests/Game/Common/CommonRewardUI/RewardWorld.h"

namespace Game {
namespace {

class IconFly : public RewardWorld {
protected:
    // Keeps the fields the caller has set and replaces the four callbacks.
    IconFlyConfig Telling(IconFlyConfig config = {}) {
        config.OnShowCallBack = [this] { Story += "show "; };
        config.EveryFlightEndCallBack = [this] { Story += "every "; };
        config.FirstFlightEndCallBack = [this] { Story += "first "; };
        config.LastFlightEndCallBack = [this] { Story += "last "; };
        return config;
    }
    // Icons in the air.
    int Count() {
        int count = 0;
        // Looks only at the direct children of Root and knows a flying copy by the CompRewardIcon
        // inside it.
        for (const auto& child : Root.Children())
            if (auto copy = child.As<UIComponent>()) count += copy->Find("CompRewardIcon") != nullptr;
        return count;
    }
    std::string Story;
};

TEST_F(IconFly, ArrivesOneAfterAnotherAndGivesTouchBack) {
    IconFlyHelper::PlayIconFlyingAnim(Vec2{100, 100}, Vec2{900, 500}, Telling({.IconData = Gem, .FlyCount = 3}));
    EXPECT_FALSE(UITouchController::IsEnabled());
    Pass(0.3);
    EXPECT_EQ(Count(), 3);
    EXPECT_EQ(Story, "show ");
    Pass(0.4);
    // Each landing reports "every" first; the first and the last landing then add their own word
    // after it.
    EXPECT_EQ(Story, "show every first every every last ");
    EXPECT_EQ(Count(), 0);
    EXPECT_TRUE(UITouchController::IsEnabled());
}

TEST_F(IconFly, LandsEvenWhenASceneChangeTookTheIcon) {
    // A FlyCount below one still makes one flight, so "every", "first" and "last" each come once.
    // Callers rely on the last callback to go on, even when the icon is removed on its way.
    IconFlyHelper::PlayIconFlyingAnim(Vec2{100, 100}, Vec2{900, 500}, Telling({.IconData = Gem, .FlyCount = -2}));
    Pass(0.1);
    Root.RemoveAll(true);
    Pass(0.5);
    EXPECT_EQ(Story, "show every first last ");
}

TEST_F(IconFly, FillsInWhatTheConfigLeavesOpen) {
    auto source = Show<CommonRewardIconItem>("ui://CommonResUIPackage/CompRewardIcon", {100, 200});
    source->SetData(Chocolate, 4).Detach();
    source->SetSize({150, 150});
    Handle<UILoader> target = new UILoader;
    Root.Add(target);
    target->SetPosition({1000, 600});
    target->SetSize({150, 150});
    target->SetScale(0.5f);

    IconFlyConfig config{.FlyCount = 25, .IsTweenToTargetSize = true};
    IconFlyHelper::OrganizeIconFlyConfig(source, target, config);
    // The asked 25 are cut to 10. The scale is the target's shown size over the source's: 150 *
    // 0.5 / 150 = 0.5.
    EXPECT_EQ(config.FlyCount, 10);
    EXPECT_EQ(config.SourcePos, (Vec2{100, 200}));
    EXPECT_EQ(config.TargetPos, (Vec2{1000, 600}));
    EXPECT_EQ(config.TweenToScale, 0.5f);
    ASSERT_TRUE(config.IconData.As<Reward>());
    EXPECT_EQ(config.IconData.As<Reward>()->Id, Chocolate);

    IconFlyConfig fixed{.SourcePos = Vec2{1, 2}, .TweenToScale = 1};
    IconFlyHelper::OrganizeIconFlyConfig(source, target, fixed);
    EXPECT_EQ(fixed.SourcePos, (Vec2{1, 2}));
    // At scale 1 the icon stays 150 wide over a target shown 75 wide, so it starts (150 - 75) / 2
    // = 37.5 further left and up. The SourcePos that was already set is kept.
    EXPECT_EQ(fixed.TargetPos, (Vec2{1000 - 37.5f, 600 - 37.5f})) << "centred on the target";
}

}  // namespace
}  // namespace Game
