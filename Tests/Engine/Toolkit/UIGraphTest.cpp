/*
 * Checks how a graph takes touches, masks its parent and shows scene objects, and how an image
 * fills. Where pixels matter, a test makes an offscreen device, builds components under the
 * fixture's root, captures one into an image and reads single points back. The holder tests
 * instead follow handles: content is replaced, detached or disposed of, a frame is stepped, and
 * each handle then tells whether its object still lives.
 */
#include "Engine/Toolkit/UIGraph.h"

#include "Engine/Stage/StageRenderer.h"
#include "Engine/Toolkit/UICapture.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIImage.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"
#include "Tests/Engine/Toolkit/UIStageTest.h"

namespace Engine {
namespace {

class UIGraphTest : public UIStageTest {
protected:
    static Color PixelAt(const Image& image, int x, int y) {
        const uint8_t* pixel = image.At(x, y);
        return Color::Bytes(pixel[0], pixel[1], pixel[2], pixel[3]);
    }
    UIGraph* graph = Make<UIGraph>(root, "Graph", {0, 0, 100, 100});
};

TEST_F(UIGraphTest, TakesTouchesInItsShapeAlsoWhenItCannotBeSeen) {
    auto hits = [&](Vec2 at) { return root.ObjectAt(at) == graph; };
    EXPECT_FALSE(hits({50, 50}));
    // Both fill and line are invisible enough to matter little here: the ellipse fills the 100x100
    // box, so (50, 50) hits, while the box corner at (5, 5) lies outside the curve and misses.
    graph->DrawEllipse(0, Black, Transparent);
    EXPECT_TRUE(hits({50, 50}));
    EXPECT_FALSE(hits({5, 5}));
    graph->DrawPolygon({{0, 0}, {100, 0}, {50, 40}, {0, 100}}, Transparent);
    EXPECT_TRUE(hits({20, 50}));
    EXPECT_FALSE(hits({60, 60}));
}

TEST_F(UIGraphTest, ReversedMasksCutHolesAndCapturesShowThem) {
    OffscreenDevice device(64, 64);
    auto* window = Make<UIComponent>(root, "Window", {0, 0, 100, 100});
    auto* cover = Make<UIGraph>(*window, "Cover", {0, 0, 100, 100});
    cover->DrawRect(0, Black, Color{1, 0, 0, 1});
    auto* hole = Make<UIGraph>(*window, "Hole", {0, 0, 100, 100});
    // The ellipse spans 10 to 40 and the rounded box 60 to 90 on both axes. Their middles, (25,
    // 25) and (75, 75), must come out empty, while (50, 50) lies in neither and stays red.
    hole->DrawParts({{.Shape = UIGraph::Part::Form::Ellipse, .Box = {10, 10, 30, 30}},
                     {.Box = {60, 60, 30, 30}, .Radii = {5, 5, 5, 5}}});
    window->SetMask(hole, true);
    Image picture = CaptureImage(*window);
    ASSERT_EQ(picture.Width, 100);
    EXPECT_EQ(PixelAt(picture, 50, 50), (Color{1, 0, 0, 1}));
    EXPECT_EQ(PixelAt(picture, 25, 25).A, 0);
    EXPECT_EQ(PixelAt(picture, 75, 75).A, 0);
    EXPECT_FALSE(window->HitTest({75, 75}));
    // The picture takes its size from the component, not from the 64x64 device.
    window->SetSize({50, 20});
    EXPECT_EQ(CaptureImage(*window).Height, 20);
    window->RemoveAll(true);
    EXPECT_EQ(CaptureImage(*window).Width, 1);
}

class RedSquare : public StageRenderer {
public:
    void Draw(DrawList& list, const Affine& place, Color) override {
        // The quad is centred on the object's origin, 0.1 to each side, which makes 20x20 pixels
        // at a hundred units.
        list.Quad(Texture::Solid().get(), nullptr, place, {-0.1f, -0.1f, 0.2f, 0.2f}, {0, 0, 1, 1}, Color{1, 0, 0, 1});
    }
    CLASS(RedSquare, StageRenderer)
};

TEST_F(UIGraphTest, SceneObjectsShowFromTheTopLeftUpwardsAtAHundredUnits) {
    OffscreenDevice device(64, 64);
    Handle<SceneObject> heroine = SceneObject::Create("Heroine");
    heroine->Add<RedSquare>();
    heroine->SetLocalPosition({0.5f, -0.3f});
    graph->SetContent(new UIHolder(heroine));
    Image picture = CaptureImage(*graph);
    ASSERT_EQ(picture.Width, 100);
    // Position (0.5, -0.3) lands at (50, 30), as up is positive in the scene. The square covers 20
    // to 40 downwards, so 45 is already empty.
    EXPECT_EQ(PixelAt(picture, 50, 30), (Color{1, 0, 0, 1}));
    EXPECT_EQ(PixelAt(picture, 50, 45).A, 0);
}

TEST_F(UIGraphTest, TheHolderDestroysWhatItOwnsAndGivesBackWhatIsDetached) {
    Handle<SceneObject> first = SceneObject::Create("First"), second = SceneObject::Create("Second"),
                        third = SceneObject::Create("Third");
    graph->SetContent(new UIHolder(first));
    graph->SetContent(new UIHolder(second));
    Frame::Step(0.01);
    EXPECT_FALSE(first);
    Handle<UIHolder> holder = graph->Content().As<UIHolder>();
    EXPECT_EQ(holder->Detach(), second);
    // Detach has handed second back to the test, and third stays the caller's, so disposing of the
    // graph may take neither with it.
    holder->SetTarget(third, UIHolder::Owner::Caller);
    graph->Dispose();
    Frame::Step(0.01);
    EXPECT_FALSE(holder);
    EXPECT_TRUE(second && third);
    EXPECT_FALSE(second->IsHosted() || third->IsHosted());
}

TEST_F(UIGraphTest, AnObjectThatArrivesTooLateIsDestroyed) {
    TaskSource<Handle<SceneObject>> answer;
    UIHolder::SetSource([&](std::string) { return answer.GetTask(); });
    auto put = UIHolder::Put("Effects/Steam", graph);
    Handle<SceneObject> steam = SceneObject::Create("Steam");
    // The graph must go while the answer is still pending; the object that then arrives has no
    // place left, and Put yields an empty handle.
    graph->Dispose();
    Frame::Step(0);
    answer.Set(steam);
    Frame::Step(0.01);
    EXPECT_TRUE(put.IsDone());
    EXPECT_FALSE(put.await_resume());
    EXPECT_FALSE(steam);
    // The source is set for the whole class and its lambda refers to the local answer, so it has
    // to be taken out before the test returns.
    UIHolder::SetSource({});
}

TEST_F(UIGraphTest, PicturesFillFromEitherSide) {
    OffscreenDevice device(64, 64);
    auto* image = Make<UIImage>(root, "Bar", {0, 0, 100, 100});
    image->SetTexture(Texture::From(Image::Blank(10, 10, White)));
    image->SetFillAmount(0.25f);
    struct Case {
        UIFillWay Way;
        bool FromEnd;
        Vec2 Filled, Empty;
    };
    // A quarter of 100 is 25: from the start 20 is filled and 30 empty, from the end 80 and 70.
    // The radial points lie about 18 degrees to either side of the top, so they tell clockwise
    // from counterclockwise.
    for (const Case& each : {Case{UIFillWay::Horizontal, false, {20, 50}, {30, 50}},
                             {UIFillWay::Horizontal, true, {80, 50}, {70, 50}},
                             {UIFillWay::Vertical, false, {50, 20}, {50, 30}},
                             {UIFillWay::Vertical, true, {50, 80}, {50, 70}},
                             {UIFillWay::Radial, false, {60, 20}, {40, 20}},
                             {UIFillWay::Radial, true, {40, 20}, {60, 20}}}) {
        image->SetFill(each.Way, each.FromEnd);
        Image picture = CaptureImage(*image);
        EXPECT_EQ(PixelAt(picture, int(each.Filled.X), int(each.Filled.Y)).A, 1) << int(each.Way) << each.FromEnd;
        EXPECT_EQ(PixelAt(picture, int(each.Empty.X), int(each.Empty.Y)).A, 0) << int(each.Way) << each.FromEnd;
    }
}

}  // namespace
}  // namespace Engine
