#include "Engine/Data/Numbers.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/DressUpTask/DressUpTaskProfile.h"
#include "Game/DressUpTask/UI/DressUpTaskMainWindow.h"

namespace Game {

// The id of the story by which a styling task begins.
static std::optional<int> FirstStoryOf(const DressUpTaskData& task) {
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
    task->UpdateTaskStatus(DressUpTaskStatus::Activated);
    DialogueManager::Instance()->PlayDialogue(
        *story, [task] { Windows().Open<DressUpTaskMainWindow>(DressUpTaskMainWindowData{task, true}).Detach(); });
}

}  // namespace Game
