// Every scene in every shape that a screen may have, and the window resized from one to the next while it plays: the
// bars, without their cloth, are black, and the picture reaches all other edges.
#include "Engine/Toolkit/UICapture.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Common/UI/ScreenAdapter.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// In pixels, and the same for each shape, so that a width alone says which one is meant: 270 *
// 19.5 / 9 = 585.
constexpr int Height = 270;
constexpr int Widths[] = {360, 432, 480, 585, 630};  // 4:3, 16:10, 16:9, 19.5:9, 21:9

// The parameter is the name of a scene here, and the name of a window in Shades, which inherits
// the drawing and the checks.
class Edges : public GameWindows, public testing::TestWithParam<const char*> {
protected:
    // Leaves 1920 x 1080 behind, whatever width the test stopped at.
    ~Edges() override { Shape(1920, 1080); }

    void Shape(int width, int height) { ShowOn({static_cast<float>(width), static_cast<float>(height)}); }
    // The same moment; only what nothing covers has the colour.
    static Image Draw(Color uncovered) {
        // The backgrounds are kept and put back after the frame, so that a second call starts from
        // the same cameras.
        std::vector<std::pair<Handle<Camera>, Color>> before;
        for (const Handle<Camera>& camera : Camera::AllActive()) before.emplace_back(camera, camera->Background);
        for (const Handle<Camera>& camera : Camera::AllActive())
            if (camera->Background.A > 0) camera->Background = uncovered;
        Renderer::Clear(uncovered);
        Frame::SetDrawing(true);
        // A frame without time: nothing moves between two calls, so a difference between their
        // pictures comes from the uncovered colour.
        Frame::Step(0);
        Frame::SetDrawing(false);
        for (auto& [camera, color] : before) camera->Background = color;
        return Renderer::ReadWindow();
    }
    // Draws the same moment over magenta and over green, which differ in all three channels. A
    // pixel that the picture covers is the same in both; one that shows the background is not. A
    // difference of up to 8 is let through.
    void ExpectCoveredEdges(int width) {
        OffscreenDevice device(width, Height);
        Image one = Draw({1, 0, 1, 1}), other = Draw({0, 1, 0, 1});
        OffscreenDevice::Save(one, std::string("Edges_") + GetParam() + "_" + std::to_string(width));
        // The part of the height that one bar takes, with 1536 units of picture between the two. A
        // shown height of 128 would give 128 / 1792, and so a bar of 19 of the 270 rows.
        float share = ScreenAdapterUtil::ShownHeight() / (1536 + 2 * ScreenAdapterUtil::ShownHeight());
        int bar = static_cast<int>(std::lround(share * Height)), bare = 0, bright = 0;
        auto look = [&](int x, int y) {
            // One row at the inner edge of each bar is left out, because rounding may put it on
            // either side. With a bar of 19, rows 0 to 17 and 252 to 269 count.
            bool isInBar = y < bar - 1 || y > Height - bar;
            for (int c = 0; c < 3; ++c) {
                bare += std::abs(one.At(x, y)[c] - other.At(x, y)[c]) > 8;
                bright += isInBar && one.At(x, y)[c] > 0;
            }
        };
        // The outermost rows and those on both sides of each bar's inner edge. Without bars two of
        // them, -2 and 271, lie outside the image, which the check below drops.
        for (int x = 0; x < width; ++x)
            for (int y : {0, bar - 2, bar + 1, Height - bar - 2, Height - bar + 1, Height - 1})
                if (y >= 0 && y < Height) look(x, y);
        for (int y = 0; y < Height; ++y)
            for (int x : {0, width - 1}) look(x, y);
        EXPECT_EQ(bare, 0) << width << " x " << Height << ": the picture doesn't reach the edges";
        EXPECT_EQ(bright, 0) << width << " x " << Height << ": something lies over the bars";
    }
};

TEST_P(Edges, AreReachedInEveryShape) {
    // The restaurant is entered with a level id, where the other scenes need no more than their
    // name.
    if (GetParam() == std::string("GameScene"))
        Enter(21001001);
    else
        Scene::Load(GetParam(), false);
    Pass(3);
    // The cloth would count as something bright over the bars.
    UIRoot::Get().SetBarLook(nullptr);
    // The scene is not loaded again between widths, so each step is a resize of a running scene.
    for (int width : Widths) {
        Shape(width, Height);
        ExpectCoveredEdges(width);
    }
}
INSTANTIATE_TEST_SUITE_P(Scenes, Edges,
                         testing::Values("GameStart", "Loading", "MainTown", "WorldMap", "GameScene", "Home",
                                         "DressUp"),
                         [](const auto& info) { return std::string(info.param); });

class Shades : public Edges {};

TEST_P(Shades, ReachTheEdgesAndNotTheBars) {
    Scene::Load("MainTown", false);
    Pass(3);
    // Takes away what the town opened by itself, so that the capture below holds the window under
    // test.
    Windows().DestroyAllWindows();
    Windows().Open(GetParam(), {}).Detach();
    Pass(2);
    ASSERT_TRUE(Windows().IsShowingWindow(GetParam()));
    for (int width : Widths) {
        Shape(width, Height);
        ExpectCoveredEdges(width);
        OffscreenDevice device(width, Height);
        // The interface without the scene behind it. In the full picture the town could fill an
        // edge that the window's shade leaves open; here such a pixel has an alpha below 60 and is
        // counted.
        Image windows = CaptureImage(Root, 0.1f);
        int clear = 0;
        for (int x = 0; x < windows.Width; ++x)
            for (int y : {0, windows.Height - 1}) clear += windows.At(x, y)[3] < 60;
        for (int y = 0; y < windows.Height; ++y)
            for (int x : {0, windows.Width - 1}) clear += windows.At(x, y)[3] < 60;
        EXPECT_EQ(clear, 0) << width << " x " << Height;
    }
}
INSTANTIATE_TEST_SUITE_P(Windows, Shades,
                         testing::Values("LevelSelectWindow", "FullEnergyWindow", "AlbumWindow", "SettingWindow",
                                         "LanguageWindow", "PetHomeWindow", "ShopWindow", "WorkTableUpgradeWindow",
                                         "DailyTasksWindow", "CommunityWindow", "ChangeAvatarWindow",
                                         "BattlePassMainWindow", "DailyRewardsWindow"),
                         [](const auto& info) { return std::string(info.param); });

}  // namespace
}  // namespace Game
