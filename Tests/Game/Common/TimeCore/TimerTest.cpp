/*
 * Runs timers and delayed calls frame by frame and counts how often they ring. Tests register a
 * timer with the shared callback Ring, move time on with Pass or a single Frame::Step, and then
 * look at Rings and the state of the timer. The timer manager and the clock scale are global, so
 * the fixture cleans up both after each test.
 */
#include "Game/Common/TimeCore/Timer.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "Engine/Core/Frame.h"
#include "Game/Common/TimeCore/DelayCallUtils.h"

namespace Game {
namespace {

class Timers : public testing::Test {
protected:
    ~Timers() override {
        // Ring points to this fixture, so a timer that outlived it would call into a destroyed
        // object.
        TimerManager::Instance()->CancelAllTimers();
        Clock::SetScale(1);
    }
    static void Pass(double seconds) {
        // Steps of 0.1 seconds; half a frame is taken off so that a rounding error cannot add one.
        // For 1.5 the limit is 14.5, which gives 15 frames.
        for (int frame = 0; frame < seconds * 10 - 0.5; ++frame) Frame::Step(0.1);
    }
    Callback Ring = [this] { ++Rings; };
    int Rings = 0;
    LogCapture Log;
};

TEST_F(Timers, ACountdownTellsWhatRemainsAndRingsOnce) {
    float remaining = -1;
    TimerRef timer = Timer::Register(2, Ring, {.OnUpdate = [&](float seconds) { remaining = seconds; }});
    Pass(1.5);
    EXPECT_NEAR(remaining, 0.5, 0.01);
    EXPECT_NEAR(timer->GetRatioComplete(), 0.75, 0.01);
    Pass(5);
    EXPECT_EQ(remaining, 0);
    EXPECT_EQ(Rings, 1);
    EXPECT_TRUE(timer->IsCompleted());
}

TEST_F(Timers, OnlyRealTimePassesWhileTheGameStandsStill) {
    int realRings = 0;
    Timer::Register(1, Ring);
    Timer::Register(1, [&] { ++realRings; }, {.UsesRealTime = true});
    Clock::SetScale(0);
    Pass(3);
    EXPECT_EQ(Rings, 0);
    EXPECT_EQ(realRings, 1);
}

TEST_F(Timers, APauseTakesNothingFromTheRun) {
    TimerRef timer = Timer::Register(2, Ring);
    Pass(1);
    timer->Pause();
    Pass(5);
    EXPECT_NEAR(timer->GetTimeElapsed(), 1, 0.01);
    timer->Resume();
    // 1 second before the pause and 0.8 after it make 1.8 of 2; the next 0.3 completes the run.
    Pass(0.8);
    EXPECT_EQ(Rings, 0);
    Pass(0.3);
    EXPECT_EQ(Rings, 1);
}

TEST_F(Timers, ACancelledOneKeepsItsElapsedTimeAndNeverRings) {
    TimerRef timer = Timer::Register(2, Ring);
    Pass(1);
    Timer::Cancel(timer);
    Timer::Cancel(nullptr);
    // Cancelling is final: resuming must not bring the timer back.
    Timer::Resume(timer);
    Pass(5);
    EXPECT_TRUE(timer->IsDone());
    EXPECT_NEAR(timer->GetTimeElapsed(), 1, 0.01);
    EXPECT_EQ(Rings, 0);
}

TEST_F(Timers, CancelledByItsOwnUpdateOnTheLastFrameItDoesNotRing) {
    // Declared first, because the update callback refers to it, and filled when Register returns.
    TimerRef timer;
    timer = Timer::Register(1, Ring, {.OnUpdate = [&](float remaining) {
                                // The update with 0 remaining comes before the ring in the same
                                // frame, so a cancel made here still prevents it.
                                if (remaining <= 0) timer->Cancel();
                            }});
    Pass(2);
    EXPECT_TRUE(timer->IsCancelled());
    EXPECT_EQ(Rings, 0);
}

TEST_F(Timers, ALoopRingsOnceInALongFrameAndStartsAnew) {
    TimerRef timer = Timer::Register(1, Ring, {.IsLooped = true, .UsesRealTime = true});
    // Three periods fit into 3.7 seconds, but it rings once and the surplus is not carried over:
    // 0.8 seconds later it is still silent, and at 1.1 it rings.
    Frame::Step(3.7);
    EXPECT_EQ(Rings, 1);
    Pass(0.8);
    EXPECT_EQ(Rings, 1);
    Pass(0.3);
    EXPECT_EQ(Rings, 2);
    // The running round is still finished, which gives the third and last ring.
    timer->IsLooped = false;
    Pass(5);
    EXPECT_EQ(Rings, 3);
}

TEST_F(Timers, TheEndOfTheLinkedObjectEndsIt) {
    Handle<SceneObject> shelf = SceneObject::Create("Shelf");
    TimerRef timer = Timer::Register(1, Ring, {.IsLooped = true, .LinkedObject = shelf.Life()});
    shelf->DestroyNow();
    Pass(3);
    EXPECT_TRUE(timer->IsDone());
    EXPECT_EQ(Rings, 0);
}

TEST_F(Timers, AFailingOneFailsOnceAndHoldsUpNoOther) {
    // Registered before Ring, so its exception would stop the second timer if it got out. One
    // error in three seconds shows that it is not tried again.
    Timer::Register(1, [] { throw std::runtime_error("the bell is broken"); });
    Timer::Register(1, Ring);
    Pass(3);
    EXPECT_EQ(Rings, 1);
    EXPECT_EQ(Log.Count(LogLevel::Error), 1u);
    EXPECT_TRUE(Log.Has("the bell is broken"));
}

TEST_F(Timers, OneThatACallbackRegistersWaitsForTheNextFrame) {
    // Even a timer of zero length is not run in the frame that registers it, so callbacks that
    // register each other cannot trap a frame in a loop.
    Timer::Register(0, [this] { Timer::Register(0, Ring); });
    Frame::Step(0.1);
    EXPECT_EQ(Rings, 0);
    Frame::Step(0.1);
    EXPECT_EQ(Rings, 1);
}

TEST_F(Timers, DelayedCallsCountBegunSecondsAsWholeOnes) {
    std::string story;
    // Rounded up to three updates, one after each second; the end comes together with the third.
    DelayCallUtils::DelaySecondCall(2.5f, [&] { story += "u"; }, [&] { story += "."; });
    // Less than a second: the end comes almost at once, without an update.
    DelayCallUtils::DelaySecondCall(0.5f, [&] { story += "never"; }, [&] { story += "0"; });
    Pass(0.2);
    EXPECT_EQ(story, "0");
    Pass(2.5);
    EXPECT_EQ(story, "0uu");
    Pass(1);
    EXPECT_EQ(story, "0uuu.");
}

TEST_F(Timers, DelayedCallsCountFrames) {
    std::string story;
    DelayCallUtils::DelayFrameCall(3, [&] { story += "u"; }, [&] { story += "."; });
    // Has no callbacks at all, and must run out without disturbing the other call.
    DelayCallUtils::DelayFrameCall(2, nullptr);
    Pass(0.2);
    EXPECT_EQ(story, "uu");
    Pass(0.1);
    EXPECT_EQ(story, "uuu.");
}

}  // namespace
}  // namespace Game
