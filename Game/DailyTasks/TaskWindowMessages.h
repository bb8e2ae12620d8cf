// What the tasks' window and lists tell.
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Handle.h"
#include "Engine/Core/Value.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class UIObject;
}

namespace Game {

struct Reward;

namespace MessageKey {
NUMBERED_MESSAGE(14, DailyTaskWindow_Close)
NUMBERED_MESSAGE(15, DailyTaskWindow_OpenPanel)
NUMBERED_MESSAGE(16, DailyTaskWindow_ShowRewardTip, std::vector<Reward>, Handle<UIObject>)
// The panel's name; the icon they fly from
NUMBERED_MESSAGE(17, DailyTaskWindow_GetReward, std::vector<Reward>, std::string, Value)
NUMBERED_MESSAGE(18, DailyTask_RefreshTask, int, std::string)  // the task; how often such tasks change
// The task or 0, how often such tasks change, the chest's points or 0
NUMBERED_MESSAGE(19, DailyTask_RewardClaimed, int, std::string, int)
NUMBERED_MESSAGE(392, DailyTask_GetActiveValue, int)  // points it brings
NUMBERED_MESSAGE(396, Task_ToDoTask)
}  // namespace MessageKey

}  // namespace Game
