/*
 * Checks in which order and where a camera draws the objects of a stage, and how bounds, materials
 * and coordinates come out. Most tests use Shape, which writes its name into g_story instead of
 * drawing, so a drawing can be compared as a line of names. The fixture supplies the camera Eye, a
 * helper that places shapes, and Drawn, which empties the story, lets Eye draw and returns what
 * was written. The last tests use real sprites and look at vertices and rendered pixels.
 */
#include "Engine/Platform/Device.h"
#include "Engine/Stage/Camera.h"
#include "Engine/Stage/SpriteRenderer.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"
#include "Tests/Engine/Stage/StageTest.h"

namespace Engine {
namespace {

// Draws nothing but writes down that it was asked to, and where.
class Shape : public StageRenderer {
public:
    // A unit square around the object's own origin. A test that empties it gets a shape whose
    // bounds count as unknown.
    Rect Area{-0.5f, -0.5f, 1, 1};
    Rect LocalBounds() const override { return Area; }
    void Draw(DrawList&, const Affine& place, Color tint) override {
        g_story += Name() + " ";
        LastPlace = place;
        LastTint = tint;
    }
    // Shared by the shapes, so these two hold the values of whichever was drawn last.
    static inline Affine LastPlace;
    static inline Color LastTint;
    CLASS(Shape, StageRenderer, Area)
};

class Drawing : public StageTest {
protected:
    Drawing() { Eye = SceneObject::Create("Eye")->Add<Camera>(); }

