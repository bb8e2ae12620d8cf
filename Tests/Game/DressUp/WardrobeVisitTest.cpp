// What else the wardrobe is good for.
#include <filesystem>

#include "Game/PhotoSharing/PhotoSharingHelper.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Photograph.h"

namespace Game {
namespace {

class WardrobeVisit : public testing::Test, protected GameWindows {};

TEST_F(WardrobeVisit, APhotoShowsHerAsTheFrameDid) {
    OffscreenDevice device(1920, 1080);
    Scene::Load("DressUp", false);
    TouchIn("DressUpWindow", "BottomLeft/BtnPhoto");
    Pass(1);
    Photograph("PhotoBefore");
    EXPECT_FALSE(Windows().IsShowingWindow("DressUpWindow")) << "only she is looked at";
    TouchIn("PhotoSharingWindow", "BtnPhoto");
    Pass(2);
    Photograph("PhotoAfter");
    EXPECT_TRUE(std::filesystem::exists(PhotoSharingHelper::PhotoPath()));
    TouchIn("PhotoSharingWindow", "BtnClose");
    Pass(1);
    EXPECT_TRUE(Windows().IsShowingWindow("DressUpWindow"));
    EXPECT_FALSE(std::filesystem::exists(PhotoSharingHelper::PhotoPath()));
}

}  // namespace
}  // namespace Game
