/*
 * Checks how one reward icon turns an id and an amount into a picture, a count and a time limit.
 * The fixture gives the icon a separate text for the count, and three small readers turn what is
 * visible into strings, with "-" for a hidden count or time. The tests feed in rewards, let time
 * pass and compare those strings.
 */
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"

#include "Tests/Game/Common/CommonRewardUI/RewardWorld.h"

namespace Game {
namespace {

class RewardIcon : public RewardWorld {
protected:
    RewardIcon() {
        Icon = Show<CommonRewardIconItem>("ui://CommonResUIPackage/CompRewardIcon");
        Amount = new UIText;
        Root.Add(Amount);
        Icon->InitUI(Amount);
    }
    // Drops the first 31 characters of the picture's address and keeps its name. A visible loader
    // must have an address at least that long, or substr throws.
    std::string Picture() { return Icon->LoaderIcon()->IsVisible() ? Icon->LoaderIcon()->Icon().substr(31) : ""; }
    std::string Count() { return Amount->IsVisible() ? Amount->Text() : "-"; }
    std::string Time() {
        return Icon->CompTimeLimit()->IsVisible() ? Icon->CompTimeLimit()->Need("TextTimeLimit")->Text() : "-";
    }
    Handle<CommonRewardIconItem> Icon;
    Handle<UIText> Amount;
};

TEST_F(RewardIcon, ShowsEachKindInItsWay) {
    struct Case {
        CommonRewardIconData Data;
        const char *Picture, *Count, *Time;
    };
    // A duration is multiplied by the amount: CakeHour lasts 30 minutes, so 3 of them read
    // "1h,30m", under the picture of the Cake it stands for. An amount of -1 leaves the count
    // visible but empty, and the unknown id 77 hides everything.
    for (const Case& c : std::initializer_list<Case>{{{Chocolate, 3}, "12010011", "x3", "-"},
                                                     {{Chocolate, 3, "free"}, "12010011", "free", "-"},
                                                     {{Chocolate, -1}, "12010011", "", "-"},
                                                     {{Hearts, 2}, "12040141_1", "-", "1h"},
                                                     {{Hearts, 2, "", true}, "12040141_1", "x1", "1h"},
                                                     {{CakeHour, 3}, "12010021", "-", "1h,30m"},
                                                     {{77, 3}, "", "-", "-"}}) {
        SCOPED_TRACE(c.Data.Id);
        Icon->SetData(c.Data).Detach();
        EXPECT_EQ(Picture(), c.Picture);
        EXPECT_EQ(Count(), c.Count);
        EXPECT_EQ(Time(), c.Time);
    }
}

TEST_F(RewardIcon, TellsTimeInTwoUnits) {
    // Units of zero are skipped and a third unit is dropped: 1441 minutes are a day and a minute,
    // while 2941 are 2 days, 1 hour and 1 minute and lose the minute.
    for (auto [minutes, text] : std::initializer_list<std::pair<int, const char*>>{
             {0, ""}, {59, "59m"}, {90, "1h,30m"}, {1440, "1d"}, {1441, "1d,1m"}, {1500, "1d,1h"}, {2941, "2d,1h"}})
        EXPECT_EQ(CommonRewardIconItem::GetTimeText(minutes), text);
}

TEST_F(RewardIcon, CountsToANewAmount) {
    Icon->SetData(Chocolate, 10).Detach();
    Icon->ChangeAmount(20, 1);
    Pass(0.5);
    EXPECT_NEAR(std::stoi(Count().substr(1)), 15, 1);
    // Starts while the first count is still halfway. The reward holds 40 at once; only the text
    // takes the second to get there.
    Icon->ChangeAmount(40, 1, "<{0}>");
    EXPECT_EQ(Icon->Reward().Amount, 40);
    Pass(1.1);
    EXPECT_EQ(Count(), "<x40>");
    Icon->ChangeAmount(5);
    EXPECT_EQ(Count(), "x5");
}

}  // namespace
}  // namespace Game
