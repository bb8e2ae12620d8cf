// The tasks by which the home is decorated.
#pragma once

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct DecorationTaskEntry : DataEntry {
    CLASS(DecorationTaskEntry, DataEntry)
};

class DecorationTaskConfig : public DataCollection<DecorationTaskEntry> {
public:
    int GetCostStarsById(int taskId) const;  // of all that it decorates; 0 for an unknown task

    CLASS(DecorationTaskConfig, DataCollection<DecorationTaskEntry>)
};

}  // namespace Game
