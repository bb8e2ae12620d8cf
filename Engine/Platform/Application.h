// The program around the game: a window with OpenGL ES 3, the device, and one frame after another until somebody quits.
#pragma once

#include <functional>
#include <string>

#include "Engine/Core/Math.h"
#include "Engine/Platform/StartOptions.h"

namespace Engine {

struct ApplicationFacts {
    std::string ProductName;
    std::string Version;
    std::string FolderName;       // of saves and downloads, inside the user's data folder
    Vec2 DesignSize{3326, 1536};  // gives the window its proportions
};

// Calls `start` once the window stands and returns what main returns. An error while starting is printed and ends it.
int RunApplication(const ApplicationFacts& facts, int argc, char** argv,
                   const std::function<void(const StartOptions&)>& start);

}  // namespace Engine
