/*
 * Checks how an icon id leads to a package and how packages are loaded for the cells that show
 * them. The fixture fills small tables and puts a source in place of the real files, which notes
 * each address asked for and answers half a second later. Tests can thus compare the requests at
 * once and the result after a Pass.
 */
#include "Game/Common/IconLoad/IconLoadHelper.h"

#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/DressUp/Model/CustomizationColorConfig.h"
#include "Game/DressUp/Model/IconLoadPathConfig.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Tests/Game/Common/CommonRewardUI/RewardWorld.h"

namespace Game {
namespace {

class IconLoad : public RewardWorld {
protected:
    IconLoad() {
        Use<IconLoadPathConfig>(R"(
            1 PackageName=DressUp_Hats IconIds=13010001,13010002,14000009
            2 PackageName=AlbumTown IconIds=46000001
            3 PackageName=CommonResIconPackage IconIds=12010011)");
        Use<ClothingConfig>("13010001\n13010002");
        Use<CustomizationColorConfig>("15000001 IconId=14000009\n15000002");
        // Each file comes half a second later, and is none.
        UIPackage::SetSource({.Bytes = [this](std::string address) -> Task<std::string> {
                                  Asked += address + " ";
                                  co_await Seconds(0.5);
                                  co_return "";
                              },
                              .Picture = {}});
    }
    // The source holds a pointer to this fixture, so it has to be taken out before the fixture is
    // gone.
    ~IconLoad() override { UIPackage::SetSource({}); }
    std::string Asked;
};

TEST_F(IconLoad, KnowsWhereAnIconLies) {
    EXPECT_EQ(IconLoadHelper::QueryUrl(13010002), "ui://DressUp_Hats/icon_13010002");
    EXPECT_EQ(IconLoadHelper::QueryUrl(Gem), "");
    // The colour 15000001 has no row of its own; its IconId 14000009 is looked up instead and lies
    // in DressUp_Hats. 15000002 names no icon and gives an empty name.
    EXPECT_EQ(IconLoadHelper::QueryPackageName(15000001), "DressUp_Hats") << "a colour with another one's icon";
    EXPECT_EQ(IconLoadHelper::QueryPackageName(15000002), "");
    EXPECT_EQ(IconLoadHelper::GetPackagePath("Guild_1"), "UI/Extend/Guild/");
}

TEST_F(IconLoad, LoadsEachPackageOnceAndSideBySide) {
    // Five ids lead to two requests: both hats share a package, and neither Gem nor Chocolate asks
    // for a file. Both requests are noted before any time passes, so they wait side by side and
    // are done after 0.6 seconds, where one after the other would need a full second.
    Task<> loading = IconLoadHelper::LoadPackage(std::vector{13010001, 46000001, Gem, 13010002, Chocolate});
    EXPECT_EQ(Asked, "UI/DressUpIcon/DressUp_Hats_ui.bytes UI/Album/AlbumTown_ui.bytes ");
    EXPECT_FALSE(loading.IsDone());
    Pass(0.6);
    EXPECT_TRUE(loading.IsDone());
}

TEST_F(IconLoad, ACellShowsWhatWasSetLast) {
    auto icon = Show<CommonRewardIconItem>("ui://CommonResUIPackage/CompRewardIcon");
    // Detach lets the load run on without waiting. The hat's package needs half a second, while
    // the chocolate set after it shows at once; when the hat's load ends, it must not replace the
    // newer picture.
    icon->SetData(13010001).Detach();
    icon->SetData(Chocolate).Detach();
    std::string shown = icon->LoaderIcon()->Icon();
    EXPECT_EQ(shown, "ui://CommonResIconPackage/icon_12010011");
    Pass(0.6);
    EXPECT_EQ(icon->LoaderIcon()->Icon(), shown) << "the slower picture came too late";
}

}  // namespace
}  // namespace Game
