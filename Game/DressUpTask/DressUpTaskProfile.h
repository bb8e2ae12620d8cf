// The styling tasks that the player has received.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/DressUpTask/DressUpTaskConfig.h"

namespace Game {

ENUM(DressUpTaskStatus, New, NotActive, Activated, Pass, Finished)

struct DressUpTaskData : DataEntry {
    DressUpTaskStatus TaskStatus = DressUpTaskStatus::New;
    int Score = 0;

    const DressUpTaskEntry* TaskEntry() const;  // null when the table has no such task any more
    void UpdateTaskStatus(DressUpTaskStatus status) { TaskStatus = status; }

    CLASS(DressUpTaskData, DataEntry, TaskStatus, Score)
};

class DressUpTaskProfile : public PersistentScriptableObject {
public:
    std::vector<std::shared_ptr<DressUpTaskData>> SystemTasks;

    // The first task that still waits for the story by which it begins, or null.
    std::shared_ptr<DressUpTaskData> QueryFirstHaveDialogueNewTask() const;
    std::vector<std::string> GetAllLabel() const { return {"Label_DressUpTask", "Label_Extend"}; }

    CLASS(DressUpTaskProfile, PersistentScriptableObject, SystemTasks)
};

}  // namespace Game
