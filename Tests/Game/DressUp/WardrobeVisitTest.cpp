// What else the wardrobe is good for.
#include <filesystem>

#include "Engine/Stage/Camera.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/DressUp/Wardrobe/DressUpWindow.h"
#include "Game/Guide/GuideManager.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/PetHome/Pets.h"
#include "Game/PhotoSharing/PhotoSharingHelper.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/PlayerProfile.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Photograph.h"

namespace Game {
namespace {

// Goes through the wardrobe's side paths by touching its buttons: taking and sharing a photo,
// arriving with a wish, getting the first pet, and touching the figures. The fixture sets the
// level before a scene is loaded. The tests then look at what is left behind, which may be an open
// window, a selected tab, a file, a shared picture or a running animation. Time has to pass
// between touch and check, except where the answer must come at once.
class WardrobeVisit : public testing::Test, protected GameWindows {
protected:
    WardrobeVisit() { Profile<RestaurantProfile>()->LevelId = 21001004; }  // from here on there are clothes
};

TEST_F(WardrobeVisit, APhotoShowsHerAsTheFrameDid) {
    ShowOn({1920, 1080});
    OffscreenDevice device(1920, 1080);
    Scene::Load("DressUp", false);
    TouchIn("DressUpWindow", "BottomLeft/BtnPhoto");
    Pass(1);
    Photograph("PhotoBefore");
    EXPECT_FALSE(Windows().IsShowingWindow("DressUpWindow")) << "only she is looked at";
    TouchIn("PhotoSharingWindow", "BtnPhoto");
    Pass(2);
    Photograph("PhotoAfter");
    TouchIn("PhotoSharingWindow", "BtnShare");
    // Stops the test here if nothing was shared, because the next line reads the first picture.
    ASSERT_EQ(Phone.Shared.size(), 1u);
    const Image card = Image::Decode(Phone.Shared[0]);
    if (std::getenv("SAVE_PICTURES")) OffscreenDevice::Save(card, "PhotoCard");
    EXPECT_GT(card.Width, PhotoSharingHelper::PhotoWidth) << "it is the picture itself, in its frame";
    TouchIn("PhotoSharingWindow", "BtnClose");
    Pass(1);
    EXPECT_TRUE(Windows().IsShowingWindow("DressUpWindow"));
    // The photo's file lives only as long as its window; closing has to remove it.
    EXPECT_FALSE(std::filesystem::exists(PhotoSharingHelper::PhotoPath()));
}

TEST_F(WardrobeVisit, WhoeverLeavesWhileAPhotoIsTakenLeavesNoneBehind) {
    OffscreenDevice device(1920, 1080);
    Scene::Load("DressUp", false);
    // The player goes back at four different moments after the tap. The scene is loaded only once,
    // so each further round also needs the wardrobe to have come back from the one before.
    for (double moment : {0.1, 0.6, 1.1, 1.6}) {
        TouchIn("DressUpWindow", "BottomLeft/BtnPhoto");
        Tap(Find("PhotoSharingWindow", "BtnPhoto"));
        Pass(moment);
        PressBack();
        // Leaves time for work that was still under way; a file written late would otherwise go
        // unnoticed.
        Pass(3);
        EXPECT_FALSE(std::filesystem::exists(PhotoSharingHelper::PhotoPath())) << moment;
    }
    // Checked once for the four rounds together: breaking off may not log an error.
    EXPECT_EQ(Log.Texts(LogLevel::Error), std::vector<std::string>{});
}

TEST_F(WardrobeVisit, BeginsWithWhatThePlayerCameFor) {
    constexpr int Braids = 14050007, Lesson = 3220096;
    DebugProfile::IsSkipAllGuide = false;
    Guides().Reset();
    Guides().SetGuideStep(GuideManager::MaxForceGuideId);
    // In the first round the lesson is still open and the face tab must not be chosen; in the
    // second it is complete and the wish decides.
    for (bool knowsTheWardrobe : {false, true}) {
        if (knowsTheWardrobe) Guides().Complete(Lesson, false);
        // Has to be set before the scene loads, as the window takes it up when it opens.
        DressUpWindow::InitShowData = DressUpInitShowData{.SkinId = Braids};
        // Without this the wait below could be content with the window of the first round.
        Windows().DestroyAllWindows();
        Scene::Load("DressUp", false);
        for (int i = 0; i < 300 && !Windows().IsShowingWindow("DressUpWindow"); ++i) Frame::Step(Step);
        auto face = Windows().FindUIView("DressUpWindow")->Content()->Need<UIButton>("CompChooseDressUpType/BtnFace");
        EXPECT_EQ(face->IsSelected(), knowsTheWardrobe);
        // The wish is used up in both rounds, so it can't steer a later visit.
        EXPECT_FALSE(DressUpWindow::InitShowData);
    }
}

TEST_F(WardrobeVisit, TheFirstPetHasItsTabAtOnce) {
    Profile<RestaurantProfile>()->DebugChangePassedLevel(21002010);
    Scene::Load("DressUp", false);
    TouchIn("DressUpWindow", "BottomLeft/BtnPet");
    Find("PetHomeWindow", "CompTopLeft/BtnBack");
    // The pet arrives while its home is open, after the wardrobe was loaded without one. The tab
    // must be there on return, without loading the scene again.
    Profile<PetProfile>()->AddFragment(Pets::First, 10);
    Profile<PlayerProfile>()->SetHomePetId(Pets::First);
    TouchIn("PetHomeWindow", "CompTopLeft/BtnBack");
    Pass(2);
    TouchIn("DressUpWindow", "CompChooseDressUpType/BtnPetClothing");
    Pass(1);
    EXPECT_TRUE(Find("DressUpWindow", "CompChooseDressUpType/BtnPetClothing").As<UIButton>()->IsSelected());
}

TEST_F(WardrobeVisit, SheAndHerDogAnswerATouch) {
    Profile<PetProfile>()->AddFragment(Pets::First, 10);
    Profile<PlayerProfile>()->SetHomePetId(Pets::First);
    Scene::Load("DressUp", false);
    Find("DressUpWindow", "BtnExit");
    Pass(1);
    // From narrow to wide: 4:3, 16:9 and 21:9, since the point to touch moves with the shape of
    // the screen.
    for (Vec2 shape : {Vec2{1440, 1080}, Vec2{1920, 1080}, Vec2{2520, 1080}}) {
        Phone.ScreenSize = shape;
        Phone.SafeArea = {0, 0, shape.X, shape.Y};
        // Told only after size and safe area agree, so that whoever listens doesn't see one new
        // and one old.
        Phone.ScreenChanged();
        Renderer::SetWindowSize(static_cast<int>(shape.X), static_cast<int>(shape.Y));
        // Also lets the answers to the touches of the last shape end, as both figures must be idle
        // again.
        Pass(5);
        Photograph("Wardrobe" + std::to_string(static_cast<int>(shape.X)));
        for (const char* place : {"Heroine", "Pet"}) {
            auto figure = SceneObject::FindActive(place)->GetInChildren<SkeletalAnimation>();
            EXPECT_TRUE(figure->PlayingAnimation().starts_with("idle"));
            // Aims one unit above the figure's own position and asks the camera where that is on
            // the screen, so the touch follows her through the shapes.
            RunningGame::Tap(Camera::Main()->ToScreen(figure->GetObject().Position().XY() + Vec2{0, 1}));
            // No time passes after the tap: the answer has to begin with the touch itself.
            EXPECT_TRUE(figure->PlayingAnimation().starts_with("interact")) << place << " at " << shape.X;
        }
    }
}

}  // namespace
}  // namespace Game
