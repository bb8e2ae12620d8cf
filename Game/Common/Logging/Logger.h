// Lines for developers in a colour of their own. Log does the same for all others; both end up in the same place.
//
//     Logger::Warn("The pet has no bed", "装修", Colors::yellow);
#pragma once

#include <optional>
#include <string_view>

#include "Engine/Core/Log.h"
#include "Engine/Stage/Component.h"
#include "Game/Common/Logging/Colors.h"

namespace Game {

namespace Logger {

using Site = Log::Site;
constexpr std::string_view NoChannel = "N/A";

void Debug(std::string_view message, std::string_view channel = NoChannel, Color color = White,
           Site site = Site::current());
void Info(std::string_view message, std::string_view channel = NoChannel, Color color = White,
          Site site = Site::current());
void Warn(std::string_view message, std::string_view channel = NoChannel, Color color = White,
          Site site = Site::current());
void Error(std::string_view message, std::string_view channel = NoChannel, Color color = White,
           Site site = Site::current());

// Which lines are written at all, by the setting "LogLevels": "info", or "warn Assets=debug".
void Configure();

}  // namespace Logger

// Silences the console for the rest of the run wherever a scene has it.
class LogManager : public Component {
protected:
    void OnCreate() override;
    CLASS(LogManager, Component)
};

// Marks objects that developers measure. It does nothing by itself.
class DebugCheckProfiler : public Component {
    CLASS(DebugCheckProfiler, Component)
};

}  // namespace Game
