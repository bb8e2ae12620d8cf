/*
 * Plays a small skeleton, written as text, through the animation component and its helpers, and
 * checks who is told of an end, what plays next and when a wait is over. The callbacks made by
 * Tell add to one Story, so its text shows both who was called and in what order. The tests move
 * time on with Pass; as an animation lasts one second, 1.1 means one run and a little more. The
 * same skeleton data also serves two objects at once, to show what they share and what they don't.
 */
#include "Game/Common/Animation/SkeletalAnimation.h"

#include <gtest/gtest.h>

#include "Engine/Animation/SkeletonText.h"
#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Stage/Stage.h"
#include "Game/Common/Animation/MapSkeletonAnimCtrl.h"
#include "Game/Common/Animation/MatchSkeletonController.h"
#include "Game/Common/Animation/UISkeletalAnimation.h"

namespace Game {
namespace {

// A pot whose animations last a second each.
class SkeletalAnimationTest : public testing::Test {
protected:
    SkeletalAnimationTest() {
        TextTree tree = TextTree::Parse(R"(
skeleton
    slot lid
    skin default
        slot lid
            drawing Lid
                box size=40x10 color=#ffffff
    animations
        idle seconds=1
        open seconds=1
        work1 seconds=1
)",
                                        "Pot.skeleton");
        Data = ReadSkeleton(tree);
        EXPECT_FALSE(tree.HasErrors()) << (tree.HasErrors() ? tree.Errors()[0] : "");
        Pot = SceneObject::Create("Pot");
        Pot->Add<Skeleton>()->SetData(Data);
        Anim = Pot->Add<SkeletalAnimation>();
    }
    // The stage is shared by the tests of the process, so the objects must be gone before the next
    // one.
    ~SkeletalAnimationTest() override { Stage::Clear(); }

    static void Pass(double seconds) {
        // The limit is 0.01 and not 0 because repeated subtraction of 0.05 leaves a tiny rest,
        // which would cost one more step. Pass(1.1) makes 22 steps, Pass(0) none.
        for (; seconds > 0.01; seconds -= 0.05) Frame::Step(0.05);
    }
    Callback Tell(const std::string& what) {
        return [this, what] { Story += what; };
    }
    std::string Playing() { return Anim->PlayingAnimation(); }

