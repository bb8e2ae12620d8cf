// Daily tasks, weekly tasks and achievements, a page each.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

ENUM(PageType, DailyTaskPage, WeeklyTaskPage, AchievementPage)

struct DailyTasksWindowParameter {
    PageType DefaultPage = PageType::DailyTaskPage;
};

class DailyTasksWindow : public UnbuiltWindow<DailyTasksWindowParameter> {
    WINDOW(DailyTasksWindow)
};

}  // namespace Game
