// The tasks by which the home is decorated.
#pragma once

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

enum class TaskType : int;

struct DecorationTaskEntry : DataEntry {
    TaskType TargetType() const;  // what it decorates

    CLASS(DecorationTaskEntry, DataEntry)
};

class DecorationTaskConfig : public DataCollection<DecorationTaskEntry> {
public:
    int GetCostStarsById(int taskId) const;  // of all that it decorates; 0 for an unknown task

    CLASS(DecorationTaskConfig, DataCollection<DecorationTaskEntry>)
};

}  // namespace Game
