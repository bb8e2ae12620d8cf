#include "Game/DressUpTask/DressUpTaskProfile.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/GameConfig.h"

namespace Game {

REGISTER_CLASS(DressUpTaskConfig);
REGISTER_CLASS(DressUpTaskProfile);

const DressUpTaskEntry* DressUpTaskData::TaskEntry() const {
    return Config<DressUpTaskConfig>().QueryById(Id);
}

std::shared_ptr<DressUpTaskData> DressUpTaskProfile::QueryFirstHaveDialogueNewTask() const {
    for (const auto& task : SystemTasks) {
        const DressUpTaskEntry* entry = task->TaskEntry();
        if (!entry || task->TaskStatus > DressUpTaskStatus::NotActive) continue;
        if (std::any_of(entry->StartDialogueTexts.begin(), entry->StartDialogueTexts.end(),
                        [](const DialogueText& text) { return text.Type == DialogueType::Video; }))
            return task;
    }
    return nullptr;
}

}  // namespace Game
