/*
 * Checks the small bubble that lists rewards next to a button. It can be filled first and shown
 * later, or both in one call, with fixed or ranged amounts. A shown tip hides by itself after a
 * while, when another tip opens or when a message asks for it.
 */
#include "Game/Common/RewardTips/CommonRewardTip.h"

#include "Engine/Toolkit/UIList.h"
#include "Game/Common/CommonRewardUI/RewardMessages.h"
#include "Tests/Game/Common/CommonRewardUI/RewardWorld.h"

namespace Game {
namespace {

class RewardTip : public RewardWorld {
protected:
    Handle<CommonRewardTip> Make(Vec2 place = {900, 500}) {
        return Show<CommonRewardTip>("ui://CommonResUIPackage/CompRewardTip", place);
    }
    // Joins the amount texts in list order, each followed by a space, to match what Gold returns.
    static std::string Amounts(const Handle<CommonRewardTip>& tip) {
        std::string texts;
        for (const auto& item : tip->Need<UIList>("ListReward")->Children())
            texts += item.As<UIComponent>()->Need("TextNum")->Text() + " ";
        return texts;
    }
    static std::string Gold(const std::string& amount) { return "[color=#f6fd74,#ffd922]" + amount + "[/color] "; }
};

TEST_F(RewardTip, IsAsWideAsItsRewards) {
    auto tip = Make();
    tip->SetCellSpacing(10);
    tip->Initialized({{Gem, 20}, {Coin, 500}, {Chocolate, 3}});
    EXPECT_FALSE(tip->IsVisible());
    // Three cells of 160 and 90 for the rest make 570. The spacing is set before the tip is
    // filled.
    EXPECT_EQ(tip->Width(), 3 * 160 + 90);
    tip->Show();
    Pass(0.5);
    Save("RewardTip");
    EXPECT_TRUE(tip->IsVisible());
    EXPECT_EQ(Amounts(tip), Gold("x20") + Gold("x500") + Gold("x3"));

    tip->Show(std::vector<RangedReward>{{Chocolate, 5, 5}, {Cake, 5, 8}});
    // A range with equal ends is written like a fixed amount, x5; only a real range becomes 5~8.
    EXPECT_EQ(Amounts(tip), Gold("x5") + Gold("5~8"));
    tip->Hide(false);
    // An empty list must not open an empty bubble.
    tip->Show(std::vector<Reward>());
    EXPECT_TRUE(tip->IsHide());
}

TEST_F(RewardTip, HidesWhenItsTimeIsOver) {
    auto tip = Make();
    tip->Show(Gem, 5);
    Pass(2);
    tip->Show();  // gives it no more time
    // 2.8 seconds after the first call the tip is still there, and at 3.3 it is gone. A restart by
    // the second call would have kept it until about 5.
    Pass(0.8);
    EXPECT_TRUE(tip->IsShow());
    Pass(0.5);
    EXPECT_TRUE(tip->IsHide());
    EXPECT_FALSE(tip->IsVisible());

    tip->Show();
    Pass(2);
    tip->ImmediatelyHide();
    tip->Show(false);  // but a new one does
    // Shown without animation, the tip has its full size at once.
    EXPECT_EQ(tip->Scale(), (Vec2{1, 1}));
    Pass(2);
    EXPECT_TRUE(tip->IsShow());
    tip->Dispose();
    // The tip is disposed while its time is still running, and the timer must not touch it
    // afterwards.
    Pass(2);
}

TEST_F(RewardTip, OnlyOneShowsAtATime) {
    auto first = Make(), second = Make({1800, 500});
    first->Show(Gem);
    second->Show(Gem);
    EXPECT_TRUE(first->IsHide());
    EXPECT_TRUE(second->IsShow());
    Messages().DispatchMessage(MessageKey::CommonRewardTip_Hide);
    EXPECT_TRUE(second->IsHide());
    // IsHide is true as soon as hiding starts; the objects get half a second to disappear.
    Pass(0.5);
    EXPECT_FALSE(first->IsVisible() || second->IsVisible());
}

}  // namespace
}  // namespace Game