    std::shared_ptr<SkeletonData> Data;
    Handle<SceneObject> Pot;
    Handle<SkeletalAnimation> Anim;
    std::string Story;
    LogCapture Log;
};

TEST_F(SkeletalAnimationTest, OnlyTheLastPlayIsToldItsEndAndOnce) {
    EXPECT_EQ(Anim->PlaySkeletonAnim("open", false, Tell("a")), 1);
    // Takes the place of "open" at once, so "a" is never told. The loop passes its end three times
    // in 3.5 seconds, yet "b" comes once.
    Anim->PlaySkeletonAnim("idle", true, Tell("b"));
    Pass(3.5);
    EXPECT_EQ(Story, "b");
    // The callback starts a play itself, so the end being told must not wipe out the new callback
    // "d".
    Anim->PlaySkeletonAnim("open", false, [this] {
        Story += "c";
        Anim->PlaySkeletonAnim("idle", false, Tell("d"));
    });
    Pass(2.5);
    EXPECT_EQ(Story, "bcd");
}

TEST_F(SkeletalAnimationTest, AnUnknownNameChangesNothing) {
    Anim->PlaySkeletonAnim("open", false, Tell("a"));
    // An unknown name gives 0 and is logged, and "open" plays on, as the "a" below shows.
    // TryPlaySkeletonAnim and the plays by index fail without a word in the log.
    EXPECT_EQ(Anim->PlaySkeletonAnim("dance", false, Tell("never")), 0);
    EXPECT_TRUE(Log.Has("播放动画错误:Pot has no animation dance"));
    Log.Clear();
    EXPECT_FALSE(Anim->TryPlaySkeletonAnim("dance", false, Tell("never")));
    // Indexes follow the order in the text: idle 0, open 1, work1 2. So -1 and 3 lie just outside.
    EXPECT_EQ(Anim->PlaySkeletonAnim(-1, false), 0);
    EXPECT_EQ(Anim->PlaySkeletonAnim(3, false), 0);
    EXPECT_TRUE(Log.Lines().empty());
    Pass(1.1);
    EXPECT_EQ(Story, "a");
    EXPECT_EQ(Anim->PlaySkeletonAnim(2, false), 1);
    EXPECT_EQ(Playing(), "work1");
    EXPECT_EQ(Anim->GetDefaultWorkAnimationName(), "work1");
    EXPECT_EQ(Anim->GetAnimationTime("dance"), 0);
}

TEST_F(SkeletalAnimationTest, APauseLastsUntilTheNextPlayByName) {
    Anim->SetTimeScale(2);
    Anim->PauseAnimation();
    // This play leaves the pause in force: three seconds pass and nothing ends.
    Anim->TryPlaySkeletonAnim("open", false, Tell("a"));
    Pass(3);
    EXPECT_EQ(Story, "");
    // Lifts the pause and keeps the time scale: at 2 the second takes half a second, so 0.6 is
    // enough.
    Anim->PlaySkeletonAnim("open", false, Tell("b"));
    Pass(0.6);
    EXPECT_EQ(Story, "b");
}

TEST_F(SkeletalAnimationTest, OfAQueueOnlyTheLastOneLoops) {
    // The callback belongs to the first of the queue and comes when "open" ends, not at the end of
    // the whole. After 2.1 seconds "work1" plays, and three seconds later it is still looping.
    Anim->AddAnimationQueue({"open", "idle", "work1"}, true, Tell("a"));
    Pass(1.1);
    EXPECT_EQ(Story, "a");
    EXPECT_EQ(Playing(), "idle");
    Pass(1);
    EXPECT_EQ(Playing(), "work1");
    Pass(3);
    EXPECT_FALSE(Anim->IsAtEnd());

    // Here too the callback tells the end of "open"; "idle" follows and loops.
    Anim->PlaySkeletonAnim("open", false, "idle", true, Tell("b"));
    Pass(1.1);
    EXPECT_EQ(Story, "ab");
    EXPECT_EQ(Playing(), "idle");
}

TEST_F(SkeletalAnimationTest, AWaitEndsWhateverBecomesOfTheAnimation) {
    struct Case {
        std::string Play;
        std::function<void()> Interfere;
        double EndsWithin;
        bool HasEnded;
    };
    // The order matters, as the rows share one pot: one puts it to sleep, the next wakes and
    // destroys it, and the last finds it gone. With 0 seconds the wait must be over without a
    // single frame; 0.1 gives it two.
    const Case cases[] = {
        {"open", [] {}, 1.1, true},
        {"dance", [] {}, 0, false},
        {"open", [this] { Anim->PlaySkeletonAnim("idle", true); }, 0.1, false},
        {"open", [this] { Anim->ClearTracks(); }, 0.1, false},
        {"open", [this] { Pot->SetActive(false); }, 0.1, false},
        {"open", [this] { Pot->SetActive(true), Pot->DestroyNow(); }, 0.1, false},
        {"open", [] {}, 0, false},  // the pot is no more
    };
    for (const Case& c : cases) {
        Task<bool> wait = PlayAndWait(Anim, c.Play);
        c.Interfere();
        Pass(c.EndsWithin);
        EXPECT_TRUE(wait.IsDone());
        // The result is read only from a wait that is done, so one that hangs fails the test
        // instead of being asked too early.
        EXPECT_EQ(wait.IsDone() && wait.await_resume(), c.HasEnded);
    }
}

TEST_F(SkeletalAnimationTest, TintsKeepTheOtherHalf) {
    Anim->SetColor({0.2f, 0.4f, 0.6f, 0.5f});
    // Sets the color's three parts and leaves alpha alone: 1.4 ends as 1, and alpha stays at 0.5.
    Anim->SetColorWithSourceAlpha(1.4f);
    EXPECT_EQ(Pot->Get<Skeleton>()->Tint, (Color{1, 1, 1, 0.5f}));
    Anim->SetColor({0.2f, 0.4f, 0.6f, 0.5f});
    // The reverse: alpha climbs to 1 in half a second, the color stays, and the callback comes at
    // the end.
    Anim->DoSkeletonAlpha(1, 0.5f, Tell("shown"));
    Pass(0.7);
    EXPECT_EQ(Pot->Get<Skeleton>()->Tint, (Color{0.2f, 0.4f, 0.6f, 1}));
    EXPECT_EQ(Story, "shown");
}

TEST_F(SkeletalAnimationTest, AMapsDecorationsMoveByTheirWeights) {
    Handle<MapSkeletonAnimCtrl> life = Pot->Add<MapSkeletonAnimCtrl>();
    // Pairs of animation index and weight: work1 has 3 of 4 parts, so 300 of 400 draws are
    // expected. The spread is about 9, so a margin of 50 is ample for chance.
    life->AnimationWeightData = {{2, 3}, {1, 1}};
    std::map<std::string, int> seen;
    for (int i = 0; i < 400; ++i) {
        life->RandowPlayAnimation();
        ++seen[Playing()];
    }
    EXPECT_NEAR(seen["work1"], 300, 50);
    EXPECT_EQ(seen["work1"] + seen["open"], 400);

    // New weights count from the next choice on: what plays now ends first, within a second, then
    // "idle" is the only candidate.
    life->AnimationWeightData = {{0, 1}};
    Pass(1.2);
    EXPECT_EQ(Playing(), "idle") << "one follows the other";
    // The skeleton has no animation 7, so once "idle" ends nothing follows it.
    life->AnimationWeightData = {{7, 1}};
    Pass(1.2);
    EXPECT_TRUE(Anim->IsAtEnd());
}

TEST_F(SkeletalAnimationTest, APictureInOneSkeletonIsNotInItsTwins) {
    Handle<SceneObject> plate = SceneObject::Create("Plate"), other = SceneObject::Create("Other");
    plate->Add<Skeleton>()->SetData(Data);
    // Both objects hold the same SkeletonData; a picture written into it would turn up in the
    // other one too.
    other->Add<Skeleton>()->SetData(Data);
    Handle<MatchSkeletonController> match = plate->Add<MatchSkeletonController>();
    match->SkinName = "default";
    match->MatchDatas = {{"lid", "Lid"}};
    plate->Get<Skeleton>()->Player().SetAttachment("lid", "Lid");
    other->Get<Skeleton>()->Player().SetAttachment("lid", "Lid");

    auto steak = Sprite::Whole(Texture::From(Image::Blank(8, 8, White)));
    std::vector<AttachmentRef> pieces = match->ChangeAttachment(steak);
    ASSERT_EQ(pieces.size(), 1u);
    // Sets the attachment again by its name, to see what the name leads to now, and applies it by
    // an advance of no time. Null means an empty slot or a drawing without a picture.
    auto shown = [](Handle<SceneObject> object) {
        SkeletonPlayer& player = object->Get<Skeleton>()->Player();
        player.SetAttachment("lid", "Lid");
        player.Advance(0);
        return player.ShownIn(0) ? player.ShownIn(0)->Picture : nullptr;
    };
    EXPECT_EQ(shown(plate), steak);
    EXPECT_EQ(shown(other), nullptr);
}

}  // namespace
}  // namespace Game
