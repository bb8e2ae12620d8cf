// Keeps the cloud's copy of the save and the local one together.
#pragma once

#include "Engine/Core/Task.h"
#include "Game/Common/Utilities/Singleton.h"
#include "Game/Engine.h"

namespace Game {

class SaveFileSynchronizer : public Singleton<SaveFileSynchronizer>, public Object {
public:
    void Init();                            // once: from then on the cloud hears of each stored save
    bool NeedToShowProgressWindow = false;  // another device has played on: the player must choose

    void TryUploadSave(bool isForceUpload);
    // Lets the player choose between the two. A device without progress may take the cloud's copy unasked.
    Task<> OpenProgressReplaceWindow(Callback onClose, bool isCanImmediateUseServerData);

private:
    void OnJumpScene(const std::string&) { TryUploadSave(false); }
    void OnStored(const bool& isForced) { TryUploadSave(isForced); }
};

}  // namespace Game
