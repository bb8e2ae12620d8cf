/*
 * Passes lines with their colour and call site to the engine's logger named Game. The four public
 * functions differ just in the level they hand to Write.
 */
#include "Game/Common/Logging/Logger.h"

#include "Game/Common/Utilities/Settings.h"

namespace Game {
namespace {

void Write(LogLevel level, std::string_view message, std::string_view channel, Color color, const Log::Site& site) {
    static Engine::Logger& logger = Log::Named("Game");
    if (!logger.Writes(level)) return;
    uint32_t packed = color.Packed();
    // Packed has red in its lowest byte, while the logger is handed red in the third: tomato turns
    // from 0x4763ff into 0xff6347. The top byte is dropped.
    uint32_t rgb = (packed & 0xFF) << 16 | (packed & 0xFF00) | (packed >> 16 & 0xFF);
    logger.Write(level, message, channel, rgb, site);
}

}  // namespace

void Logger::Debug(std::string_view message, std::string_view channel, Color color, Site site) {
    Write(LogLevel::Debug, message, channel, color, site);
}
void Logger::Info(std::string_view message, std::string_view channel, Color color, Site site) {
    Write(LogLevel::Info, message, channel, color, site);
}
void Logger::Warn(std::string_view message, std::string_view channel, Color color, Site site) {
    Write(LogLevel::Warn, message, channel, color, site);
}
void Logger::Error(std::string_view message, std::string_view channel, Color color, Site site) {
    Write(LogLevel::Error, message, channel, color, site);
}

void Logger::Configure() {
    // Without the setting, "debug" is used.
    Log::SetLevels(Settings::Get("LogLevels", "debug"));
}

REGISTER_CLASS(LogManager);
REGISTER_CLASS(DebugCheckProfiler);

void LogManager::OnCreate() {
    Log::SetLevels("off");
}

}  // namespace Game
