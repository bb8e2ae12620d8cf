/*
 * Leads the player to the styling tasks, by a button on the main screen and by a check for new
 * clients in the town. The button plays the opening story of a waiting task before the window, if
 * there is one. The town check adds story tasks first, tries a daily one only when nothing else is
 * going on, and then announces what is new.
 */
#include "Engine/Data/Numbers.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/DressUpTask/DressUpTaskProfile.h"
#include "Game/DressUpTask/StylingMessages.h"
#include "Game/DressUpTask/UI/DressUpTaskMainWindow.h"
#include "Game/Guide/GuideManager.h"
#include "Game/MainHud/HudFeature.h"
#include "Game/MainTown/TownVisit.h"

namespace Game {

// The id of the story by which a styling task begins.
static std::optional<int> FirstStoryOf(const DressUpTaskData& task) {
    // The entry isn't tested for null: the caller passes a task from
    // QueryFirstHaveDialogueNewTask, which requires one.
    for (const DialogueText& text : task.TaskEntry()->StartDialogueTexts)
        if (text.Type == DialogueType::Video) return ReadInt(text.Text);
    return std::nullopt;
}

void UIWindowHelper::OpenDressUpTaskMainWindow() {
    Handle<DressUpTaskProfile> tasks = Profile<DressUpTaskProfile>();
    if (CheckAssetIsLackAndDownload(tasks->GetAllLabel())) return;
    std::shared_ptr<DressUpTaskData> task = tasks->QueryFirstHaveDialogueNewTask();
    std::optional<int> story = task ? FirstStoryOf(*task) : std::nullopt;
    if (!story) return Windows().Open<DressUpTaskMainWindow>().Detach();
    // Set before the story starts, so that the query passes over this task from now on. The
    // callback holds the task by shared_ptr until the window opens.
    task->UpdateTaskStatus(DressUpTaskStatus::Activated);
    DialogueManager::Instance()->PlayDialogue(*story, [task] {
        Windows().Open<DressUpTaskMainWindow>(DressUpTaskMainWindowData{task, true}).Detach();
    });
}

REGISTER(HudFeature{"BtnDressUpTask", Systems::Styling, UIWindowHelper::OpenDressUpTaskMainWindow});

// Clients come while the player does nothing else in the town.
static Task<> LookForNewClients() {
    Handle<DressUpTaskProfile> tasks = Profile<DressUpTaskProfile>();
    tasks->CheckNewSystemTask();
    // The top window is tested by itself because two null results would otherwise compare as
    // equal.
    const bool isIdle = !DialogueManager::Instance()->InDialogue() && !Guides().IsInGuide() &&
                        Windows().GetTopWindow() && Windows().GetTopWindow() == Windows().FindUIView("MainMapWindow");
    // A story task just added, or one not noticed yet, holds back the daily task. The flag is read
    // again below since the controller may have raised it.
    if (!tasks->IsNeedShowNewTaskTips && isIdle) tasks->CheckNewDailyTask();
    if (tasks->IsNeedShowNewTaskTips) Messages().DispatchMessage(MessageKey::DressUpTask_EnterShowNewTaskTips);
    co_return;
}
REGISTER(TownVisit{TownVisit::Settled, LookForNewClients});

}  // namespace Game
