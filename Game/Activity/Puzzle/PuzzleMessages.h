#pragma once

#include <memory>
#include <string>

#include "Game/Common/Message/Message.h"

namespace Game {

enum class PuzzleTaskType : int;
enum class SetValueMethod : int;
struct PuzzleTaskItem;

namespace MessageKey {
NUMBERED_MESSAGE(477, Puzzle_CheckTasks, PuzzleTaskType, int, SetValueMethod)  // by how much, or to what
NUMBERED_MESSAGE(478, Puzzle_ToDoTasks)
NUMBERED_MESSAGE(479, Puzzle_CloseTaskWindow, std::shared_ptr<PuzzleTaskItem>)
NUMBERED_MESSAGE(480, Puzzle_TaskCompleted, std::string, int, int)  // kind of event, the task, how many are still open
}  // namespace MessageKey

}  // namespace Game
