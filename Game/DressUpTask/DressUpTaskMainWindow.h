// The list of styling tasks. May be opened without data.
#pragma once

#include <memory>

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

struct DressUpTaskData;

struct DressUpTaskMainWindowData {
    std::shared_ptr<DressUpTaskData> DefaultSelectedTask;  // stands first and is selected
    bool IsFirstLookOver = false;                          // its client talks at the slower pace of a first meeting
};

class DressUpTaskMainWindow : public UnbuiltWindow<DressUpTaskMainWindowData> {
    WINDOW(DressUpTaskMainWindow)
};

}  // namespace Game
