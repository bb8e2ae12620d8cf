/*
 * Checks the window that explains a reward item, using two config rows and the English texts that
 * the fixture loads. Each test opens the window from a parameter record, lets a second pass, reads
 * the panel or goes straight to its button, and taps it. The handle returned on opening turns
 * false once the window is gone, and that is how closing is checked.
 */
#include "Game/Common/Prop/PropsIntroduceWindow.h"

#include "Tests/Game/Common/CommonRewardUI/RewardWorld.h"

namespace Game {
namespace {

class PropsIntroduce : public RewardWorld {
protected:
    PropsIntroduce() {
        AddContent("PropsIntroduceWindowPackage");
        Use<ConsumablesConfig>(R"(
            12010011 CHOCOLATE CHOCOLATE_DES Effect=RecoverCustomer Type=ShortcutTool Lv=1 EffectParam=100
            12040141 HEARTS HEARTS_DES Effect=InfiniteEnergy Type=TimeEffect DurationTime=600)");
        Localization::LoadTexts("English", R"(
            CHOCOLATE "Chocolate"
            CHOCOLATE_DES "Makes a hungry customer patient again."
            HEARTS "Endless hearts"
            HEARTS_DES "Play as often as you like for {0}."
            TIME_TIPS_HOUR "{0}h")");
    }
};

TEST_F(PropsIntroduce, TellsWhatAnItemIsFor) {
    struct Case {
        Reward Item;
        const char *Title, *Text, *Count;
    };
    // The hearts tell a duration in place of a count: 3 times 600 minutes is 30 hours, written as
    // 1d6h. Their TextCount has to be hidden, which the loop below reads as an empty text.
    for (const Case& c :
         std::initializer_list<Case>{{{Chocolate, 5}, "Chocolate", "Makes a hungry customer patient again.", "x5"},
                                     {{Hearts, 3}, "Endless hearts", "Play as often as you like for 1d6h.", ""}}) {
        auto window = Open<PropsIntroduceWindow>(PropsIntroduceWindowParamter{c.Item});
        Pass(1);
        Save(std::string("Introduce") + std::to_string(c.Item.Id));
        auto panel = window->Content()->Need<UIComponent>("CompBase");
        EXPECT_EQ(panel->Need("TextTitle")->Text(), c.Title);
        EXPECT_EQ(panel->Need("TextIntroduce")->Text(), c.Text);
        EXPECT_EQ(panel->Need("TextCount")->IsVisible() ? panel->Need("TextCount")->Text() : "", c.Count);
        Tap(panel->Need("BtnOK"));
        Pass(1);
        EXPECT_FALSE(window);
    }
}

TEST_F(PropsIntroduce, CanBeClosedWithoutAnItem) {
    // The first record is empty and the second names id 77, which neither config row has. Both
    // must still give a window whose button works.
    for (PropsIntroduceWindowParamter record : {PropsIntroduceWindowParamter(), {{77, 1}}}) {
        auto window = Open<PropsIntroduceWindow>(record);
        Pass(1);
        Tap(window->Content()->Need("CompBase/BtnOK"));
        Pass(1);
        EXPECT_FALSE(window);
    }
}

}  // namespace
}  // namespace Game
