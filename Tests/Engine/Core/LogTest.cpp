/*
 * Checks what a log line carries, how levels filter it and who receives it. A LogCapture collects
 * lines while it lives, and the newest one takes them from those around it. Levels and the sink
 * are shared by the whole program, so the tests that change them also set them back.
 */
#include "Engine/Core/Log.h"

#include <gtest/gtest.h>

#include <thread>

namespace Engine {
namespace {

TEST(Log, LineCarriesLevelChannelAndThePlaceOfTheCall) {
    LogCapture log;
    Log::Warn("The pan is hot", "Kitchen");
    // Has to stand directly below the Warn call, as the place is worked out from this line's
    // number.
    unsigned line = __LINE__ - 1;
    Log::Info("Open");

    auto lines = log.Lines();
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_EQ(lines[0].Level, LogLevel::Warn);
    EXPECT_EQ(lines[0].Text, "The pan is hot");
    EXPECT_EQ(lines[0].Channel, "Kitchen");
    EXPECT_EQ(lines[0].Site.line(), line);
    EXPECT_TRUE(std::string_view(lines[0].Site.file_name()).ends_with("LogTest.cpp"));
    EXPECT_EQ(lines[1].Channel, "N/A");
    EXPECT_EQ(log.Count(LogLevel::Warn), 1u);
}

TEST(Log, NamesOfLoggersIgnoreCase) {
    EXPECT_EQ(&Log::Named("Kitchen"), &Log::Named("KITCHEN"));
    EXPECT_NE(&Log::Named("Kitchen"), &Log::Named("Cellar"));
}

TEST(Log, LevelsDecideForAllAndForOneName) {
    LogCapture log;
    // A bare level holds for all loggers, name=level for one, whatever its case. The word "loud"
    // is neither and is reported in the log.
    Log::SetLevels("warn Cellar=debug attic=off loud");
    EXPECT_TRUE(log.Has("loud"));
    log.Clear();

    Log::Info("not written");
    Log::Named("Cellar").Write(LogLevel::Debug, "a mouse");
    // Even an error is dropped, because attic is off; the mouse gets through at Debug, since
    // Cellar has its own level below the general one.
    Log::Named("Attic").Write(LogLevel::Error, "a ghost");
    Log::Error("written");
    Log::SetLevels("");
    Log::Debug("all again");

    std::vector<std::string> texts;
    for (const LogLine& line : log.Lines()) texts.push_back(line.Text);
    EXPECT_EQ(texts, (std::vector<std::string>{"a mouse", "written", "all again"}));
}

TEST(Log, InnermostCaptureTakesTheLines) {
    LogCapture outer;
    {
        LogCapture inner;
        Log::Error("inside");
        EXPECT_TRUE(inner.Has("inside"));
    }
    Log::Error("outside");
    EXPECT_EQ(outer.Texts(LogLevel::Error), std::vector<std::string>{"outside"});
}

TEST(Log, AnyThreadMayWriteAndAFailingSinkStopsNobody) {
    int written = 0;
    Log::SetSink([&](const LogLine&) {
        // A plain int, so the exact count of 400 needs the sink to be called by one thread at a
        // time. The line logged inside the sink must not come back to it, or the count would be
        // higher.
        ++written;
        Log::Info("a sink that logs must not wait for itself");
    });
    {
        // The threads are joined when this vector goes out of scope, so they have finished before
        // the sink is removed.
        std::vector<std::jthread> threads;
        for (int i = 0; i < 4; ++i)
            threads.emplace_back([] {
                for (int n = 0; n < 100; ++n) Log::Info("x");
            });
    }
    // The sink refers to a local variable and has to go before the test returns.
    Log::SetSink(nullptr);
    EXPECT_EQ(written, 400);
}

}  // namespace
}  // namespace Engine
