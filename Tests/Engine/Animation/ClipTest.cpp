/*
 * Builds small object trees from template text, moves engine time on in fixed steps and checks
 * what clips and animations write into objects and components. Make turns the text into a live
 * tree and keeps its root in Root, which the checks read afterwards, so it has to run first. As
 * the steps have known lengths, each expected value follows from the keys by plain arithmetic.
 */
#include "Engine/Animation/Animator.h"
#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Animation/Skeleton.h"
#include "Engine/Animation/SkeletonText.h"
#include "Engine/Stage/SpriteRenderer.h"
#include "Tests/Engine/Stage/StageTest.h"

namespace Engine {
namespace {

struct ClipTest : StageTest {
    Handle<SceneObject> Root;

    Handle<ClipPlayer> Make(std::string_view text) {
        // Mistakes in the text become test failures here with their own message, instead of
        // turning up later as a puzzling wrong value.
        auto made = Template::Read(text, "Test.txt");
        for (const std::string& error : made->Errors()) ADD_FAILURE() << error;
        Root = made->Instantiate();
        return Root->Get<ClipPlayer>();
    }
};

constexpr std::string_view Popup = R"(
object Popup
    ClipPlayer Default=show
        Clips Name=show Seconds=1
            Tracks Of=Star:scale Keys="0:0:Linear 0.5:1,2"
            Tracks Of=Star:alpha Keys="0:0:Linear 1:1"
            Tracks Of=Star:active Keys="0:1 0.9:0:Step"
            Tracks Of=Star:SpriteRenderer.SortingOrder Keys="0:3:Step"
        Clips Name=idle Loop=yes
            Tracks Of=:rotation Keys="0:0:Linear 2:20"
            Tracks Of=:position Keys="0:0,0:Linear 2:4,2"
    object Star
        SpriteRenderer Tint=#ff0000
)";

TEST_F(ClipTest, TheDefaultClipMovesWhatItNames) {
    auto clips = Make(Popup);
    auto star = Root->Find("Star");
    EXPECT_EQ(star->LocalScale().X, 0) << "the first picture shows at once";
    Step(0.25);
    // Scale runs from 0 to 1,2 in half a second, so 0.25 s gives 0.5,1. Alpha needs a whole second
    // and stands at 0.25, while the red of the tint stays as it was.
    EXPECT_EQ(star->LocalScale(), (Vec3{0.5f, 1, 1}));
    EXPECT_EQ(star->Get<SpriteRenderer>()->Tint, (Color{1, 0, 0, 0.25f}));
    EXPECT_EQ(star->Get<SpriteRenderer>()->SortingOrder, 3);
    // This makes 1.25 s in all, past the key at 0.9 that switches the star off and past the clip's
    // end, where the time is held.
    for (int i = 0; i < 4; ++i) Step(0.25);
    EXPECT_FALSE(star->IsActiveSelf());
    EXPECT_FALSE(clips->IsPlaying());
    EXPECT_EQ(clips->Time(), 1);
}

TEST_F(ClipTest, ClipsHaveSpeedLoopAndTime) {
    auto clips = Make(Popup);
    EXPECT_EQ(clips->Length("idle"), 2) << "until its last key";
    EXPECT_FALSE(clips->Play("hide"));
    EXPECT_EQ(clips->Playing(), "show");
    EXPECT_TRUE(clips->Play("idle"));
    clips->SetSpeed(5);
    Step(0.25);
    Step(0.25);
    // Two steps of 0.25 s at speed 5 make 2.5 s, which wraps to 0.5 s, and a quarter of the way to
    // 20 degrees is 5.
    EXPECT_NEAR(Root->LocalRotation().Z, 5, 1e-3f) << "2.5 s into a loop of 2 s";
    clips->Stop();
    Step(0.25);
    // The step after Stop adds nothing: X is still 4 * 0.5 / 2 = 1.
    EXPECT_NEAR(Root->LocalPosition().X, 1, 1e-3f);
    // A new time poses the object even though the clip is stopped, without waiting for a step.
    clips->SetTime(1);
    EXPECT_NEAR(Root->LocalPosition().Y, 1, 1e-3f);
    clips->Rewind();
    EXPECT_EQ(Root->LocalPosition().X, 0);
}

TEST_F(ClipTest, ATrackThatFindsNothingIsToldAndTheRestPlays) {
    LogCapture log;
    Make(R"(
object Popup
    ClipPlayer
        Clips Name=show
            Tracks Of=Moon:scale Keys="0:0 1:1"
            Tracks Of=:Wings.Width Keys="0:0 1:1"
            Tracks Of=:rotation Keys="0:5 nonsense"
            Tracks Of=:position Keys="0:7 1:7"
)");
    // No step was made and no default named, yet the one sound track has already placed the
    // object.
    EXPECT_EQ(Root->LocalPosition().X, 7);
    EXPECT_TRUE(log.Has("Moon:scale: there is no such object"));
    EXPECT_TRUE(log.Has("Wings.Width: no component there"));
    EXPECT_TRUE(log.Has("\"nonsense\" is no key"));
}

TEST_F(ClipTest, AnAnimatorPicksByNumber) {
    Make(R"(
object Hand
    Animator Parameter=HandType
        States Value=0 Play=still
        States Value=1 Play=tap Loop=yes Speed=2
    Skeleton
)");
    auto skeleton = Root->Get<Skeleton>();
    TextTree tree = TextTree::Parse(
        "skeleton\n    picture Hand\n    animations\n        still still\n        tap pulse", "Hand.txt");
    skeleton->SetData(ReadSkeleton(tree));
    Step();
    EXPECT_EQ(skeleton->Player().Playing(), "still");
    Root->Get<Animator>()->SetInteger("HandType", 1);
    EXPECT_EQ(skeleton->Player().Playing(), "tap");
    EXPECT_EQ(skeleton->Player().TimeScale(), 2);
    // No state has the value 7, so the animation chosen last plays on.
    Root->Get<Animator>()->SetInteger("HandType", 7);
    EXPECT_EQ(skeleton->Player().Playing(), "tap");
}

}  // namespace
}  // namespace Engine
