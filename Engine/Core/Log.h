// Messages to the people who build the game. Any thread may log; nothing here ever fails or stops the game.
//
//     Log::Warn("The layout names no font", "UI");
//
// Never log what belongs to the player alone: save texts, session ids, signed addresses, receipts.
// A test keeps the lines off the console and looks at them with a LogCapture.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <source_location>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

enum class LogLevel { Debug, Info, Warn, Error, Off };

struct LogLine {
    LogLevel Level = LogLevel::Info;
    std::string Text;
    std::string Channel;
    std::string Logger;
    std::source_location Site;
    uint32_t Rgb = 0xFFFFFF;  // the colour that the message asked for
};

class Logger;
namespace Log {
// The logger of that name in any case, made at the first call. The plain calls below write to the one named "Game".
Logger& Named(std::string_view name);
}  // namespace Log

// A named source of lines with a level of its own. It lives as long as the program.
class Logger {
public:
    bool Writes(LogLevel level) const;
    void Write(LogLevel level, std::string_view message, std::string_view channel = "N/A", uint32_t rgb = 0xFFFFFF,
               std::source_location site = std::source_location::current());
    const std::string& Name() const { return _name; }

private:
    friend Logger& Log::Named(std::string_view name);
    explicit Logger(std::string_view name) : _name(name) {}
    std::string _name;
};

namespace Log {

using Site = std::source_location;

void Debug(std::string_view message, std::string_view channel = "N/A", Site site = Site::current());
void Info(std::string_view message, std::string_view channel = "N/A", Site site = Site::current());
void Warn(std::string_view message, std::string_view channel = "N/A", Site site = Site::current());
void Error(std::string_view message, std::string_view channel = "N/A", Site site = Site::current());

// Sets the lowest level that is written: "info" for everyone, "warn Assets=debug Http=off" with exceptions by logger
// name. Replaces the former levels. Words that mean nothing are reported and skipped.
void SetLevels(std::string_view levels);

// Where the lines go instead of the console; null brings the console back. Called from any thread, one line at a time.
void SetSink(std::function<void(const LogLine&)> sink);

}  // namespace Log

// Takes all lines while it lives, from all threads; the innermost one wins.
class LogCapture {
public:
    LogCapture();
    ~LogCapture();
    LogCapture(const LogCapture&) = delete;
    LogCapture& operator=(const LogCapture&) = delete;

    std::vector<LogLine> Lines() const;
    std::vector<std::string> Texts(LogLevel level) const;
    size_t Count(LogLevel level) const { return Texts(level).size(); }
    bool Has(std::string_view part) const;  // whether any line holds this text
    void Clear();

private:
    struct Content;
    std::shared_ptr<Content> _content;
};

}  // namespace Engine
