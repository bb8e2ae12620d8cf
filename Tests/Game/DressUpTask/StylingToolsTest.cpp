// What developers have to make styling clients and tune their audience.
#include "Engine/Toolkit/UIInput.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/Avatar/AvatarHelper.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/Wardrobe/DressUpWindow.h"
#include "Game/DressUpTask/Developers/DressUpDebugPanel.h"
#include "Game/DressUpTask/Developers/DressUpTaskLikesDebugWindow.h"
#include "Game/DressUpTask/DressUpTaskConfig.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// The setting is there before a test opens its window and is forgotten afterwards, so that it
// doesn't leak into other tests of the same run.
class StylingTools : public testing::Test, public GameWindows {
protected:
    StylingTools() { Settings::Set("StylingTools", "1"); }
    ~StylingTools() override { Settings::Forget("StylingTools"); }
};

TEST_F(StylingTools, TheAudienceIsTunedAsAWholeOrNotAtAll) {
    // A reference to the table in use, so the checks below see what was really saved and not a
    // copy from before.
    auto& settings = Config<DressUpTaskCustomizeConfig>();
    const int before = settings.LikesBubbleMaxAmount;
    auto body = Open<DressUpTaskLikesDebugWindow>()->Content()->Need<UIComponent>("Body");
    Pass(1);
    auto first = body->Need<UIList>("ListLikes")->ChildAt(0).As<UIComponent>();
    // This 0 is a valid entry. It is held back just because the other field can't be read as a
    // number.
    body->Need("InputBubbleMaxAmount")->SetText("0");
    first->Need("InputFlyTime")->SetText("soon");
    Tap(body->Need("BtnSave"));
    // The window reports "data error", and the field at fault has its text replaced by "error".
    EXPECT_EQ(body->Need("TextResult")->Text(), "数据错误");
    EXPECT_EQ(first->Need("InputFlyTime")->Text(), "错误");
    EXPECT_EQ(settings.LikesBubbleMaxAmount, before);
    Save("Styling_Tools_Likes");

    // Only the broken field is mended. The 0 is still in the other one, so this save stores both.
    // The message now says "saved".
    first->Need("InputFlyTime")->SetText("2.5");
    Tap(body->Need("BtnSave"));
    EXPECT_EQ(body->Need("TextResult")->Text(), "保存成功");
    EXPECT_EQ(settings.LikesBubbleMaxAmount, 0);
    EXPECT_EQ(settings.LikesEntries.front().FlyTime, 2.5f);
}

TEST_F(StylingTools, ALookIsSavedWithItsPictureAndWornAgain) {
    Scene::Load("DressUp", false);
    Pass(5);
    auto wardrobe = Windows().FindUIView<DressUpWindow>();
    ASSERT_TRUE(wardrobe);
    auto panel = wardrobe->Content()->Need<DressUpDebugPanel>("DressUpDebugPanel")->Need<UIComponent>("PanelBase");
    // Kept from before the save, because the messages and the path of the picture are checked
    // against it.
    const std::string id = panel->Need("InputCurrentNpcId")->Text();
    panel->Need("InputCurrentNpcName")->SetText("");
    Tap(panel->Need("BtnSaveCurrentNpcData"));
    // Says that saving failed because the data can't be used, and asks for an NpcName.
    EXPECT_EQ(panel->Need("TextCurrentResult")->Text(), "保存失败，数据不可用！请输入NpcName。");

    panel->Need("InputCurrentNpcName")->SetText("Mia");
    Tap(panel->Need("BtnSaveCurrentNpcData"));
    Pass(1);
    Save("Styling_Tools_Looks");
    // Just the beginning is compared, "saved". The line below shows that the new client can be
    // looked up under the old id, and after it that a picture was stored for that id.
    EXPECT_TRUE(panel->Need("TextCurrentResult")->Text().starts_with("保存成功"));
    EXPECT_EQ(panel->Need("TextConfigResult")->Text(), "查询成功 NpcId = " + id + ", NpcName = Mia");
    EXPECT_TRUE(AvatarHelper::LoadAvatar(AvatarHelper::AvatarPath(id)));

    // A copy of what she wears, taken before another client's look is loaded over it.
    const auto worn = wardrobe->Character()->InUseClothingItems();
    Tap(panel->Need("BtnFirstNpcData"));
    Tap(panel->Need("BtnLoadNpcData"));
    Pass(1);
    EXPECT_NE(panel->Need("InputCurrentNpcName")->Text(), "Mia");
    // Brings back the clothes from before the loading. The test compares how many there are, not
    // which.
    Tap(panel->Need("BtnUseTempClothing"));
    Pass(1);
    EXPECT_EQ(wardrobe->Character()->InUseClothingItems().size(), worn.size());

    // One below the lowest id that is allowed. The answer refuses it and names the range, 59001 to
    // 59999.
    panel->Need("InputConfigNpcId")->SetText("59000");
    Tap(panel->Need("BtnCleanNpcData"));
    EXPECT_EQ(panel->Need("TextConfigResult")->Text(),
              "清除失败 NpcId [59000] 不符合要求 请输入59001~ 59999之间的Id。");
}

}  // namespace
}  // namespace Game
