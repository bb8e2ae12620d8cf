#include "Game/Decoration/DecorationTaskProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(DecorationTaskProfile);

bool DecorationTaskProfile::CheckIsNeedShowRedPoint() const {
    NotBuilt("DecorationTaskProfile::CheckIsNeedShowRedPoint");
    return false;
}

std::shared_ptr<TaskData> DecorationTaskProfile::GetActivatedTasksEntry(int) const {
    NotBuilt("DecorationTaskProfile::GetActivatedTasksEntry");
    return nullptr;
}

bool DecorationTaskProfile::CheckTaskFinished(int) const {
    NotBuilt("DecorationTaskProfile::CheckTaskFinished");
    return false;
}

void DecorationTaskProfile::AddTask(const DecorationTaskEntry&, bool) {
    NotBuilt("DecorationTaskProfile::AddTask");
}

void DecorationTaskProfile::Reset() {
    NotBuilt("DecorationTaskProfile::Reset");
}

}  // namespace Game
