/*
 * Connects the tasks to the rest of the game: ways to open their window, a refresh when the town
 * is visited, and the badges that show when something can be claimed. The two jumps name the page
 * to open, while the button on the HUD names none. All the badges for daily and weekly tasks rest
 * on DoTasksPay.
 */
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/RedPoint/RedPointEventUtil.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/DailyTasks/DailyTaskProfile.h"
#include "Game/DailyTasks/DailyTasksWindow.h"
#include "Game/MainHud/HudFeature.h"
#include "Game/MainTown/TownVisit.h"

namespace Game {

void GoToManager::GoToDailyTask() {
    Windows().Open<DailyTasksWindow>(DailyTasksWindowParameter{PageType::DailyTaskPage}).Detach();
}
void GoToManager::GoToWeeklyTask() {
    Windows().Open<DailyTasksWindow>(DailyTasksWindowParameter{PageType::WeeklyTaskPage}).Detach();
}

REGISTER(HudFeature{"BtnDailyTask", Systems::DailyTasks, [] { Windows().Open<DailyTasksWindow>().Detach(); },
                    RedPointEventType::DailyTasksAndAchievementBtn});

// Nothing here waits: the check is done at once and the returned task is empty.
REGISTER(TownVisit{TownVisit::Building, []() -> Task<> {
                       Profile<DailyTaskProfile>()->CheckRefreshTask();
                       return {};
                   }});

// True when a finished task or an activity gift of this kind waits to be claimed. While the system
// is locked the answer is no, whatever the lists hold.
static bool DoTasksPay(RefreshType kind) {
    Handle<DailyTaskProfile> tasks = Profile<DailyTaskProfile>();
    return Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::DailyTasks) &&
           (tasks->AnyTaskCanComplete(kind) || tasks->AnyGiftReceivable(kind));
}

static bool DoDailyTasksPay() {
    return DoTasksPay(RefreshType::DailyTask);
}
static bool DoWeeklyTasksPay() {
    return DoTasksPay(RefreshType::WeeklyTask);
}
using enum SubjectType;
REGISTER(Badge{RedPointEventType::DailyTasksBtn, {ENET_DailyTasks_CanGetReward}, DoDailyTasksPay});
REGISTER(Badge{RedPointEventType::WeeklyTasksBtn, {ENET_WeeklyTasks_CanGetReward}, DoWeeklyTasksPay});
// The button leads to all three pages, so it joins their subjects and conditions. Daily and weekly
// tasks are worked out afresh, but achievements are taken from the state of their own badge.
REGISTER(Badge{RedPointEventType::DailyTasksAndAchievementBtn,
               {ENET_DailyTasks_CanGetReward, ENET_WeeklyTasks_CanGetReward, ENET_Achievements_CanGetReward},
               [] {
                   return DoDailyTasksPay() || DoWeeklyTasksPay() ||
                          RedPointEventUtil::CheckNoticState(RedPointEventType::AchievementsBtn);
               }});

}  // namespace Game
