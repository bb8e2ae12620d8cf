/*
 * Filters log lines by level and hands each one that passes to a single destination. The Log
 * functions go through one default logger to Logger::Write, which asks Writes about the level and
 * then picks the newest LogCapture, else the sink, else stderr. Levels and loggers share one lock,
 * the destinations another, so a line is filtered before it waits for output. SetLevels replaces
 * the whole filter from a text.
 */
#include "Engine/Core/Log.h"

#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <map>
#include <mutex>

namespace Engine {
namespace {

// The position of a name is the numeric value of its LogLevel, which SetLevels relies on when it
// casts an index.
constexpr std::string_view LevelNames[] = {"debug", "info", "warn", "error", "off"};

char Lower(char c) {
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c;
}
std::string Lower(std::string_view text) {
    std::string lower(text);
    std::transform(lower.begin(), lower.end(), lower.begin(), [](char c) { return Lower(c); });
    return lower;
}

// Lock guards both maps. The two atomics let Writes decide without the lock as long as no logger
// has a level of its own.
struct Settings {
    std::mutex Lock;
    std::map<std::string, std::unique_ptr<Logger>> Loggers;  // by lower-case name
    std::map<std::string, LogLevel> Levels;
    std::atomic<LogLevel> Default = LogLevel::Debug;
    std::atomic<bool> HasExceptions = false;
};
// Objects with static storage log while they begin and end, so this one never ends.
Settings& All() {
    static auto& settings = *new Settings;
    return settings;
}

// A sink may log itself: that line is dropped instead of waiting for the sink that wrote it.
struct Output {
    std::mutex Lock;
    std::function<void(const LogLine&)> Sink;
    std::vector<std::function<void(const LogLine&)>> Captures;
};
Output& TheOutput() {
    static auto& output = *new Output;
    return output;
}
// Kept per thread: a line from another thread waits for the output lock, while one from inside a
// sink would lock the same mutex twice on its own thread.
thread_local bool t_writing = false;

void WriteToConsole(const LogLine& line) {
    static const bool colored = isatty(fileno(stderr)) != 0;
    static constexpr char Letters[] = "DIWE";
    auto now = std::chrono::system_clock::now();
    std::time_t seconds = std::chrono::system_clock::to_time_t(now);
    auto fraction = std::chrono::duration_cast<std::chrono::milliseconds>(now.time_since_epoch()).count() % 1000;
    std::tm time{};
    localtime_r(&seconds, &time);

    std::string_view file = line.Site.file_name();
    // Without a slash rfind gives npos, and npos + 1 wraps to 0, so the whole name stays.
    file.remove_prefix(file.rfind('/') + 1);
    const char* start = "";
    if (colored && line.Level >= LogLevel::Warn) start = line.Level == LogLevel::Warn ? "\033[33m" : "\033[31m";
    std::fprintf(stderr, "%s%c %02d:%02d:%02d.%03d%s %s%s%s (%.*s:%u)\n", start,
                 Letters[static_cast<size_t>(line.Level)], time.tm_hour, time.tm_min, time.tm_sec,
                 static_cast<int>(fraction), *start ? "\033[0m" : "", line.Channel == "N/A" ? "" : line.Channel.c_str(),
                 line.Channel == "N/A" ? "" : ": ", line.Text.c_str(), static_cast<int>(file.size()), file.data(),
                 static_cast<unsigned>(line.Site.line()));
}

}  // namespace

// Names that differ only in case share one logger, created with the spelling of the first call.
// The map holds pointers, so a returned reference stays valid as more loggers are added.
Logger& Log::Named(std::string_view name) {
    Settings& all = All();
    std::lock_guard lock(all.Lock);
    auto& logger = all.Loggers[Lower(name)];
    if (!logger) logger.reset(new Logger(name));
    return *logger;
}

// A logger's own level replaces the default in both directions: with default warn and net=debug,
// the logger "Net" writes debug lines. Off is above the other levels, so a threshold of Off lets
// nothing through.
bool Logger::Writes(LogLevel level) const {
    Settings& all = All();
    if (all.HasExceptions) {
        std::lock_guard lock(all.Lock);
        auto found = all.Levels.find(Lower(_name));
        if (found != all.Levels.end()) return level >= found->second && level != LogLevel::Off;
    }
    return level >= all.Default && level != LogLevel::Off;
}

void Logger::Write(LogLevel level, std::string_view message, std::string_view channel, uint32_t rgb,
                   std::source_location site) {
    if (t_writing || !Writes(level)) return;
    LogLine line{level, std::string(message), std::string(channel), _name, site, rgb};
    Output& output = TheOutput();
    std::lock_guard lock(output.Lock);
    t_writing = true;
    try {
        // Only the newest capture gets the line; older captures and the sink don't see it.
        if (!output.Captures.empty())
            output.Captures.back()(line);
        else if (output.Sink)
            output.Sink(line);
        else
            WriteToConsole(line);
    } catch (...) {
        // A sink that throws doesn't lose the line, and its error ends here, so the flag below is
        // cleared and the next line can be written.
        WriteToConsole(line);
    }
    t_writing = false;
}

namespace {
void WriteToDefault(LogLevel level, std::string_view message, std::string_view channel, const Log::Site& site) {
    static Logger& logger = Log::Named("Game");
    logger.Write(level, message, channel, 0xFFFFFF, site);
}
}  // namespace

void Log::Debug(std::string_view message, std::string_view channel, Site site) {
    WriteToDefault(LogLevel::Debug, message, channel, site);
}
void Log::Info(std::string_view message, std::string_view channel, Site site) {
    WriteToDefault(LogLevel::Info, message, channel, site);
}
void Log::Warn(std::string_view message, std::string_view channel, Site site) {
    WriteToDefault(LogLevel::Warn, message, channel, site);
}
void Log::Error(std::string_view message, std::string_view channel, Site site) {
    WriteToDefault(LogLevel::Error, message, channel, site);
}

// "warn, Net=debug" makes Warn the default and stores Debug under "net". Each call starts afresh:
// an empty text brings back debug for every logger, and of several plain levels the last one
// counts.
void Log::SetLevels(std::string_view levels) {
    LogLevel all = LogLevel::Debug;
    std::map<std::string, LogLevel> exceptions;
    std::vector<std::string> unknown;
    while (!levels.empty()) {
        size_t end = levels.find_first_of(" ,;\t\r\n");
        std::string word = Lower(levels.substr(0, end));
        levels.remove_prefix(end == std::string_view::npos ? levels.size() : end + 1);
        // Two separators in a row, as in ", ", leave an empty word between them.
        if (word.empty()) continue;
        size_t equals = word.find('=');
        std::string_view name = std::string_view(word).substr(equals == std::string::npos ? 0 : equals + 1);
        auto found = std::find(std::begin(LevelNames), std::end(LevelNames), name);
        if (found == std::end(LevelNames)) {
            unknown.push_back(word);
        } else {
            auto level = static_cast<LogLevel>(found - std::begin(LevelNames));
            if (equals == std::string::npos)
                all = level;
            else
                exceptions[word.substr(0, equals)] = level;
        }
    }
    {
        // The lock must be released before the warnings below, because logging takes it again in
        // Named and Writes. Those warnings already obey the new levels, so "error foo" hides its
        // own complaint.
        Settings& settings = All();
        std::lock_guard lock(settings.Lock);
        settings.Default = all;
        settings.HasExceptions = !exceptions.empty();
        settings.Levels = std::move(exceptions);
    }
    for (const std::string& word : unknown)
        Warn("The log levels hold \"" + word + "\"; write debug, info, warn, error or off, or Name=debug");
}

// Waits until a line being written is done. An empty function sends the lines back to the console.
void Log::SetSink(std::function<void(const LogLine&)> sink) {
    Output& output = TheOutput();
    std::lock_guard lock(output.Lock);
    output.Sink = std::move(sink);
}

// Shared by the capture and the function it registers. Its own lock lets a test read the lines
// without holding up the output.
struct LogCapture::Content {
    mutable std::mutex Lock;
    std::vector<LogLine> Lines;
};

LogCapture::LogCapture() : _content(std::make_shared<Content>()) {
    Output& output = TheOutput();
    std::lock_guard lock(output.Lock);
    output.Captures.push_back([content = _content](const LogLine& line) {
        std::lock_guard lines(content->Lock);
        content->Lines.push_back(line);
    });
}

// Removes the newest entry, whichever capture that is, so captures must end in the reverse order
// of their creation, as local objects do.
LogCapture::~LogCapture() {
    Output& output = TheOutput();
    std::lock_guard lock(output.Lock);
    output.Captures.pop_back();
}

// Returns a copy, so the caller can go through it while other threads go on logging.
std::vector<LogLine> LogCapture::Lines() const {
    std::lock_guard lock(_content->Lock);
    return _content->Lines;
}

// Takes lines of exactly this level, not of higher ones.
std::vector<std::string> LogCapture::Texts(LogLevel level) const {
    std::vector<std::string> texts;
    for (const LogLine& line : Lines())
        if (line.Level == level) texts.push_back(line.Text);
    return texts;
}

bool LogCapture::Has(std::string_view part) const {
    for (const LogLine& line : Lines())
        if (line.Text.find(part) != std::string::npos) return true;
    return false;
}

void LogCapture::Clear() {
    std::lock_guard lock(_content->Lock);
    _content->Lines.clear();
}

}  // namespace Engine
