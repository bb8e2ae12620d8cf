// What a player who comes back after a while can do and earn.
#pragma once

#include <memory>
#include <vector>

#include "Game/Activity/BaseActivity.h"
#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/DailyTasks/DailyTaskProfile.h"

namespace Game {

struct DayTaskEntry : DataEntry {
    int Progress = 0;
    TaskState State = TaskState::OnGoing;
    int TaskType = 0;
    int Day = 0;  // from 1: when it begins to count
    CLASS(DayTaskEntry, DataEntry, Progress, State, TaskType, Day)
};

class ReturnTaskProfile : public BaseActivity {
public:
    ReturnTaskProfile() { ActivityName = "return_task"; }
    std::vector<std::shared_ptr<DayTaskEntry>> Tasks;

    CLASS(ReturnTaskProfile, BaseActivity, Tasks)
};

}  // namespace Game
