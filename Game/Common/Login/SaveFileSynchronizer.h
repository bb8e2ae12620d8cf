// Keeps the cloud's copy of the save and the local one together.
#pragma once

#include "Engine/Core/Task.h"
#include "Game/Common/Utilities/Singleton.h"
#include "Game/Engine.h"

namespace Game {

class SaveFileSynchronizer : public Singleton<SaveFileSynchronizer> {
public:
    bool NeedToShowProgressWindow = false;  // another device has played on: the player must choose

    void TryUploadSave(bool isForceUpload);
    // Lets the player choose between the two. A device without progress may take the cloud's copy unasked.
    Task<> OpenProgressReplaceWindow(Callback onClose, bool isCanImmediateUseServerData);
};

}  // namespace Game
