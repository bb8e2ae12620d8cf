/*
 * Checks helpers that work on scene objects, picture files and screenshots. One fixture builds a
 * chain of three objects, cupboard, shelf and jar, so that effects on an object can be told from
 * effects on its descendants. A second fixture adds a path in the fake phone's folder, where
 * pictures are written and read back as real files.
 */
#include <gtest/gtest.h>

#include "Engine/Data/Files.h"
#include "Engine/Platform/Device.h"
#include "Engine/Stage/SpriteRenderer.h"
#include "Game/Common/Utilities/FileUtils.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"

namespace Game {
namespace {

struct Drawer : Component {
    int Opened = 0;
    void OnEnable() override { ++Opened; }
    CLASS(Drawer, Component)
};

class Cupboard : public testing::Test {
protected:
    Cupboard() {
        Root = SceneObject::Create("Cupboard");
        Shelf = SceneObject::Create("Shelf", Root);
        Jar = SceneObject::Create("Jar", Shelf);
    }
    ~Cupboard() override { Root->DestroyNow(); }
    Handle<SceneObject> Root, Shelf, Jar;
    LogCapture Log;
};

TEST_F(Cupboard, ActivatingWhatIsActiveDisturbsNobody) {
    Handle<Drawer> drawer = GetComponentCertain<Drawer>(Shelf);
    // The first call adds the missing component, the second finds that same one.
    EXPECT_EQ(GetComponentCertain<Drawer>(Shelf), drawer);
    EXPECT_TRUE(TrySetActive(Shelf, true));
    // The one opening comes from adding the drawer to an active shelf; a needless activation would
    // make it 2.
    EXPECT_EQ(drawer->Opened, 1);
    // Given a component, the helper switches the object that carries it.
    EXPECT_TRUE(TrySetActive(drawer, false));
    EXPECT_FALSE(Shelf->IsActiveSelf());
    EXPECT_FALSE(TrySetActive(Handle<SceneObject>(), true));
    EXPECT_FALSE(TrySetActive(Handle<Drawer>(), true));
}

TEST_F(Cupboard, AMissingComponentIsLoggedOnce) {
    Handle<Drawer> drawer = Jar->Add<Drawer>();
    EXPECT_EQ(FindComponentInPath<Drawer>(Root, "Shelf/Jar"), drawer);
    // The shelf itself has no drawer, and the one in the jar below does not count.
    EXPECT_FALSE(FindComponentInPath<Drawer>(Root, "Shelf"));
    EXPECT_EQ(Log.Count(LogLevel::Error), 1u);
    DestroyAllChild(nullptr);
    EXPECT_TRUE(Log.Has("[DestroyAllChild]  Destroy Parent Is Null"));
}

TEST_F(Cupboard, ALayerReachesGrandchildren) {
    SetLayerWithChildren(Root, 5);
    EXPECT_EQ(Jar->Layer(), 5);
    // Name hands the object on, which lets the calls be chained.
    GameObjectExtensions::Layer(GameObjectExtensions::Name(Shelf, "Rack"), 2);
    EXPECT_EQ(Root->Find("Rack")->Layer(), 2);
    EXPECT_EQ(Jar->Layer(), 5) << "only with SetLayerWithChildren";
}

class Photos : public Cupboard {
protected:
    FakeDevice Phone;
    // Must be declared after Phone, whose folder its initializer reads.
    std::string Path = Phone.PersistentFolder + "/Photo.png";
};

TEST_F(Photos, MissingFilesAreNoPictures) {
    EXPECT_EQ(FileUtils::LoadSprite(Path), nullptr);
    EXPECT_TRUE(Log.Has("不存在文件 " + Path));
    EXPECT_EQ(FileUtils::GetFileSize(Path), 0);
    FileUtils::DeleteFile(Path);
    WriteFile(Path, "no picture");
    EXPECT_EQ(FileUtils::LoadTexture(Path), nullptr);
    EXPECT_EQ(FileUtils::GetFileSize(Path), 10);
}

TEST_F(Photos, TheCamerasPictureReplacesTheOldOne) {
    OffscreenDevice window(8, 8);
    WriteFile(Path, "old");
    auto camera = Root->Add<Camera>();
    // Half a height of 1 makes the view 2 units high on 40 pixels, so 20 pixels per unit. The jar
    // covers pixels 10 to 30 both ways: (20, 20) hits it and (2, 2) shows the empty background.
    camera->HalfHeight = 1;
    auto jam = Jar->Add<SpriteRenderer>();
    jam->Sprite = Sprite::Whole(Texture::From(Image::Blank(100, 100, {1, 0, 0, 1})));  // one unit in the middle of two

    auto photo = ScreenShotUtils::CaptureScreenShot(*camera, {0, 0, 40, 40}, Path);
    EXPECT_EQ(photo->Size(), (Vec2{40, 40}));
    Image saved = Image::Decode(*ReadFile(Path));
    ASSERT_EQ(saved.Width, 40);
    EXPECT_EQ(saved.At(20, 20)[0], 255);
    EXPECT_EQ(saved.At(20, 20)[3], 255);
    EXPECT_EQ(saved.At(2, 2)[3], 0);

    ScreenShotUtils::CaptureScreenShot(Rect{0, 0, 8, 4}, Path);  // the white window
    EXPECT_EQ(Image::Decode(*ReadFile(Path)).Height, 4);
    EXPECT_GT(Image::Decode(*ReadFile(Path)).At(3, 3)[1], 250);
    // On Linux no folder can be created under /proc, so writing fails, and the caller must hear of
    // it.
    EXPECT_THROW(ScreenShotUtils::CaptureScreenShot(*camera, {0, 0, 4, 4}, "/proc/no/photo.png"), std::runtime_error);
}

}  // namespace
}  // namespace Game
