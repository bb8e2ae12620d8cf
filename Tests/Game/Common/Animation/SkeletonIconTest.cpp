/*
 * Checks that skeleton icons are found by item id, sit rightly in a UI graph or below an object
 * and stand still while a level is paused, and that a skeleton can be drawn into a texture. Box
 * gives a red square of 100 pixels at a scale of 0.01, so one unit wide, from which the expected
 * scales and pixels follow. The fixture stores it as the icon of item 12; item 13 has none.
 * Results are taken with await_resume right after the call, so the loading must be done by then.
 */
#include "Engine/Animation/SkeletonText.h"
#include "Engine/Stage/Stage.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Animation/SkeletonIconHelper.h"
#include "Game/Common/Animation/SkeletonRenderTextureDrawer.h"
#include "Game/Common/Message/LevelPauseMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"
#include "Tests/Game/ContentWorld.h"

namespace Game {
namespace {

std::shared_ptr<SkeletonData> Box() {
    TextTree tree = TextTree::Parse(R"(
skeleton scale=0.01
    slot box shows=Box
        drawing Box
            box size=100x100 color=#ff0000
    animations
        idle seconds=1
)",
                                    "Box.skeleton");
    auto data = ReadSkeleton(tree);
    EXPECT_FALSE(tree.HasErrors()) << (tree.HasErrors() ? tree.Errors()[0] : "");
    return data;
}

class SkeletonIcons : public ContentWorld {
protected:
    SkeletonIcons() {
        // The id stands in the path twice, in the folder and in the file name; the name without
        // its ending becomes the icon's.
        AddContent("Assets/Game/Common/Skeleton/Icon/icon_12/icon_12_SkeletonData.skeleton", Box()->ToBytes());
    }
    ~SkeletonIcons() override { Stage::Clear(); }
};

TEST_F(SkeletonIcons, LieInTheMiddleOfTheirPlace) {
    auto* graph = new UIGraph;
    // Half of this gives the 100 and -50 expected below; the scene's y points up, hence the minus.
    graph->SetSize({200, 100});
    Handle<SceneObject> icon = SkeletonIconHelper::SetSkeletonIcon(graph, 12, true).await_resume();
    ASSERT_TRUE(icon);
    EXPECT_EQ(icon->Name(), "icon_12_SkeletonData");
    EXPECT_EQ(icon->Get<SkeletalAnimation>()->PlayingAnimation(), "idle");
    auto holder = graph->Content().As<UIHolder>();
    EXPECT_EQ(holder->Target(), icon);
    // 100 x -50 in the graph, where 60 of its units stand for 100 pixels of the drawing
    EXPECT_EQ(icon->LocalPosition().XY() * holder->Units(), (Vec2{100, -50}));
    EXPECT_FLOAT_EQ(icon->LocalScale().X * holder->Units().X, 60);

    EXPECT_FALSE(SkeletonIconHelper::SetSkeletonIcon(graph, 13).await_resume());
    EXPECT_EQ(holder->Target(), icon) << "an item without an icon changes nothing";
    // The id may be text as well. The graph keeps its holder, which takes the new icon and has the
    // old one destroyed.
    Handle<SceneObject> second = SkeletonIconHelper::SetSkeletonIcon(graph, "12").await_resume();
    EXPECT_EQ(holder->Target(), second);
    EXPECT_TRUE(icon->IsDestroying());
    // The graph was never given to a parent, so the test has to dispose of it.
    graph->Dispose();
}

TEST_F(SkeletonIcons, StandBelowObjects) {
    Handle<SceneObject> shelf = SceneObject::Create("Shelf");
    // Below an object the box of one unit becomes 0.6 wide. The UI form is a hundred times larger,
    // 60, as UI counts in pixels.
    EXPECT_FLOAT_EQ(SkeletonIconHelper::SetSkeletonIcon(shelf, 12).await_resume()->LocalScale().X, 0.6f);
    EXPECT_FLOAT_EQ(SkeletonIconHelper::SetUISkeletonIcon(shelf, 12).await_resume()->LocalScale().X, 60);
    // Both stay: unlike in a graph, a second icon below an object does not replace the first.
    EXPECT_EQ(shelf->ChildCount(), 2);
    shelf->DestroyNow();
    EXPECT_FALSE(SkeletonIconHelper::SetSkeletonIcon(shelf, 12).await_resume());
}

TEST_F(SkeletonIcons, OfALevelRestWithIt) {
    Handle<SceneObject> bar = SceneObject::Create("Bar");
    Handle<Skeleton> icons[] = {SkeletonIconHelper::SetSkeletonIcon(bar, 12).await_resume()->Get<Skeleton>(),
                                SkeletonIconHelper::SetUISkeletonIcon(bar, 12).await_resume()->Get<Skeleton>()};
    // Counts the icons whose time changed in one frame. It compares with !=, so a loop that jumps
    // back to its start counts as moving too.
    auto move = [&] {
        const double before[] = {icons[0]->Player().Time(), icons[1]->Player().Time()};
        Frame::Step(0.1);
        return (icons[0]->Player().Time() != before[0]) + (icons[1]->Player().Time() != before[1]);
    };
    EXPECT_EQ(move(), 2);
    Messages().DispatchMessage(MessageKey::LevelManager_GamePause);
    EXPECT_EQ(move(), 0);
    Messages().DispatchMessage(MessageKey::LevelManager_GameRunning);
    EXPECT_EQ(move(), 2);
}

TEST(SkeletonPicture, ShowsTheCanvasAndNothingElse) {
    OffscreenDevice device(16, 16);
    Handle<SceneObject> doll = SceneObject::Create("Doll");
    doll->SetPosition({0, 10000});
    doll->Add<Skeleton>()->SetData(Box());  // one unit wide and high
    Handle<RenderCanvas> canvas = doll->Add<RenderCanvas>();
    // Two by four units on 20 x 40 pixels make ten pixels a unit. The canvas lies half a unit to
    // the right of the doll, so the doll's middle is at x = 10 - 5 = 5, y = 20. The square fills x
    // 0 to 10 and y 15 to 25; (15, 20) is beside it and (5, 10) outside its height.
    canvas->Size = {2, 4};
    canvas->Offset = {0.5f, 0};
    Handle<SkeletonRenderTextureDrawer> drawer = doll->Add<SkeletonRenderTextureDrawer>();
    drawer->SetRenderTexture(Texture::Target(20, 40));
    Frame::Step(0.02);
    Image picture = drawer->RenderTexture->Read();
    auto isRed = [&](int x, int y) { return picture.At(x, y)[0] > 200 && picture.At(x, y)[3] > 200; };
    EXPECT_TRUE(isRed(5, 20)) << "the doll's middle";
    EXPECT_FALSE(isRed(15, 20));
    EXPECT_FALSE(isRed(5, 10));
    EXPECT_TRUE(doll->Get<Skeleton>()->ForcedOff);
    // No fixture clears the stage here, and the objects must go while the device still exists.
    Stage::Clear();
}

}  // namespace
}  // namespace Game
