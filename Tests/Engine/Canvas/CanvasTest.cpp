/*
 * Checks how canvas rectangles find their place on the screen, how layouts, groups, buttons,
 * sliders and texts behave, and what is drawn in the end. A test describes its objects in template
 * text, Show puts them on the stage and steps one frame, and the test then compares places,
 * clicks, vertices or pixels. Screen size, touches and finger settings are shared state, so the
 * fixture sets up a screen and a camera before each test and resets what was changed after it. The
 * text tests add a font to the same fixture.
 */
#include <gtest/gtest.h>

#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/CanvasButton.h"
#include "Engine/Canvas/CanvasImage.h"
#include "Engine/Canvas/CanvasText.h"
#include "Engine/Core/Frame.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/Input.h"
#include "Engine/Stage/Finger.h"
#include "Engine/Stage/SpriteRenderer.h"
#include "Engine/Stage/Stage.h"
#include "Engine/Stage/Template.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"

namespace Engine {
namespace {

// A screen of 2000 x 1000 pixels that shows 20 x 10 units of the world. A screen canvas is 3072 x 1536 units there.
class CanvasTest : public testing::Test {
protected:
    CanvasTest() {
        // One world unit is 100 pixels here. With the camera at 50,20 the picture spans 40 to 60
        // across and 15 to 25 upwards, so a place that ignores the camera is noticed.
        Device::Current().ScreenSize = {2000, 1000};
        camera = SceneObject::Create("Eye")->Add<Camera>();
        camera->GetObject().SetPosition({50, 20});
    }
    ~CanvasTest() override {
        // A touch or a blocking function left behind here would reach the next test.
        RawInput::OfFrame().Clear();
        Fingers::SetOverUI({});
        Fingers::SetSceneInput(true);
        Stage::Clear();
        Device::Current().ScreenSize = {3326, 1536};
    }

