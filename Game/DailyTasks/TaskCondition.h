// When tasks of some kinds can be done at all, said by the feature in which they are done. Others are not given to the
// player:
//
//     REGISTER(TaskCondition{{ETT_GetPetClothes}, [](const DailyTaskEntry&) { return HasClothesToBuy(); }});
#pragma once

#include <vector>

#include "Game/Common/Utilities/Registered.h"
#include "Game/DailyTasks/DailyTaskType.h"

namespace Game {

struct DailyTaskEntry;

struct TaskCondition {
    std::vector<DailyTaskType> Tasks;
    bool (*IsPossible)(const DailyTaskEntry& task);
};

}  // namespace Game
