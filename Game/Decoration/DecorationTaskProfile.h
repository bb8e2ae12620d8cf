// The player's way through the tasks by which the home is decorated.
#pragma once

#include <memory>

#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

struct DecorationTaskEntry;

ENUM(TaskStatus, None, Activated, Completed, Finished, Locked)

struct TaskData {
    int Id = 0;
    TaskStatus Status = TaskStatus::None;
    RECORD(TaskData, Id, Status)
};

class DecorationTaskProfile : public PersistentScriptableObject {
public:
    bool CheckIsNeedShowRedPoint() const;                                // a task can be done now
    std::shared_ptr<TaskData> GetActivatedTasksEntry(int taskId) const;  // of the current city; null when it isn't
    bool CheckTaskFinished(int taskId) const;
    void AddTask(const DecorationTaskEntry& entry, bool saveToFile = true);
    void Reset();  // as if none had been done; for the tutorial

    CLASS(DecorationTaskProfile, PersistentScriptableObject)
};

}  // namespace Game
