/*
 * Checks which ids get a save path for their avatar, and that a captured picture can be loaded
 * until the captured ones are deleted.
 */
#include "Game/Common/Avatar/AvatarHelper.h"
#include "Game/Common/Avatar/CaptureAvatarController.h"
#include "Game/Common/Utilities/FileUtils.h"
#include "Tests/Game/SaveWorld.h"

namespace Game {
namespace {

class Avatar : public SaveWorld {};

TEST_F(Avatar, AForeignIdLeadsToNoOtherFile) {
    EXPECT_NE(AvatarHelper::GetAvatarSavePath("player-7_b"), "");
    // An empty path is the refusal. Separators and dots are turned away, and so is "Avatar_0",
    // although an underscore is accepted above.
    for (const char* id : {"", "../save", "a/b", "Avatar_0", "x.png"})
        EXPECT_EQ(AvatarHelper::GetAvatarSavePath(id), "") << id;
}

TEST_F(Avatar, APictureIsKeptUntilAnotherProgressComes) {
    Start();
    auto figure = SceneObject::Create("Figure");
    // Without the controller on the figure there is nothing to capture with, and the call says so
    // by false.
    EXPECT_FALSE(CaptureAvatarController::Capture(figure));
    figure->Add<CaptureAvatarController>();
    EXPECT_TRUE(CaptureAvatarController::Capture(figure));
    const std::string path = AvatarHelper::AvatarPath(AvatarHelper::SelfCustomAvatarSuffix);
    auto picture = AvatarHelper::LoadAvatar(path);
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->Size(), Vec2(AvatarHelper::CaptureAvatarSize, AvatarHelper::CaptureAvatarSize));
    AvatarHelper::DeleteAllCaptiveAvatarAssets();
    EXPECT_FALSE(AvatarHelper::LoadAvatar(path));
}

}  // namespace
}  // namespace Game