    // The shapes start on the same spot in x and y, so that nothing but layer, order, depth and
    // place in the tree can decide.
    static Handle<SceneObject> Add(const char* name, int order = 0, float z = 0, Handle<SceneObject> parent = nullptr) {
        auto object = SceneObject::Create(name, parent);
        object->SetLocalPosition({0, 0, z});
        object->Add<Shape>()->SortingOrder = order;
        return object;
    }
    std::string Drawn() {
        // What an earlier drawing or step has written must not mix with this one.
        g_story.clear();
        DrawList list;
        Eye->DrawInto(list, Eye->Seen());
        return Story();
    }
    Handle<Camera> Eye;
};

TEST_F(Drawing, PaintersGoByLayerThenOrderThenDepthThenTree) {
    Add("top", 0)->Get<Shape>()->SortingLayer = SortingLayer::Named("OvUILayer");
    Add("front", 5);
    Add("near", 0, -1);
    Add("a");
    Add("b");
    Add("far", 0, 3);
    Add("behind", -5, -9);
    // "behind" has the lowest order and comes first although its depth of -9 is nearest. Among
    // those of order 0 the larger z is painted earlier, and a and b, equal in everything else,
    // follow the tree. "top" wins by its layer even against order 5.
    EXPECT_EQ(Drawn(), "behind far a b near front top ");
    SceneObject::FindActive("b")->SetSiblingIndex(0);
    EXPECT_EQ(Drawn(), "behind far b a near front top ");
    // Enough of them for the other way of sorting.
    std::string expected;
    // 37 and 100 share no divisor, so i * 37 % 100 yields each number from 0 to 99 once, in mixed
    // order. The name equals the order, while the depth follows i and must not matter. Starting at
    // 1000 keeps the hundred together, behind the shapes with smaller orders.
    for (int i = 0; i < 100; ++i) Add(std::to_string(i * 37 % 100).c_str(), 1000 + i * 37 % 100, static_cast<float>(i));
    for (int i = 0; i < 100; ++i) expected += std::to_string(i) + " ";
    EXPECT_NE(Drawn().find(expected), std::string::npos);
}

TEST_F(Drawing, NothingComesBetweenThePartsOfAGroup) {
    auto customer = Add("customer", 2);
    Add("hat", 9, 0, customer);
    Add("shadow", -9, 0, customer);
    Add("table", 5);
    // Without a group the parts are sorted singly, so the hat with order 9 lands above the table
    // with 5.
    EXPECT_EQ(Drawn(), "shadow customer table hat ");
    auto group = customer->Add<SortingGroup>();
    EXPECT_EQ(Drawn(), "shadow customer hat table ");
    // Now the group's 6 is compared with the table's 5, and the parts' own orders count only among
    // themselves.
    group->SortingOrder = 6;
    EXPECT_EQ(Drawn(), "table shadow customer hat ");
    group->SetEnabled(false);
    EXPECT_EQ(Drawn(), "shadow customer table hat ");
}

TEST_F(Drawing, ACameraDrawsWhatItSeesAndNothingElse) {
    auto a = Add("a"), b = Add("b"), c = Add("c"), d = Add("d"), e = Add("e"), f = Add("f");
    // The shapes reach half a unit around their centre, so a begins at height 5.1 and b at 4.9.
    // The upper edge of the view lies between them.
    a->SetLocalPosition({0, 5.6f});
    b->SetLocalPosition({0, 5.4f});
    c->SetActive(false);
    d->Get<Shape>()->ForcedOff = true;
    e->SetLayer(Layers::Number("CaptureAvatar"));
    f->SetHosted(true);
    // It is far outside the view, but with an empty area the camera cannot know that and must not
    // leave it out.
    auto unknown = Add("unknown");
    unknown->SetLocalPosition({99, 99});
    unknown->Get<Shape>()->Area = {};
    EXPECT_EQ(Drawn(), "b e unknown ") << "who doesn't know his bounds is always drawn";
    Eye->Sees = LayerMask::Of({"CaptureAvatar"});
    EXPECT_EQ(Drawn(), "e ");
    e->Get<Shape>()->Destroy();
    Step();
    EXPECT_EQ(Drawn(), "");
}

TEST_F(Drawing, AWindowDrawsAnObjectAtItsOwnPlace) {
    auto park = SceneObject::Create("Park");
    park->SetLocalPosition({1000, 0});
    auto heroine = Add("heroine", 3, 0, park);
    heroine->SetLocalPosition({2, 1});
    Add("hat", 1, 0, heroine)->SetLocalPosition({0, 1});
    heroine->Get<Shape>()->Tint = {1, 1, 1, 0.5f};
    heroine->SetHosted(true);
    EXPECT_EQ(Drawn(), "");
    DrawList list;
    // The place scales by 100, turns y around and shifts by (30, 40). The hat has the lower order
    // and is drawn first, so LastPlace and LastTint belong to the heroine.
    DrawSubtree(list, *heroine, Affine{100, 0, 0, -100, 30, 40}, {1, 0, 0, 0.5f});
    EXPECT_EQ(Story(), "hat heroine ");
    // Her own position (2, 1) gives 2 * 100 + 30 = 230 and 1 * -100 + 40 = -60. The park's 1000
    // must not enter into it.
    EXPECT_EQ(Shape::LastPlace * Vec2(), Vec2(230, -60));
    // The tints are multiplied, and with them the transparencies: 0.5 * 0.5 = 0.25.
    EXPECT_EQ(Shape::LastTint, (Color{1, 0, 0, 0.25f}));
}

TEST_F(Drawing, SortingOfASubtreeCanBeReadAndChanged) {
    auto root = Add("root", 3);
    auto child = Add("child", 7, 0, root);
    child->SetLocalPosition({2, 0});
    child->SetActive(false);
    // The inactive child counts here and is also changed by the setters below, unlike in the
    // bounds.
    EXPECT_EQ(HighestSortingOrder(*root), 7);
    SetSortingOrder(*root, 40);
    SetSortingLayer(*root, SortingLayer::Named("OvProductLayer"));
    EXPECT_EQ(child->Get<Shape>()->SortingOrder, 40);
    EXPECT_EQ(child->Get<Shape>()->SortingLayer, SortingLayer::Named("OvProductLayer"));
    // The child is inactive and left out. Once active it reaches from 1.5 to 2.5, which widens the
    // whole to 3.
    EXPECT_EQ(BoundsOf(*root), (Rect{-0.5f, -0.5f, 1, 1}));
    child->SetActive(true);
    EXPECT_EQ(BoundsOf(*root), (Rect{-0.5f, -0.5f, 3, 1}));
}

TEST_F(Drawing, PrivateMaterialsLeaveTheSharedOneAlone) {
    auto shared = std::make_shared<Material>("Grey");
    auto shape = Add("a")->Get<Shape>(), other = Add("b")->Get<Shape>();
    EXPECT_EQ(shape->MaterialFor(shared), shared.get());
    // Asking for an own material gives this shape a copy that keeps the shader. From then on
    // MaterialFor returns the copy, while the other shape still gets the shared one.
    shape->OwnMaterial(shared).Values["_Glow"] = {1, 0, 0, 0};
    EXPECT_EQ(shape->MaterialFor(shared)->Shader, "Grey");
    EXPECT_NE(shape->MaterialFor(shared), shared.get());
    EXPECT_EQ(other->MaterialFor(shared), shared.get());
    EXPECT_TRUE(shared->Values.empty());
}

TEST_F(Drawing, ScreenAndWorldMeet) {
    Device::Current().ScreenSize = {2000, 1000};
    Eye->GetObject().SetLocalPosition({10, 20, -10});
    Eye->HalfHeight = 5;
    // A half height of 5 makes 1000 pixels 10 units, or 100 pixels per unit, and the width 20
    // units. The centre of the screen is the camera's position. The screen counts downwards from
    // the upper left, so (0, 0) is 10 units left and 5 up: (0, 25). The viewport counts upwards,
    // so (1, 1) is the upper right.
    EXPECT_EQ(Eye->ToWorld({1000, 500}), Vec2(10, 20));
    EXPECT_EQ(Eye->ToWorld({0, 0}), Vec2(0, 25));
    EXPECT_EQ(Eye->ToScreen({20, 15}), Vec2(2000, 1000));
    EXPECT_EQ(Eye->ViewportToWorld({1, 1}), Vec2(20, 25));
    Device::Current().ScreenSize = {3326, 1536};

    auto second = SceneObject::Create("Second")->Add<Camera>();
    // Without a tag the earlier camera stays the main one. The tag gives the second precedence,
    // and a camera that is disabled or on an inactive object does not count.
    EXPECT_EQ(Camera::Main(), Eye);
    second->GetObject().SetTag("MainCamera");
    EXPECT_EQ(Camera::Main(), second);
    second->SetEnabled(false);
    Eye->GetObject().SetActive(false);
    EXPECT_FALSE(Camera::Main());
}

TEST_F(Drawing, ASpriteIsFlippedAroundItsPivot) {
    auto sprite = std::make_shared<Sprite>();
    sprite->Picture = Texture::Solid();
    sprite->Region = {0, 0, 200, 100};
    sprite->Pivot = {0, 0};
    auto renderer = SceneObject::Create("S")->Add<SpriteRenderer>();
    renderer->Sprite = sprite;
    // 200 x 100 pixels become 2 x 1 units, so a sprite has 100 pixels per unit unless told
    // otherwise. With the pivot in the corner the flipped sprite lies wholly on the other side of
    // zero.
    EXPECT_EQ(renderer->Bounds(), (Rect{0, 0, 2, 1}));
    renderer->FlipX = true;
    EXPECT_EQ(renderer->Bounds(), (Rect{-2, 0, 2, 1}));
    DrawList list;
    Eye->DrawInto(list, Eye->Seen());
    // Both start at 0, so right remains 0 only if no vertex lies beyond the pivot.
    float left = 0, right = 0;
    for (const Vertex& vertex : list.Vertices()) {
        left = std::min(left, vertex.Position.X);
        right = std::max(right, vertex.Position.X);
    }
    EXPECT_EQ(left, -2);
    EXPECT_EQ(right, 0);
}

TEST_F(Drawing, TheFrameShowsScenesUprightOneCameraOverTheOther) {
    OffscreenDevice device(64, 32);
    Device::Current().ScreenSize = {64, 32};
    auto paint = [](const char* name, Color color, Vec2 place, int order) {
        auto sprite = std::make_shared<Sprite>();
        // One pixel per unit and a solid texture, so Size alone decides that the square is 4 units
        // wide and high.
        sprite->Picture = Texture::Solid();
        sprite->Region = {0, 0, 1, 1};
        sprite->PixelsPerUnit = 1;
        auto renderer = SceneObject::Create(name)->Add<SpriteRenderer>();
        renderer->GetObject().SetLocalPosition(Vec3(place));
        renderer->Sprite = sprite;
        renderer->Size = {4, 4};
        renderer->Tint = color;
        renderer->SortingOrder = order;
        return renderer;
    };
    // Red and green share one spot. Red was made first but has the higher order and must cover
    // green.
    paint("red", {1, 0, 0, 1}, {-5, 3}, 2);
    paint("green", {0, 1, 0, 1}, {-5, 3}, 1);
    paint("blue", {0, 0, 1, 1}, {5, -3}, 0)->GetObject().SetLayer(Layers::Number("Above"));
    auto above = SceneObject::Create("Above")->Add<Camera>();
    above->Sees = LayerMask::Of({"Above"});
    // The second camera comes after Eye and must not wipe out its picture. Red and the white
    // background have to remain visible beside blue.
    above->Order = 1;
    Eye->Sees = LayerMask::Of({"Default"});
    Eye->Background = White;
    Step();
    Image shown = Renderer::ReadWindow();
    OffscreenDevice::Save(shown, "scene");
    auto at = [&](int x, int y) {
        // A pixel has four bytes and the rows follow each other from the top. Alpha is left out of
        // the comparison.
        const uint8_t* pixel = &shown.Pixels[static_cast<size_t>(y * shown.Width + x) * 4];
        return std::vector<int>(pixel, pixel + 3);
    };
    // The centre of the window is (32, 16). Red stands left and up in the world, so it is looked
    // for at (16, 6), and blue on the opposite side at (48, 25).
    EXPECT_EQ(at(16, 6), (std::vector{255, 0, 0})) << "up in the world is up on the screen";
    EXPECT_EQ(at(48, 25), (std::vector{0, 0, 255}));
    EXPECT_EQ(at(48, 6), (std::vector{255, 255, 255}));

    auto target = Texture::Target(16, 16);
    above->SetEnabled(false);
    above->GetObject().SetLocalPosition({5, -3});
    // The camera now stands on the blue square and sees 2 units in height. The square measures 4,
    // so blue fills the 16 x 16 target.
    above->HalfHeight = 1;
    above->RenderInto(*target);
    // The helper at captured shown by reference and therefore reads the new picture with its new
    // width.
    shown = target->Read();
    EXPECT_EQ(at(8, 8), (std::vector{0, 0, 255})) << "a disabled camera still takes pictures";
    Device::Current().ScreenSize = {3326, 1536};
}

}  // namespace
}  // namespace Engine
