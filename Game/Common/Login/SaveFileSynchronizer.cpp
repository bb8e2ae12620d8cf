#include "Game/Common/Login/SaveFileSynchronizer.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

void SaveFileSynchronizer::TryUploadSave(bool) {
    NotBuilt("SaveFileSynchronizer::TryUploadSave");
}

Task<> SaveFileSynchronizer::OpenProgressReplaceWindow(Callback onClose, bool) {
    NotBuilt("SaveFileSynchronizer::OpenProgressReplaceWindow");
    if (onClose) onClose();
    co_return;
}

}  // namespace Game
