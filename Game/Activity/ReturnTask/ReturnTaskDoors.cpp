#include <algorithm>

#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Activity/ReturnTask/ReturnTaskProfile.h"
#include "Game/Activity/ReturnTask/ReturnTaskWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/MainTown/TownPopups.h"

namespace Game {

REGISTER(GameActivity{[] { return Profile<ReturnTaskProfile>(); }});
REGISTER(EventWindow::Of<ReturnTaskProfile>(OpenWindow<ReturnTaskWindow>));
REGISTER(TownPopup::When<ReturnTaskWindow>(
             [] {
                 auto tasks = Profile<ReturnTaskProfile>();
                 return tasks->CanAutoOpenWindow() && tasks->IsAssetExists();
             },
             40)
             .Owed());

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
