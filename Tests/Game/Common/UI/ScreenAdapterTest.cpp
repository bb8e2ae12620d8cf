/*
 * Sets different screen sizes and checks the black bars at top and bottom and what follows from
 * them for canvases and cameras. The controller of the bars decides whether they are shown;
 * canvases grow their reference height by both bars and shrink their parts by the same amount.
 * Cameras get wider bounds instead, so that what lies behind the bars can be reached. Screen sizes
 * are set before the objects are made, or announced afterwards with ScreenChanged.
 */
#include "Game/Common/UI/ScreenAdapter.h"

#include "Engine/Stage/Scene.h"
#include "Engine/Stage/Stage.h"
#include "Tests/Game/SaveWorld.h"

namespace Game {
namespace {

class ScreenAdapterTest : public SaveWorld {
protected:
    ~ScreenAdapterTest() override { Stage::Clear(); }
    static Handle<CanvasRect> Part(const Handle<SceneObject>& parent, Vec2 anchorMin, Vec2 anchorMax) {
        auto rect = SceneObject::Create("Part", parent)->Add<CanvasRect>();
        rect->AnchorMin = anchorMin;
        rect->AnchorMax = anchorMax;
        // Size is counted from the anchors, so zero with anchors from {0, 0} to {1, 1} fills the
        // parent.
        rect->Size = {};
        return rect;
    }
};

TEST_F(ScreenAdapterTest, OnlyTallScreensHaveBars) {
    struct {
        Vec2 Screen;
        bool HasBars;
        int Height;
    } cases[] = {{{2048, 1536}, true, 300}, {{2200, 1536}, true, 300},  {{2560, 1600}, true, 150},
                 {{2500, 1536}, true, 150}, {{1920, 1080}, false, 150}, {{2400, 1080}, false, 150}};
    // The ratio of width to height decides: about 1.33 and 1.43 give 300, about 1.6 gives 150, and
    // from about 1.78 there are no bars. The height is 150 even then, so it must be read together
    // with HasBars.
    for (const auto& each : cases) {
        Phone.ScreenSize = each.Screen;
        EXPECT_EQ(ScreenAdapterUtil::IsActivateTopAndBottomBlackMask(), each.HasBars) << each.Screen.X;
        EXPECT_EQ(ScreenAdapterUtil::BlackMaskUnilateralHeight(), each.Height) << each.Screen.X;
    }
}

TEST_F(ScreenAdapterTest, CanvasesKeepTheirPartsBetweenTheBarsOfTheStart) {
    auto makeBars = [] {
        auto object = SceneObject::Create("Bars");
        // Kept inactive until canvas and bars are assigned, because the controller needs them once
        // it runs.
        object->SetActive(false);
        auto bars = object->Add<ScreenAdapterBlackMaskController>();
        bars->Canvas = object->Add<Canvas>();
        bars->Top = Part(object, {0, 1}, {1, 1});
        bars->Bottom = Part(object, {0, 0}, {1, 0});
        return bars;
    };
    auto makeCanvas = [] {
        auto canvas = SceneObject::Create("Hud")->Add<Canvas>();
        Part(canvas->Owner(), {0, 0}, {1, 1});
        canvas->GetObject().Add<ScreenAdapterCanvasController>();
        return canvas;
    };
    auto wide = makeBars();
    wide->CheckActivate();
    EXPECT_FALSE(wide->GetObject().IsActiveSelf());
    EXPECT_EQ(makeCanvas()->ReferenceSize.Y, 1536);
    wide->GetObject().Destroy();
    // Destroy does not take effect at once; the pass lets the old bars go before new ones are
    // made.
    Pass(0.02);

    Phone.ScreenSize = {2048, 1536};
    auto bars = makeBars();
    bars->CheckActivate();
    EXPECT_TRUE(bars->GetObject().IsActiveSelf());
    // One bar above and one below, 300 each, are added to the 1536 of the picture.
    EXPECT_EQ(bars->Canvas->ReferenceSize.Y, 1536 + 600);
    EXPECT_EQ(bars->Top->Size, (Vec2{400, 300}));
    auto hud = makeCanvas();
    EXPECT_EQ(hud->ReferenceSize.Y, 1536 + 600);
    EXPECT_EQ(hud->GetObject().Children()[0]->Get<CanvasRect>()->Size, (Vec2{0, -600}));

    auto again = makeBars();  // back at the start
    again->CheckActivate();
    // Bars from an earlier visit are still there, so the new ones switch themselves off and
    // Instance stays with the first.
    EXPECT_FALSE(again->GetObject().IsActiveSelf());
    EXPECT_EQ(ScreenAdapterBlackMaskController::Instance, bars);

    Phone.ScreenSize = {1920, 1080};  // the window was made wider
    // Bars and canvas follow the announcement by themselves, without another CheckActivate.
    Phone.ScreenChanged();
    EXPECT_FALSE(bars->GetObject().IsActiveSelf());
    EXPECT_EQ(hud->ReferenceSize.Y, 1536);
    EXPECT_EQ(hud->GetObject().Children()[0]->Get<CanvasRect>()->Size, (Vec2{0, 0}));
    Phone.ScreenSize = {1600, 1000};
    Phone.ScreenChanged();
    EXPECT_TRUE(bars->GetObject().IsActiveSelf());
    EXPECT_EQ(bars->Top->Size, (Vec2{400, 150}));
    EXPECT_EQ(hud->ReferenceSize.Y, 1536 + 300);
}

TEST_F(ScreenAdapterTest, ACameraSeesAndReachesWhatLiesBehindTheBars) {
    Phone.ScreenSize = {2048, 1536};
    auto object = SceneObject::Create("Camera");
    auto camera = object->Add<Camera>();
    auto rig = object->Add<CameraRig>();
    rig->Bounds = {-10, 10, 8, -8};
    EXPECT_FLOAT_EQ(object->Add<ScreenAdapterCameraController>()->OrthographicSizeOffset(), 3);

    auto correction = object->Add<ScreenAdapterBoundariesCorrection>();
    Pass(0.02);
    // Merely adding the component changes nothing; Initialize takes the present bounds as the ones
    // to start from.
    EXPECT_EQ(rig->Bounds.Top, 8) << "it has not been told the bounds yet";
    correction->Initialize();
    for (float halfHeight : {5.0f, 10.0f}) {
        camera->HalfHeight = halfHeight;
        Pass(0.02);
        // The share of one bar in the full height of 2136, applied to what the camera sees: half
        // height 5 gives 10 * 300 / 2136, about 1.4, so the top moves from 8 to 9.4. Half height
        // 10 gives 10.8, again counted from 8 and not from 9.4.
        float behindBar = 2 * halfHeight * 300 / (2 * 300 + 1536);
        EXPECT_NEAR(rig->Bounds.Top, 8 + behindBar, 0.01f);
        EXPECT_NEAR(rig->Bounds.Bottom, -8 - behindBar, 0.01f);
    }
    camera->HalfHeight = 6;
    object->Add<CameraAdapter>();
    // 0.75 * 6 * 2 makes 9, and it is set as soon as the component is added, with no frame in
    // between.
    EXPECT_FLOAT_EQ(camera->HalfHeight, 1536 / 2048.0f * 6 * 2);
}

}  // namespace
}  // namespace Game
