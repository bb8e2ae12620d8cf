#include "Game/Activity/EventWindow.h"
#include "Game/Activity/ReturnTask/ReturnTaskProfile.h"
#include "Game/Activity/ReturnTask/ReturnTaskWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Server/EventKind.h"

namespace Game {

REGISTER(EventKind::Of<ReturnTaskProfile>());
REGISTER(EventWindow::Of<ReturnTaskProfile>(OpenWindow<ReturnTaskWindow>));

static bool DoTasksPay(RedPointEventType type, const Value& parameter) {
    const int* day = parameter.As<int>();
    bool isForOneDay = type == RedPointEventType::ReturnTaskDayPage;
    if (isForOneDay && !day) return false;
    const auto& tasks = Profile<ReturnTaskProfile>()->Tasks;
    return std::any_of(tasks.begin(), tasks.end(), [&](const std::shared_ptr<DayTaskEntry>& task) {
        return task->State == TaskState::Receivable && (!isForOneDay || task->Day == *day);
    });
}
REGISTER(Badge{RedPointEventType::ReturnTaskEntry, {SubjectType::ENET_ReturnTask}, DoTasksPay});
REGISTER(Badge{RedPointEventType::ReturnTaskDayPage, {SubjectType::ENET_ReturnTask}, DoTasksPay});

}  // namespace Game