    // Objects of a template below a new canvas on the screen.
    Handle<SceneObject> Show(const std::string& lines) {
        // The lines must be indented by at least four spaces to become children of Hud.
        auto content = Template::Read("object Hud\n    Canvas SortingLayer=OvUILayer\n" + lines, "Test");
        EXPECT_TRUE(content->Errors().empty());
        auto hud = content->Instantiate();
        Frame::Step(0.02);
        return hud;
    }
    static Vec2 Pixel(const SceneObject& object) { return Camera::Main()->ToScreen(object.Position().XY()); }
    static void Tap(Vec2 pixel) {
        // The finger goes down and up within one frame. The touches are cleared before the second
        // frame, or the same tap would be seen twice.
        RawInput::OfFrame().Touches = {{0, TouchPhase::Down, pixel, 0}, {0, TouchPhase::Up, pixel, 0}};
        Frame::Step(0.02);
        RawInput::OfFrame().Clear();
        Frame::Step(0.02);
    }
    static void ExpectNear(Vec2 a, Vec2 b, float tolerance = 0.05f) {
        EXPECT_NEAR(a.X, b.X, tolerance);
        EXPECT_NEAR(a.Y, b.Y, tolerance);
    }
    Handle<Camera> camera;
};

TEST_F(CanvasTest, AScreenCanvasFillsThePictureOfItsCamera) {
    auto hud = Show(
        "    object Coins\n"
        "        CanvasRect AnchorMin=1,1 AnchorMax=1,1 Pivot=1,1 Position=-96,-96 Size=300,90\n");
    EXPECT_FLOAT_EQ(hud->Get<Canvas>()->ScaleFactor(), 1000 / 1536.0f);
    EXPECT_FLOAT_EQ(hud->Get<CanvasRect>()->Width(), 3072);
    auto coins = hud->Find("Coins");
    // 96 canvas units are 96 * 1000 / 1536 = 62.5 pixels, counted from the upper right corner,
    // with pixel rows running downwards. In the world that is 0.625 units left of the edge at 60.
    ExpectNear(Pixel(*coins), {2000 - 62.5f, 62.5f});
    Rect box = coins->Get<CanvasRect>()->WorldBox();
    EXPECT_NEAR(box.Right(), 60 - 0.625f, 0.001f);
    EXPECT_NEAR(box.Width, 300 / 153.6f, 0.001f);

    // A tablet sees more height, and a camera that moves and zooms changes nothing on the screen.
    Device::Current().ScreenSize = {1024, 768};
    camera->GetObject().SetPosition({-5, 3});
    camera->HalfHeight = 2;
    Frame::Step(0.02);
    // The scale follows the height: 768 / 1536 = 0.5 turns 96 units into 48 pixels.
    ExpectNear(Pixel(*coins), {1024 - 48, 48});
    EXPECT_FLOAT_EQ(hud->Get<CanvasRect>()->Height(), 1536);
}

TEST_F(CanvasTest, PartsStretchBetweenTheirAnchors) {
    auto hud = Show(
        "    object Bar position=0,-100\n"
        "        CanvasRect AnchorMin=0,1 AnchorMax=1,1 Size=-72,50\n"
        "        object Fill\n"
        "            CanvasRect AnchorMin=0,0 AnchorMax=0.25,1 Pivot=0,0.5 Size=0,0\n");
    auto bar = hud->Find("Bar")->Get<CanvasRect>();
    auto fill = hud->Find("Bar/Fill")->Get<CanvasRect>();
    // Along a stretched axis Size is added to the space between the anchors: 3072 - 72 = 3000.
    // Where the anchors meet it is the size itself, 50. The object's own position counts from the
    // anchor at the top, 768 above the middle.
    ExpectNear(bar->ActualSize(), {3000, 50});
    ExpectNear(bar->GetObject().LocalPosition().XY(), {0, 768 - 100});
    // A quarter of 3000, and as high as the bar because Size adds nothing. The pivot lies on the
    // left edge, 1500 from the bar's middle.
    ExpectNear(fill->ActualSize(), {750, 50});
    ExpectNear(fill->GetObject().LocalPosition().XY(), {-1500, 0});
    // The left edge moves in by 100 and the top by 10. The middle follows by half of each: 50 to
    // the right, and from 668 down to 663.
    bar->Inset(100, 0, 0, 10);
    Frame::Step(0.02);
    ExpectNear(bar->ActualSize(), {2900, 40});
    ExpectNear(bar->GetObject().LocalPosition().XY(), {50, 663});
}

TEST_F(CanvasTest, WhoeverMovesTheObjectMovesTheRectangle) {
    auto hud = Show(
        "    object Corner\n"
        "        CanvasRect AnchorMin=0,0 AnchorMax=0,0 Position=100,100\n"
        "    object Medium\n"
        "        CanvasRect AnchorMin=0,0 AnchorMax=1,1 Size=0,0\n");
    auto corner = hud->Find("Corner");
    corner->SetPosition(camera->GetObject().Position());  // into the middle of the picture
    Frame::Step(0.02);
    ExpectNear(Pixel(*corner), {1000, 500});
    // The rectangle takes over the place given to the object, counted from its anchor in the lower
    // left corner: half of 3072 and half of 1536.
    ExpectNear(corner->Get<CanvasRect>()->Position, {1536, 768});

    // Medium covers the whole canvas, so the same anchors and position mean the same pixel below
    // it.
    auto copy = corner->Clone(hud->Find("Medium"));
    ExpectNear(Pixel(*copy), {1000, 500});  // right after the call
    corner->SetParent(hud->Find("Medium"), KeepPlace::World);
    Frame::Step(0.02);
    ExpectNear(Pixel(*copy), {1000, 500});
    ExpectNear(Pixel(*corner), {1000, 500});
    // The height stays and with it the scale. Only the width grows, so a point tied to the middle
    // would move to 1500.
    Device::Current().ScreenSize = {3000, 1000};
    Frame::Step(0.02);
    ExpectNear(Pixel(*corner), {1000, 500});  // still tied to the lower left corner
}

TEST_F(CanvasTest, LayoutsSetOutTheirActiveChildren) {
    auto children =
        "        object A\n            CanvasRect Size=100,50\n"
        "        object Hidden active=no\n            CanvasRect Size=500,500\n"
        "        object B\n            CanvasRect Size=60,80 Pivot=0,0\n"
        "        object C\n            CanvasRect Size=40,50\n";
    struct Case {
        std::string Layout;
        Vec2 A, B, C, Size;
    };
    // Places count from the middle of Row, which spans -200 to 200. In the first case A takes the
    // left 100 units, B starts 10 further on at -90, and C's middle comes out at 0. B has its
    // pivot in the lower left corner, so its height is 200 - 80 = 120. Hidden takes no room.
    for (const Case& c : std::vector<Case>{
             {"Flow=Row Spacing=10,0", {-150, 175}, {-90, 120}, {0, 175}, {400, 400}},
             {"Flow=Row Spacing=10,0 Padding=5,6,7,8 FitsContent=yes", {-61, 16}, {-1, -39}, {89, 16}, {232, 94}},
             {"Flow=Column Spacing=0,10 Align=0.5,1", {0, -25}, {-50, -140}, {-30, -175}, {400, 400}},
             {"Flow=Grid CellSize=190,90 Spacing=20,10", {-105, 155}, {10, 110}, {-105, 55}, {400, 400}},
             {"Flow=Grid CellSize=90,90 Columns=1", {-155, 155}, {-200, 20}, {-155, -25}, {400, 400}}}) {
        SCOPED_TRACE(c.Layout);
        auto hud =
            Show("    object Row\n        CanvasRect Size=400,400\n        CanvasLayout " + c.Layout + "\n" + children);
        auto at = [&](const char* name) { return hud->Find(name)->LocalPosition().XY(); };
        ExpectNear(at("Row/A"), c.A);
        ExpectNear(at("Row/B"), c.B);
        ExpectNear(at("Row/C"), c.C);
        ExpectNear(hud->Find("Row")->Get<CanvasRect>()->ActualSize(), c.Size);
        hud->Find("Row/A")->SetActive(false);
        // Settles without a frame. B then moves up into the first cell.
        hud->Find("Row")->Get<CanvasLayout>()->SettleNow();
        if (c.Layout.starts_with("Flow=Grid CellSize=190")) ExpectNear(at("Row/B"), {-200, 110});
    }
}

TEST_F(CanvasTest, ButtonsHearFingersWhileTheyMay) {
    auto hud = Show(
        "    object Panel\n"
        "        CanvasGroup\n"
        "        CanvasRect Size=600,600\n"
        "        object Play\n"
        "            CanvasImage\n"
        "            CanvasButton\n"
        "            object Icon\n"
        "                CanvasImage\n"
        "    object Snow\n"
        "        CanvasRect AnchorMin=0,0 AnchorMax=1,1\n"
        "        CanvasImage\n");
    auto button = hud->Find("Panel/Play")->Get<CanvasButton>();
    auto group = hud->Find("Panel")->Get<CanvasGroup>();
    int clicks = 0, behind = 0;
    button->OnClick.Add(button.Life(), [&](const Value&) { ++clicks; });
    auto pan = SceneObject::Create("Pan");
    pan->SetPosition(camera->GetObject().Position());
    pan->Add<SpriteRenderer>();
    pan->Add<BoxCollider>()->Size = {4, 4};
    pan->Add<PointerTarget>()->Click.Add(pan.Life(), [&](const Pointer&) { ++behind; });

    Vec2 middle{1000, 500};
    Tap(middle);  // through the snow, which nobody can touch, and not to the pan
    EXPECT_EQ(clicks, 1);
    // The panel reaches 195 pixels each way, so this point is inside it but outside the button.
    // The panel itself holds nothing back, and the tap goes on to the pan, whose box reaches 200
    // pixels.
    Tap(middle + Vec2{100, 0});  // beside the button
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(behind, 1);

    struct Case {
        const char* Name;
        std::function<void(bool)> Set;
        int Behind;
    };
    // Behind tells whether the pan hears the tap instead. A button or group that is switched off
    // still holds the touch back, while a group that does not block lets it through. The last two
    // cases stop the finger for both.
    for (const Case& c :
         std::vector<Case>{{"button off", [&](bool on) { button->Interactable = on; }, 0},
                           {"group off", [&](bool on) { group->Interactable = on; }, 0},
                           {"group lets through", [&](bool on) { group->BlocksTouches = on; }, 1},
                           {"input off", [&](bool on) { Fingers::SetSceneInput(on); }, 0},
                           {"window above", [&](bool on) { Fingers::SetOverUI([on](Vec2) { return !on; }); }, 0}}) {
        SCOPED_TRACE(c.Name);
        clicks = behind = 0;
        c.Set(false);
        Frame::Step(0.02);
        Tap(middle);
        EXPECT_EQ(clicks, 0);
        EXPECT_EQ(behind, c.Behind);
        // Putting the setting back keeps the cases independent, and the second tap proves that the
        // button works again.
        c.Set(true);
        Frame::Step(0.02);
        Tap(middle);
        EXPECT_EQ(clicks, 1);
    }
    button->Click();
    EXPECT_EQ(clicks, 2);
}

TEST_F(CanvasTest, AGroupFadesWhatItHolds) {
    auto hud = Show(
        "    object Outer\n"
        "        CanvasGroup Alpha=0.5\n"
        "        object Inner\n"
        "            CanvasGroup Alpha=0.5\n"
        "            CanvasImage Tint=#ff0000\n");
    DrawList list;
    DrawSubtree(list, *hud, {});
    ASSERT_EQ(list.Vertices().size(), 4u);
    // Alphas multiply down the tree: 0.5 * 0.5 = 0.25.
    EXPECT_EQ(list.Vertices()[0].Tint, Color(1, 0, 0, 0.25f).Packed());
    hud->Find("Outer")->Get<CanvasGroup>()->Alpha = 0;
    Frame::Step(0.02);
    list.Clear();
    DrawSubtree(list, *hud, {});
    // An invisible group leaves no vertices at all, rather than four transparent ones.
    EXPECT_TRUE(list.Vertices().empty());
}

TEST_F(CanvasTest, ASliderKeepsItsValueInside) {
    auto hud = Show(
        "    object Slider\n"
        "        CanvasRect Size=200,20\n"
        "        CanvasSlider Value=0.5 Fill=./Fill Knob=./Knob\n"
        "        object Fill\n            CanvasRect AnchorMin=0,0 AnchorMax=1,1 Size=0,0\n"
        "        object Knob\n            CanvasRect\n");
    auto slider = hud->Find("Slider")->Get<CanvasSlider>();
    // The slider overrules the stretched anchors of Fill and gives it half of 200.
    EXPECT_FLOAT_EQ(slider->Fill->Width(), 100);
    slider->Value = 7;
    // The frame brings the value back to 1, and the knob stands at the right end, 100 from the
    // middle.
    Frame::Step(0.02);
    EXPECT_EQ(slider->Value, 1);
    ExpectNear(slider->Knob->GetObject().LocalPosition().XY(), {100, 0});
}

class CanvasTextTest : public CanvasTest {
protected:
    static void SetUpTestSuite() {
        // Done once for the suite. The font file has to be installed at this path.
        Font::Register("Noto", Font::Open("Noto", "/usr/share/fonts/truetype/noto/NotoSans-Regular.ttf"));
    }
};

TEST_F(CanvasTextTest, TheRectangleFollowsTheText) {
    auto hud = Show(
        "    object Row\n"
        "        CanvasLayout FitsContent=yes\n"
        "        object Count\n"
        "            CanvasText Text=12\n"
        "        object Icon\n"
        "            CanvasImage\n");
    auto text = hud->Find("Row/Count")->Get<CanvasText>();
    auto row = hud->Find("Row")->Get<CanvasRect>();
    text->Style.Sizing = TextSizing::Both;
    Canvas::Settle(*hud);
    float before = row->Width();
    // The 100 is the width of the icon, whose size is left at its default.
    EXPECT_NEAR(before, text->TextSize().X + 100, 0.01f);
    text->Text = "12345";
    row->GetObject().Get<CanvasLayout>()->SettleNow();
    EXPECT_NEAR(row->Width(), text->TextSize().X + 100, 0.01f);
    EXPECT_GT(row->Width(), before + 40);

    auto first = text->LetterBox(0), last = text->LetterBox(4);
    ASSERT_TRUE(first && last);
    EXPECT_GT(last->X, first->Right());
    EXPECT_TRUE(text->GetRect().Box().Overlaps(*first));
    // Five letters are numbered 0 to 4, and past them there is no box.
    EXPECT_FALSE(text->LetterBox(5));
}

TEST_F(CanvasTextTest, SpritesAndSizesStandInTheText) {
    auto hud = Show("    object Combo\n        CanvasText Markup=yes\n");
    auto text = hud->Find("Combo")->Get<CanvasText>();
    text->Style.SingleLine = true;
    text->Text = "a<b";
    float plain = text->TextSize().X;
    text->Text = "a<b<sprite=7>";
    text->Sprites = std::make_shared<SpriteAtlas>();
    auto seven = std::make_shared<Sprite>();
    seven->Picture = Texture::Solid();
    seven->Region = {0, 0, 30, 15};
    text->Sprites->Sprites["7"] = seven;
    text->Style.Size = 40;
    text->Text = "<size=20><sprite=7></size><sprite=7>";
    // A sprite is as high as the text and keeps its shape. 30 x 15 is twice as wide as high, so
    // size 20 gives 40 and size 40 gives 80.
    EXPECT_NEAR(text->TextSize().X, 40 + 80, 0.1f);
    EXPECT_GT(plain, 30);
    DrawList list;
    DrawSubtree(list, *hud, {});
    EXPECT_EQ(list.Vertices().size(), 8u);
}

TEST_F(CanvasTextTest, EffectsChangeLetters) {
    // Around a glyph that stands a quarter of the circle away.
    auto square = [](Vec2 middle) {
        return std::vector<Vertex>{{middle + Vec2{-5, 5}, {}},
                                   {middle + Vec2{5, 5}, {}},
                                   {middle + Vec2{5, -5}, {}},
                                   {middle + Vec2{-5, -5}, {}}};
    };
    CanvasArc& arc = *camera->GetObject().Add<CanvasArc>();
    // On a radius of 100 this x is a quarter turn. The middle goes to x = 100 * sin = 100 and y =
    // 30 + 100 * (cos - 1) = -70, and the corners turn about it: -5,5 becomes 5,5.
    auto far = square({100 * Pi / 2, 30});
    arc.Change(far, 0);
    ExpectNear((far[0].Position + far[2].Position) / 2, {100, -70});
    ExpectNear(far[0].Position, {105, -65});  // turned clockwise
    auto top = square({0, 30}), before = top;
    arc.Change(top, 0);
    for (size_t i = 0; i < 4; ++i) ExpectNear(top[i].Position, before[i].Position, 1e-3f);
    // With a radius of 0 there is no angle to work out, and the letters stay where they are.
    arc.Radius = 0;
    arc.Change(before, 0);
    ExpectNear(before[0].Position, {-5, 35});

    CanvasGradient& gradient = *camera->GetObject().Add<CanvasGradient>();
    uint32_t s = White.Packed(), e = Black.Packed();
    // One row for each way, in the order of the enum's values, so a new way needs a row here.
    // Corners run clockwise from the upper left: the first row goes from top to bottom, the second
    // from left to right.
    std::vector<std::vector<uint32_t>> expected{{s, s, e, e}, {s, e, e, s}, {s, e, s, e}, {e, s, e, s}};
    for (CanvasGradientWay way : EnumValues<CanvasGradientWay>()) {
        gradient.Way = way;
        // The same vertices go through each way in turn, so the tint has to be replaced and not
        // multiplied.
        gradient.Change(top, 0);
        for (size_t i = 0; i < 4; ++i) EXPECT_EQ(top[i].Tint, expected[static_cast<size_t>(way)][i]) << EnumName(way);
    }
}

TEST_F(CanvasTextTest, LooksAsItShould) {
    Device::Current().ScreenSize = {1000, 500};
    OffscreenDevice device(1000, 500);
    Image checks;
    checks.Width = checks.Height = 64;
    for (int i = 0; i < 64 * 64; ++i) {
        // i / 16 equals 4 * row + column / 16, and 4 * row is even, so only the column decides its
        // parity. i / 64 / 16 adds the row, which makes a board of 16-pixel squares.
        bool dark = (i / 16 + i / 64 / 16) % 2;
        for (int byte : {dark ? 200 : 255, dark ? 80 : 200, 60, 255})
            checks.Pixels.push_back(static_cast<uint8_t>(byte));
    }
    auto sprite = Sprite::Whole(Texture::From(checks));
    camera->Background = Color::Bytes(60, 110, 130);
    auto hud = Show(
        "    object Top\n"
        "        CanvasRect AnchorMin=0,1 AnchorMax=1,1 Pivot=0.5,1 Size=0,160\n"
        "        CanvasImage Tint=#00000080\n"
        "        object Title\n"
        "            CanvasRect Size=1200,160\n"
        "            CanvasText Text=\"Serve the guests\"\n"
        "            CanvasGradient From=#ffee66 To=#ff6600\n"
        "    object Arc position=0,300\n"
        "        CanvasRect Size=1600,160\n"
        "        CanvasText Text=\"Around the pot it goes\"\n"
        "        CanvasArc Radius=700\n"
        "    object Fills\n"
        "        CanvasRect AnchorMin=0,0 AnchorMax=1,0 Pivot=0.5,0 Size=0,500\n"
        "        CanvasLayout Flow=Grid CellSize=360,360 Spacing=40,40 Align=0.5,0.5\n"
        "        object A\n            CanvasImage\n"
        "        object B\n            CanvasImage FillWay=Horizontal FillAmount=0.7\n"
        "        object C\n            CanvasImage FillWay=Vertical FillAmount=0.3\n"
        "        object D\n            CanvasImage FillWay=Radial FillAmount=0.7\n"
        "        object E\n            CanvasImage FillWay=Radial FillAmount=0.2 FillFromEnd=yes\n"
        "        object F\n            CanvasImage Tint=#88ff88 FillWay=Radial FillAmount=0.4\n");
    for (const auto& image : hud->Find("Fills")->GetAllInChildren<CanvasImage>())
        if (image->Name() != "F") image->Sprite = sprite;
    for (const auto& text : hud->GetAllInChildren<CanvasText>()) {
        text->Style.Size = 110;
        text->Style.Align = TextAlign::Center;
        text->Style.VerticalAlign = TextVerticalAlign::Middle;
        text->Style.OutlineWidth = 6;
    }
    Frame::Step(0.02);
    Image seen = Renderer::ReadWindow();
    OffscreenDevice::Save(seen, "Canvas");
    // Offsets are pixels from the middle of a cell, which is 360 * 500 / 1536 = 117 pixels wide.
    // Red is 200 or 255 in the sprite and 60 in the background, so 150 tells them apart.
    auto at = [&](const char* name, Vec2 offset) {
        Vec2 pixel = Pixel(*hud->Find(name)) + offset;
        size_t i = (static_cast<size_t>(pixel.Y) * 1000 + static_cast<size_t>(pixel.X)) * 4;
        return seen.Pixels[i] > 150;  // red: the sprite and not the background
    };
    EXPECT_TRUE(at("Fills/A", {50, 50}) && at("Fills/A", {-50, -50}));
    // Filled from the left, 0.7 of the width ends about 23 pixels right of the middle, between the
    // two points.
    EXPECT_TRUE(at("Fills/B", {10, 0}));
    EXPECT_FALSE(at("Fills/B", {40, 0}));
    // Filled from the bottom, 0.3 of the height covers rows from about 23 to 58 below the middle.
    EXPECT_TRUE(at("Fills/C", {0, 40}));
    EXPECT_FALSE(at("Fills/C", {0, 10}));
    // The radial fill starts at the top and runs clockwise. 0.7 is 252 degrees: -20,40 lies at
    // about 207 and is covered, -20,-20 lies at 315 and is not.
    EXPECT_TRUE(at("Fills/D", {20, -20}) && at("Fills/D", {20, 20}) && at("Fills/D", {-20, 40}));
    EXPECT_FALSE(at("Fills/D", {-20, -20}));
    // From the other end it runs anticlockwise for 72 degrees, and this point lies about 27
    // degrees left of the top.
    EXPECT_TRUE(at("Fills/E", {-20, -40}));
    EXPECT_FALSE(at("Fills/E", {20, -20}));
}

}  // namespace
}  // namespace Engine
