/*
 * Checks what a log line carries and what keeps it from being written, with a LogCapture that
 * collects the lines. The level comes from a setting that takes effect through Logger::Configure,
 * and a LogManager in the scene silences even errors.
 */
#include "Game/Common/Logging/Logger.h"

#include <gtest/gtest.h>

#include "Game/Common/Utilities/Settings.h"

namespace Game {
namespace {

TEST(Logger, ALineCarriesChannelColourAndCaller) {
    LogCapture log;
    Logger::Warn("The pan is hot");
    Logger::Error("The pan burns", "装修", Colors::yellow);
    std::vector<LogLine> lines = log.Lines();
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_EQ(lines[0].Channel, "N/A");
    // Without a channel and a colour a line gets N/A and white.
    EXPECT_EQ(lines[0].Rgb, 0xFFFFFFu);
    EXPECT_EQ(lines[1].Channel, "装修");
    EXPECT_EQ(lines[1].Rgb, 0xFFFF00u);
    EXPECT_TRUE(std::string_view(lines[1].Site.file_name()).ends_with("LoggerTest.cpp"));
}

TEST(Logger, TheSettingDecidesWhatIsWritten) {
    LogCapture log;
    Settings::Set("LogLevels", "warn");
    Logger::Configure();
    Logger::Info("The water boils");
    Logger::Warn("The milk boils over");
    EXPECT_EQ(log.Lines().size(), 1u);

    Handle<SceneObject> silencer = SceneObject::Create("Silencer");
    silencer->Add<LogManager>();
    Logger::Error("Nobody hears this");
    EXPECT_EQ(log.Lines().size(), 1u);
    silencer->DestroyNow();
    // The level is shared with later tests; left at warn, it would swallow their info lines.
    Settings::Set("LogLevels", "debug");
    Logger::Configure();
}

}  // namespace
}  // namespace Game
