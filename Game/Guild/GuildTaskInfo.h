// The guild's tasks of a day: one for each place that the guild's level has opened.
#pragma once

#include "Game/DailyTasks/DailyTaskType.h"
#include "Game/DailyTasks/TaskList.h"

namespace Game {

class GuildTaskInfo : public TaskInfoBase {
public:
    static constexpr int FreeChanges = 3;  // a day; ExpValue holds those that are left

    Game::RefreshType RefreshType() const override { return Game::RefreshType::GuildTask; }
    bool ContainsTask(int taskId) const override;
    static bool IsStreak(DailyTaskType task);  // a lost level takes it back, unless it has been collected

protected:
    bool CheckRefreshTasksSpecial(DateTime, DateTime) const override { return true; }
    void ClearInfo() override;
    void TellDrawn(int) const override {}  // the guild's page does, once it shows them

    CLASS(GuildTaskInfo, TaskInfoBase)
};

}  // namespace Game
