// The tasks of the day and of the week.
#pragma once

#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

ENUM(RefreshType, UnKnown = -1, DailyTask = 1, WeeklyTask, GuildTask, ReturnTask)  // which list a task belongs to
ENUM(TaskState, Receivable, OnGoing, Locked, Received)

class DailyTaskProfile : public PersistentScriptableObject {
public:
    bool AnyTaskCanComplete(RefreshType kind) const;  // a reward waits
    void OnObtainConsumables(int count);
    bool AnyGiftReceivable(RefreshType kind) const;   // a gift for the activity of the day or week waits

    CLASS(DailyTaskProfile, PersistentScriptableObject)
};

}  // namespace Game
