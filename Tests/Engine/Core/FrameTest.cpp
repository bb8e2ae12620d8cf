/*
 * Drives the engine's frame by hand and checks what a single step does to hooks, clocks and jobs
 * left for the main thread. Hooks are registered by objects at file scope and write to one shared
 * text, which shows their order. Clocks and the drawing switch are global, so tests measure
 * differences and put settings back. The tests at the end cover the seeded random numbers and the
 * type-strict Value.
 */
#include "Engine/Core/Frame.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <string>
#include <thread>

#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Value.h"

namespace Engine {
namespace {

// The hooks stay registered for all tests of this program, so steps taken elsewhere may write here
// too. A test has to set the text before the step it judges.
std::string g_story;
const PhaseHook g_draws(Phase::Draw, [] { g_story += "draw "; });
// Throws only while the text is exactly "broken ". It has to be registered before g_updates: after
// it the text would read "broken update " and nothing would be thrown.
const PhaseHook g_fails(Phase::Update, [] {
    if (g_story == "broken ") throw std::runtime_error("a wheel came off");
});
const PhaseHook g_updates(Phase::Update, [] { g_story += "update "; });

TEST(FrameTest, PhasesRunInTheirOrderAndAFailingHookStopsOnlyItself) {
    LogCapture log;
    g_story = "broken ";
    Frame::Step(0);
    EXPECT_EQ(g_story, "broken update draw ");
    EXPECT_TRUE(log.Has("a wheel came off"));
    g_story.clear();
    Frame::SetDrawing(false);
    Frame::Step(0);
    Frame::SetDrawing(true);
    EXPECT_EQ(g_story, "update ");
}

TEST(FrameTest, ClocksKeepTheirOwnTime) {
    double scaled = Clock::Time(), real = Clock::UnscaledTime();
    Clock::SetScale(0.5);
    Frame::Step(0.2);
    EXPECT_NEAR(Clock::Time() - scaled, 0.1, 1e-9);
    EXPECT_NEAR(Clock::DeltaTime(), 0.1, 1e-9);
    EXPECT_NEAR(Clock::UnscaledDeltaTime(), 0.2, 1e-9);
    Clock::SetScale(1);
    Frame::Step(60);  // the player was away
    // The real clock takes the whole 0.2 + 60 seconds, while the scaled step of the long frame is
    // held below half a second. A negative step counts as zero.
    EXPECT_NEAR(Clock::UnscaledTime() - real, 60.2, 1e-9);
    EXPECT_LT(Clock::DeltaTime(), 0.5);
    Frame::Step(-5);
    EXPECT_EQ(Clock::DeltaTime(), 0);
    EXPECT_NEAR(Clock::UnscaledTime() - real, 60.2, 1e-9);
}

TEST(FrameTest, FixedTimeMovesInSteps) {
    double into = Clock::UnscaledTime() / Clock::FixedStep;
    // Goes to the next whole step: from 10.3 steps it moves 0.7 of one. The added 0.01 skips a
    // boundary that is too close, so 10.995 goes on to 12 and rounding can't leave the clock just
    // short.
    Frame::Step((std::ceil(into + 0.01) - into) * Clock::FixedStep);  // onto a step
    double start = Clock::FixedTime();
    EXPECT_NEAR(start, Clock::UnscaledTime(), 1e-5);
    Frame::Step(0.015);
    EXPECT_EQ(Clock::FixedTime(), start);
    Frame::Step(0.027);
    // 0.015 and 0.027 make 0.042 seconds, of which fixed time shows the whole steps, 0.04.
    EXPECT_NEAR(Clock::FixedTime(), start + 0.04, 1e-9);
}

TEST(FrameTest, TheMainThreadRunsWhatOthersLeaveInOrder) {
    std::string story;
    std::thread([&] {
        EXPECT_FALSE(MainThread::IsCurrent());
        MainThread::Run([&] {
            EXPECT_TRUE(MainThread::IsCurrent());
            story += "a";
            // A job queued by a running job goes behind "b", but still runs in the same frame.
            MainThread::Run([&] { story += "c"; });
        });
        MainThread::Run([&] { story += "b"; });
    }).join();
    EXPECT_EQ(story, "");
    Frame::Step(0);
    EXPECT_EQ(story, "abc");

    LogCapture log;
    // A job that throws ends the run of jobs for this frame. Those behind it are kept and run in
    // the next one.
    MainThread::Run([] { throw std::runtime_error("lost"); });
    MainThread::Run([&] { story += "d"; });
    Frame::Step(0);
    EXPECT_EQ(story, "abc");
    Frame::Step(0);
    EXPECT_EQ(story, "abcd");
    EXPECT_EQ(log.Count(LogLevel::Error), 1u);
}

TEST(RandomTest, ASeedGivesTheSameNumbersForEver) {
    Random random(42);
    std::vector<int> numbers;
    for (int i = 0; i < 8; ++i) numbers.push_back(random.Range(0, 100));
    EXPECT_EQ(numbers, (std::vector<int>{83, 95, 66, 54, 68, 91, 49, 24}));
    std::vector<int> cards{1, 2, 3, 4, 5, 6};
    // Shuffle draws on from the same generator, so its result also depends on the eight draws
    // before it.
    random.Shuffle(cards);
    EXPECT_EQ(cards, (std::vector<int>{5, 4, 2, 3, 6, 1}));
}

TEST(RandomTest, RangesKeepTheirEnds) {
    Random random(1);
    EXPECT_EQ(random.Range(5, 5), 5);
    EXPECT_EQ(random.Range(5, 2), 5);
    int lowest = 9, highest = 0;
    for (int i = 0; i < 1000; ++i) {
        int n = random.Range(2, 5);
        lowest = std::min(lowest, n);
        highest = std::max(highest, n);
        float ratio = random.Ratio();
        ASSERT_TRUE(ratio >= 0 && ratio <= 1);
    }
    EXPECT_EQ(lowest, 2);
    // The upper end is excluded: Range(2, 5) gives 2 to 4. An empty or reversed range gives its
    // first argument.
    EXPECT_EQ(highest, 4);
    // The span of this range is 4294967295, more than an int holds.
    int widest = random.Range(std::numeric_limits<int>::min(), std::numeric_limits<int>::max());
    EXPECT_LT(widest, std::numeric_limits<int>::max());
}

TEST(ValueTest, GivesItsContentOnlyAsItsExactType) {
    Value five = 5, text = "five", none = nullptr;
    EXPECT_EQ(five.Or(0), 5);
    // Not even a wider integer type gets at the int. A literal, however, is held as std::string.
    EXPECT_EQ(five.As<int64_t>(), nullptr);
    EXPECT_EQ(*text.As<std::string>(), "five");
    EXPECT_TRUE(none.IsEmpty());
    EXPECT_EQ(Value(five).Or(0), 5);
}

}  // namespace
}  // namespace Engine
