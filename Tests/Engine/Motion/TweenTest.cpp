#include "Engine/Motion/Tween.h"

#include <gtest/gtest.h>

#include <chrono>
#include <stdexcept>
#include <string>
#include <vector>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"

namespace Engine {
namespace {

struct Lamp : Object {
    float Light = 0;
    void Break() { EndLife(); }
};

class TweenTest : public testing::Test {
protected:
    ~TweenTest() override {
        Tween::KillAll();
        Pass(0);
        Clock::SetScale(1);
    }
    static void Pass(double seconds) {
        for (; seconds > 0.1; seconds -= 0.1) Frame::Step(0.1);
        Frame::Step(seconds);
    }
    Tween Light(float from, float to, float seconds) {
        return Tween::FromTo<float>(LifeId(lamp), from, to, seconds, [this](float l) { lamp.Light = l; })
            .SetEase(Ease::Linear);
    }
    std::function<void()> Note(std::string word) {
        return [this, word] { story += word + " "; };
    }

    Lamp lamp;
    std::string story;
};

TEST_F(TweenTest, CallsComeInOrderAndTheEndIsExact) {
    Light(1, 3, 0.3f).OnStart(Note("start")).OnStep(Note("step")).OnLoop(Note("loop")).OnComplete(Note("done"));
    Frame::Step(0);
    EXPECT_FLOAT_EQ(lamp.Light, 1);
    Frame::Step(0.15);
    EXPECT_FLOAT_EQ(lamp.Light, 2);
    Frame::Step(0.25);
    EXPECT_EQ(lamp.Light, 3);
    Frame::Step(0.25);
    EXPECT_EQ(story, "start step step step loop done ");
    EXPECT_EQ(Tween::ActiveCount(), 0);
}

TEST_F(TweenTest, TheStartIsReadWhenTheDelayIsOver) {
    Tween::To<float>(
        lamp, [this] { return lamp.Light; }, [this](float l) { lamp.Light = l; }, 10, 0.2f)
        .SetDelay(0.2f)
        .SetEase(Ease::Linear);
    Frame::Step(0.15);
    EXPECT_EQ(lamp.Light, 0);
    lamp.Light = 6;
    Frame::Step(0.15);
    EXPECT_FLOAT_EQ(lamp.Light, 8);
}

TEST_F(TweenTest, KillLeavesTheValueAndCallsNothing) {
    Tween tween = Light(0, 1, 1).OnComplete(Note("done"));
    Frame::Step(0.25);
    tween.Kill();
    Pass(2);
    EXPECT_FLOAT_EQ(lamp.Light, 0.25f);
    EXPECT_EQ(story, "");
    EXPECT_FALSE(tween.IsActive());
}

TEST_F(TweenTest, KillWithCompleteRunsEverythingInsideTheCall) {
    Light(0, 1, 1).OnStart(Note("start")).OnStep(Note("step")).OnComplete(Note("done"));
    Tween::KillAllOf(lamp, true);
    EXPECT_EQ(lamp.Light, 1);
    EXPECT_EQ(story, "start step done ");

    Tween endless = Light(5, 6, 1).SetLoops(-1).OnComplete(Note("never"));
    endless.Kill(true);
    EXPECT_EQ(lamp.Light, 1);
    EXPECT_EQ(story, "start step done ");
}

TEST_F(TweenTest, ADeadTargetEndsItsTweensSilently) {
    LogCapture log;
    Tween tween = Light(0, 1, 0.2f).OnStep(Note("step")).OnComplete(Note("done"));
    lamp.Break();
    Pass(1);
    EXPECT_EQ(story, "");
    EXPECT_FALSE(tween.IsActive());
    EXPECT_TRUE(log.Lines().empty());
}

TEST_F(TweenTest, LoopsRestartOrReturn) {
    Light(0, 1, 0.2f).SetLoops(3).OnLoop(Note("loop")).OnComplete(Note("done"));
    Frame::Step(0);
    Frame::Step(0.3);
    EXPECT_FLOAT_EQ(lamp.Light, 0.5f);
    Pass(0.3);
    EXPECT_EQ(lamp.Light, 1);
    EXPECT_EQ(story, "loop loop loop done ");

    Light(0, 1, 0.2f).SetLoops(2, true);
    Frame::Step(0);
    Frame::Step(0.25);
    EXPECT_FLOAT_EQ(lamp.Light, 0.75f);
    Frame::Step(0.15);
    EXPECT_EQ(lamp.Light, 0);
}

TEST_F(TweenTest, CallbacksMayEndAndStartTweens) {
    Tween own;
    own = Light(0, 1, 1).OnStep([&] { own.Kill(true); }).OnComplete([&] {
        Tween::KillAll();
        Light(4, 5, 1);
        story += "done ";
    });
    Tween other = Light(8, 9, 1);
    Frame::Step(0.1);
    EXPECT_EQ(story, "done ");
    EXPECT_FALSE(other.IsActive());
    EXPECT_EQ(lamp.Light, 4);  // what was started meanwhile shows its start in the same frame
    EXPECT_EQ(Tween::ActiveCount(), 1);
}

TEST_F(TweenTest, AChainOfCallsWithoutDelayTakesAFrameForEach) {
    int calls = 0;
    std::function<void()> again = [&] {
        ++calls;
        Tween::Delay(0, again);
    };
    Tween::Delay(0, again);
    Frame::Step(0.1);
    Frame::Step(0.1);
    EXPECT_EQ(calls, 2);
}

TEST_F(TweenTest, AFailingCallbackEndsOnlyItsTween) {
    LogCapture log;
    Light(0, 1, 0.2f).OnStep([] { throw std::runtime_error("the bulb fell out"); }).OnComplete(Note("broken"));
    Light(0, 1, 0.2f).OnComplete(Note("whole"));
    Pass(0.1);
    Pass(0.5);
    EXPECT_EQ(story, "whole ");
    EXPECT_EQ(log.Count(LogLevel::Error), 1u);
    EXPECT_TRUE(log.Has("the bulb fell out"));
}

TEST_F(TweenTest, PauseSpeedAndTimeScale) {
    Tween tween = Light(0, 1, 1);
    Tween real = Tween::FromTo<double>({}, 0, 1, 1, [](double) {}).SetUnscaled();
    Frame::Step(0);
    Tween::PauseAllOf(lamp);
    EXPECT_TRUE(tween.IsPaused());
    Frame::Step(0.25);
    EXPECT_EQ(lamp.Light, 0);
    Tween::PlayAllOf(lamp);
    tween.SetSpeed(2);
    Frame::Step(0.25);
    EXPECT_FLOAT_EQ(lamp.Light, 0.5f);
    Clock::SetScale(0);
    Pass(0.6);
    EXPECT_FLOAT_EQ(lamp.Light, 0.5f);
    EXPECT_FALSE(real.IsActive());
}

TEST_F(TweenTest, WholeNumbersAreTheNearest) {
    std::vector<int> seen;
    Tween::FromTo<int>({}, 0, 5, 1, [&](int n) { seen.push_back(n); }).SetEase(Ease::Linear);
    Frame::Step(0);
    for (int i = 0; i < 10; ++i) Frame::Step(0.1);
    EXPECT_EQ(seen, (std::vector<int>{0, 0, 1, 2, 2, 2, 3, 4, 4, 4, 5}));

    int64_t coins = 0, most = std::numeric_limits<int64_t>::max();
    Tween::FromTo<int64_t>({}, 0, most, 1, [&](int64_t n) { coins = n; }).SetEase(Ease::BackOut);
    Frame::Step(0);
    for (int i = 0; i < 11; ++i) {
        Frame::Step(0.1);
        EXPECT_GT(coins, 0);
    }
    EXPECT_EQ(coins, most);
}

TEST_F(TweenTest, DelayedCallsAnswerToTheirIdAndOwner) {
    Tween::Delay(1, Note("cancelled")).SetId(7);
    Tween::Delay(1, Note("hurried")).SetId("soon");
    Tween::Delay(1, Note("orphaned"), lamp);
    Tween::Delay(0.2f, Note("late"));
    Tween::KillById(7);
    Tween::KillById("soon", true);
    EXPECT_EQ(story, "hurried ");
    lamp.Break();
    Pass(0.1);
    Pass(2);
    EXPECT_EQ(story, "hurried late ");
}

TEST_F(TweenTest, WhoeverAwaitsATweenGoesOnHoweverItEnds) {
    auto wait = [this](Tween tween, std::string word) -> Task<> {
        co_await tween.WaitForEnd();
        story += word + " ";
    };
    Tween killed = Light(0, 1, 1);
    Lamp other;
    Tween lost = Tween::FromTo<float>(other, 0, 1, 1, [](float) {});
    wait(killed, "killed").Detach();
    wait(lost, "lost").Detach();
    wait(Light(0, 1, 0.1f).OnComplete(Note("call")), "done").Detach();
    killed.Kill();
    EXPECT_EQ(story, "killed ");
    other.Break();
    Pass(0.1);
    Pass(0.2);
    EXPECT_EQ(story, "killed lost call done ");
    wait(killed, "past").Detach();
    EXPECT_TRUE(story.ends_with("past "));
}

TEST_F(TweenTest, ASequencePlaysItsPartsInTheirOrder) {
    Tween whole = Sequence(lamp)
                      .Append(Light(0, 1, 0.2f).OnComplete(Note("lit")))
                      .Call(Note("call"))
                      .Wait(0.2f)
                      .Append(Light(1, 3, 0.2f).OnStart(Note("brighter")))
                      .Join(Tween::Delay(0.1f, Note("beside")))
                      .CallAt(0.1f, Note("early"))
                      .Start()
                      .OnComplete(Note("done"));
    Frame::Step(0);
    Frame::Step(0.05);
    EXPECT_FLOAT_EQ(lamp.Light, 0.25f);
    Frame::Step(0.3);
    EXPECT_EQ(story, "lit early call ");  // in one long frame each part runs to its end, in the order of their starts
    Frame::Step(0.2);
    EXPECT_FLOAT_EQ(lamp.Light, 2.5f);
    EXPECT_TRUE(whole.IsActive());
    Frame::Step(0.2);
    EXPECT_EQ(story, "lit early call brighter beside done ");
}

TEST_F(TweenTest, AKilledSequenceStopsWhereItIs) {
    Tween whole = Sequence().Append(Light(0, 1, 0.2f)).Call(Note("call")).Start();
    Frame::Step(0);
    Frame::Step(0.1);
    whole.Kill();
    Pass(1);
    EXPECT_FLOAT_EQ(lamp.Light, 0.5f);
    EXPECT_EQ(story, "");

    Sequence().Append(Light(0, 1, 0.2f)).Call(Note("call")).Append(Light(1, 7, 0.2f)).Start().Kill(true);
    EXPECT_EQ(lamp.Light, 7);
    EXPECT_EQ(story, "call ");
}

TEST_F(TweenTest, ASequenceBeginsItsLoopsAsItBeganTheFirst) {
    float height = 5;
    auto rise = Tween::To<float>({}, [&] { return height; }, [&](float h) { height = h; }, 1, 0.1f);
    Sequence()
        .Append(Light(0, 1, 0.1f))
        .Append(rise.SetRelative().SetEase(Ease::Linear))
        .Call(Note("call"))
        .Start()
        .SetLoops(2);
    Frame::Step(0);
    Frame::Step(0.2);
    EXPECT_FLOAT_EQ(height, 6);
    Frame::Step(0.05);
    EXPECT_FLOAT_EQ(height, 5);
    EXPECT_FLOAT_EQ(lamp.Light, 0.5f);
    Pass(0.3);
    EXPECT_FLOAT_EQ(height, 6);
    EXPECT_EQ(story, "call call ");
}

TEST_F(TweenTest, ASequenceRunsBackOnItsReturn) {
    Sequence().Append(Light(0, 1, 0.1f)).Append(Light(1, 3, 0.1f)).Start().SetLoops(3, true);
    std::vector<float> seen;
    Frame::Step(0);
    for (int i = 0; i < 6; ++i) {
        Frame::Step(0.1);
        seen.push_back(lamp.Light);
    }
    EXPECT_EQ(seen, (std::vector<float>{1, 3, 1, 0, 1, 3}));
}

TEST_F(TweenTest, CallbacksThatHoldTheirTweenAreFreedAtItsEnd) {
    auto held = std::make_shared<int>();
    Tween tween = Light(0, 1, 0.1f);
    tween.OnComplete([tween, held] {});
    Pass(0.05);
    EXPECT_EQ(held.use_count(), 2);
    Pass(0.2);
    EXPECT_EQ(held.use_count(), 1);
}

TEST_F(TweenTest, EasesAndCurvesBeginAndEndWhereTheyShould) {
    for (Ease ease : EnumValues<Ease>()) {
        EXPECT_EQ(Apply(ease, 0), 0) << EnumName(ease);
        EXPECT_EQ(Apply(ease, 1), 1) << EnumName(ease);
        EXPECT_NEAR(Apply(ease, 0.0001f), 0, 0.02f) << EnumName(ease);
        EXPECT_NEAR(Apply(ease, 0.9999f), 1, 0.02f) << EnumName(ease);
    }
    struct Case {
        Ease Curve;
        float At, Value;
    };
    for (const Case& c : std::vector<Case>{{Ease::QuadOut, 0.5f, 0.75f},
                                           {Ease::SineIn, 0.5f, 0.29289f},
                                           {Ease::CubicInOut, 0.25f, 0.0625f},
                                           {Ease::BackOut, 0.5f, 1.0877f},
                                           {Ease::BounceOut, 0.5f, 0.765625f},
                                           {Ease::ElasticOut, 0.15f, 1.35355f}})
        EXPECT_NEAR(Apply(c.Curve, c.At), c.Value, 1e-4f) << EnumName(c.Curve);

    Curve hill{{{0, 0, 0, 0}, {0.5f, 2, 0, 0}, {1, 0, 0, 0}}};
    EXPECT_FLOAT_EQ(hill.At(0.25f), 1);
    Light(0, 1, 0.2f).SetCurve(hill);
    Frame::Step(0);
    Frame::Step(0.1);
    EXPECT_FLOAT_EQ(lamp.Light, 2);
    Frame::Step(0.1);
    EXPECT_EQ(lamp.Light, 0);
}

TEST_F(TweenTest, APathGoesThroughItsPointsWithEvenSpeed) {
    SmoothPath straight({{0, 0}, {10, 0}});
    EXPECT_FLOAT_EQ(straight.Length(), 10);
    EXPECT_FLOAT_EQ(straight.At(0.3f).X, 3);

    SmoothPath bow({{0, 0}, {1, 5}, {10, 0}});
    EXPECT_EQ(bow.At(0), (Vec3{0, 0}));
    EXPECT_EQ(bow.At(1), (Vec3{10, 0}));
    float nearest = 100;
    for (int i = 0; i < 100; ++i) {
        Vec3 a = bow.At(static_cast<float>(i) / 100), b = bow.At(static_cast<float>(i + 1) / 100);
        EXPECT_NEAR((b - a).Length(), bow.Length() / 100, 0.02f);
        nearest = std::min(nearest, (a - Vec3{1, 5}).Length());
    }
    EXPECT_LT(nearest, 0.1f);
    EXPECT_EQ(SmoothPath({}).At(0.5f), Vec3());
}

TEST_F(TweenTest, AShakeFadesAndEndsAtRest) {
    std::vector<Vec3> offsets;
    Shake(lamp, 1, 10, 10, 90, [&](Vec3 offset) { offsets.push_back(offset); });
    Frame::Step(0);
    for (int i = 0; i < 50; ++i) Frame::Step(0.02);
    float early = 0, late = 0;
    for (size_t i = 0; i < 20; ++i) early = std::max(early, offsets[i].Length());
    for (size_t i = 40; i < 50; ++i) late = std::max(late, offsets[i].Length());
    EXPECT_GT(early, 5);
    EXPECT_LT(late, 4);
    EXPECT_EQ(offsets.back(), Vec3());
}

}  // namespace
}  // namespace Engine
