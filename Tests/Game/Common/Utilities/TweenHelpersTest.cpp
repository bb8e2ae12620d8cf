/*
 * Checks delayed calls, countdowns and scale animations by stepping the engine's frames by hand,
 * so no real time passes. Each test starts tweens on one star object or on a shared counter of
 * rings, lets some simulated seconds go by and looks at the scale or the count. Running tweens and
 * the stage are global, so the fixture clears both after each test.
 */
#include "Game/Common/Utilities/Common.h"

#include <gtest/gtest.h>

#include "Engine/Core/Frame.h"
#include "Engine/Stage/Stage.h"

namespace Game {
namespace {

class TweenHelpers : public testing::Test {
protected:
    ~TweenHelpers() override {
        Common::CancelAllTween();
        Stage::Clear();
    }
    static void Pass(double seconds) {
        // Taking off half a frame rounds to the nearest count. 0.07 * 100 comes out slightly above
        // 7 in floating point, and without this an eighth frame would run.
        for (int frame = 0; frame < seconds * 100 - 0.5; ++frame) Frame::Step(0.01);
    }
    float Scale() { return Star->LocalScale().X; }
    Callback Ring = [this] { ++Rings; };
    int Rings = 0;
    Handle<SceneObject> Star = SceneObject::Create("Star");
};

TEST_F(TweenHelpers, ADelayedCallCanBeCancelledInEveryWay) {
    Tween first = Common::DelayCall(1, Ring);
    Common::DelayCall(1, Ring, "tip");
    Common::DelayCallLinkObj(Star.Life(), 1, Ring);
    Common::DelayCallLinkObj(Star.Life(), 0.5f, 3, Ring);
    // The only call that survives: the others are killed by handle, by name or with the star, and
    // the last one below is linked to a star already gone.
    Common::DelayCall(1, Ring);
    first.Kill();
    Common::KillByTargetOrId("tip");
    Star->DestroyNow();
    Common::DelayCallLinkObj(Star.Life(), 1, Ring);
    Pass(2);
    EXPECT_EQ(Rings, 1);
}

TEST_F(TweenHelpers, APausedCallGoesOnWhereItWas) {
    // All three are due after 1 second. The two tips stop at 0.5, so only the sign rings at first.
    // Once resumed they need another 0.5: nothing after 0.4, then both, which makes 3.
    for (const char* id : {"tip", "tip", "sign"}) Common::DelayCall(1, Ring, id);
    Pass(0.5);
    Common::PauseByTargetOrId("tip");
    Pass(1);
    EXPECT_EQ(Rings, 1);
    Common::DelayCall(1, Ring);
    Common::PauseAll();
    Common::PlayByTargetOrId("tip");
    Pass(0.4);
    EXPECT_EQ(Rings, 1);
    Pass(2);
    EXPECT_EQ(Rings, 3) << "the nameless one still waits";
}

TEST_F(TweenHelpers, ACountdownTellsWhatIsLeft) {
    std::string story;
    auto tell = [&](int left) { story += std::to_string(left) + " "; };
    Tween call = Common::DelayCallWithPerCall(5.5f, Ring, tell);
    Pass(4.1);
    // Told after each full second: 5 whole seconds less 1 is 4, and so on. Zero is not told, and
    // the remaining half second passes silently before the ring at 5.5.
    EXPECT_EQ(story, "4 3 2 1 ");
    Pass(1.3);
    EXPECT_EQ(Rings, 0);
    Pass(0.2);
    EXPECT_EQ(Rings, 1);

    Common::DelayCallWithPerCall(1.5f, Ring, tell);
    call = Common::DelayCallWithPerCall(2.5f, Ring, nullptr);
    Pass(1.6);
    EXPECT_EQ(Rings, 2);
    call.Kill();  // also in its last stretch
    Pass(2);
    EXPECT_EQ(Rings, 2);
    EXPECT_EQ(story, "4 3 2 1 ");

    double clock = 0;
    call = Common::OneSecondUpdate(10, Star, [&](double left) { clock = left; });
    Pass(3.1);
    // Three full seconds have passed, 10 - 3.
    EXPECT_EQ(clock, 7);
}

TEST_F(TweenHelpers, ScalesGoThroughTheirSteps) {
    Common::DOCustomShake(Star, 1.5f, 1, Ring);
    // The times add up, to 0.5, 0.86, 0.93 and 1 second, the whole length of the shake.
    for (auto [seconds, scale] : {std::pair{0.5, 1.5f}, {0.36, 0.85f}, {0.07, 1.15f}, {0.07, 1.0f}}) {
        Pass(seconds);
        EXPECT_NEAR(Scale(), scale, 0.02f);
    }
    EXPECT_EQ(Rings, 1);

    Common::DOShake(Star, Ring);
    Pass(0.1);
    Common::DOShake(Star, Ring);  // instead of the first one
    Pass(0.2);
    EXPECT_NEAR(Scale(), 2, 0.1f);
    Pass(1);
    EXPECT_EQ(Scale(), 1);
    // The replaced shake never rings, so only one ring joins the earlier one.
    EXPECT_EQ(Rings, 2);

    Common::PlayReviveAnimation(Star);
    Pass(0.4);
    EXPECT_EQ(Scale(), 0);
}

TEST_F(TweenHelpers, ASquashKeepsTheScaleThatTheObjectHas) {
    Star->SetLocalScale(Vec3{2, 3, 1});
    Common::DoElastic(Star);
    Pass(0.05);
    // The factors apply to the object's own scale: 2 becomes 2.14 and 3 becomes 2.79. Animating
    // towards fixed values would lose the odd proportions.
    EXPECT_NEAR(Star->LocalScale().X, 2 * 1.07f, 0.01f);
    EXPECT_NEAR(Star->LocalScale().Y, 3 * 0.93f, 0.01f);
    Pass(0.2);
    EXPECT_EQ(Star->LocalScale(), (Vec3{2, 3, 1}));
}

TEST_F(TweenHelpers, BreathingGoesOnUntilItIsKilled) {
    Tween breath = Common::PlayTransBreathingAnim(Star);
    Pass(0.6);
    EXPECT_NEAR(Scale(), 1.1f, 0.01f);
    Pass(0.6);
    EXPECT_NEAR(Scale(), 1, 0.01f);
    Pass(0.3);
    breath.Kill();
    // Killing leaves the scale where it is and does not reset it to 1.
    float held = Scale();
    Pass(1);
    EXPECT_EQ(Scale(), held);
}

TEST_F(TweenHelpers, ANewCountReplacesTheOldOne) {
    Handle<CanvasText> text = Star->Add<CanvasText>();
    Common::DynamicChangeValue(text, 0, 1000, 1);
    Pass(0.5);
    EXPECT_GT(std::stoi(text->Text), 900) << "fast at first";
    Common::DynamicChangeValue(text, 5, 7, 1);
    Pass(0.01);
    // If the first count were still running, it would write a number above 900 here.
    EXPECT_EQ(text->Text, "5");
    Pass(1.5);
    EXPECT_EQ(text->Text, "7");
}

TEST_F(TweenHelpers, AnAbsentObjectIsNoError) {
    Handle<SceneObject> none;
    Common::ShowNormalScaleShake(none, Ring);
    Common::PlayOpenAnimation(none, Ring);
    Common::DOShake(none, Ring);
    Common::DoElastic(none);
    Common::PlayTransBreathingAnim(none);
    Common::DynamicChangeValue(nullptr, 0, 1, 1);
    Common::OneSecondUpdate(1, none, {});
    Pass(1);
    // Without an object the callback is not called either, so a caller must not wait for it.
    EXPECT_EQ(Rings, 0);
}

}  // namespace
}  // namespace Game
